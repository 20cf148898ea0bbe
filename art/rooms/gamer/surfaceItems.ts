/*
 * Draws the small things that stand on the desk, the shelf and the sill. Each one is a list of
 * cards around a shared standing point, X across and GROUND at the foot, so heights are written as
 * GROUND minus a distance. The cards go to the item helper with an id, a name, a size and the
 * remaining settings. Cards run from back to front, and many overlap by a few units so that no gap
 * shows between parts. Helpers such as grey, dark, fur and gold set a material's defaults, which a
 * caller can replace.
 */
import { mix } from '../../kit/colour';
import { box, closed, ellipse, open, polygon } from '../../kit/curve';
import { type Card, cloth, dent, leaf, paper, ridge, wood } from '../card';
import { surfaceItem as item, ON_SURFACE } from '../items';
import type { Piece } from '../piece';
import { NEONS, star } from './neon';
import { CAT, pixels } from './pixels';
import { BLACK, DARK } from './screens';

/**
 * Drawings stay close to this point, and the places and samples of the room give the position
 * where an item stands.
 */
const { x: X, y: GROUND } = ON_SURFACE;
const TINTS = ['#e0654c', '#5fa9ae', '#8a70c4', '#e3b25c', '#f0ebf2', '#6f86b8'];
/**
 * Spread this before an item's own fields. The items that follow it with another defaultTint or
 * swatches depend on the later value winning.
 */
const tinted = { defaultTint: '#5fa9ae', swatches: TINTS, patterns: [] };
/**
 * Extra fields are spread last, so the caller's colour, form and height replace these. The figure
 * uses this for its skin, armour and sword.
 */
const grey = (path: string, more: Partial<Card> = {}) =>
  paper(path, { colour: '#b9b2c6', height: 4, ...more });
const dark = (path: string, more: Partial<Card> = {}) =>
  paper(path, { colour: DARK, height: 4, ...more });

/**
 * Legs and arms come before the body, which covers the tops of the legs: they start 28 above the
 * ground and the body ends 24 above it. The head then hides the upper part of the neck and the
 * foot of the antenna. The three buttons are 12 apart, at X - 12, X and X + 12, inside a chest
 * plate that reaches 21 to each side. The antenna's tip is 159 above the ground, within the height
 * of 170.
 */
const robot = item(
  'robot',
  'Robot',
  [130, 170],
  [
    ...[-22, 22].flatMap((dx) => [
      grey(box(X + dx - 7, GROUND - 28, 14, 22), { form: 'cylinder' }),
      dark(box(X + dx - 13, GROUND - 11, 26, 11, 5), { height: 7 }),
    ]),
    ...[-1, 1].flatMap((side) => [
      grey(box(X + side * 40 - 6, GROUND - 76, 12, 34, 5), { form: 'cylinder' }),
      paper(ellipse(X + side * 40, GROUND - 38, 9), { tint: true, form: 'ball', height: 6 }),
    ]),
    paper(box(X - 33, GROUND - 82, 66, 58, 9), { tint: true, form: 'diagonal', height: 9 }),
    paper(box(X - 21, GROUND - 70, 42, 24, 4), { colour: '#f6efe2', form: 0.6, height: 2 }),
    ...['#e0654c', '#f2c878', '#6fc0a4'].map((colour, i) =>
      paper(ellipse(X - 12 + 12 * i, GROUND - 58, 4), {
        colour,
        form: 'ball',
        height: 2,
        shines: 0.7,
      }),
    ),
    grey(box(X - 9, GROUND - 90, 18, 10)),
    grey(box(X - 2, GROUND - 152, 4, 18)),
    paper(ellipse(X, GROUND - 153, 6), { colour: '#e0654c', form: 'ball', height: 4, shines: 0.8 }),
    paper(box(X - 39, GROUND - 136, 78, 50, 13), { tint: true, form: 'diagonal', height: 11 }),
    dark(box(X - 30, GROUND - 127, 60, 31, 10), { form: 0.5, height: 0 }),
    ...[-14, 14].map((dx) =>
      paper(ellipse(X + dx, GROUND - 112, 7, 8), {
        colour: '#a6f0f2',
        form: 0.7,
        height: 0,
        shines: 1,
      }),
    ),
  ],
  { ...tinted, feet: [[X, GROUND, 46, 6]] },
);

/**
 * The headband is one closed outline that goes up along the outside, 42 from the middle, and back
 * along the inside, 31 from the middle. Each ear has a soft pad, a tinted cup that overlaps it and
 * a light near the outer edge, mirrored by side. The microphone belongs to the left ear alone, so
 * it is outside that loop, and its ball covers the end of the arm.
 */
const headset = item(
  'headset',
  'Headset',
  [130, 150],
  [
    dark(ellipse(X, GROUND - 5, 36, 6), { form: 'down', height: 6 }),
    dark(box(X - 5, GROUND - 118, 10, 114, 3), { form: 'cylinder' }),
    paper(
      closed(
        `${X - 42},${GROUND - 66}! ${X - 42},${GROUND - 108} ${X},${GROUND - 132} ${X + 42},${GROUND - 108} ${X + 42},${GROUND - 66}! ${X + 31},${GROUND - 66}! ${X + 31},${GROUND - 102} ${X},${GROUND - 119} ${X - 31},${GROUND - 102} ${X - 31},${GROUND - 66}!`,
      ),
      { colour: '#4d475e', height: 7 },
    ),
    ...[-1, 1].flatMap((side) => [
      cloth(box(X + side * 31 - 9, GROUND - 84, 18, 48, 9), { colour: BLACK, height: 8 }),
      paper(box(X + side * 42 - 9, GROUND - 82, 18, 44, 8), { tint: true, height: 10 }),
      paper(box(X + side * 45 - 2, GROUND - 72, 4, 24, 2), {
        colour: '#a6f0f2',
        form: 0.7,
        height: 0,
        shines: 1,
      }),
    ]),
    dark(
      closed(
        `${X - 50},${GROUND - 44}! ${X - 50},${GROUND - 26} ${X - 24},${GROUND - 20}! ${X - 24},${GROUND - 15}! ${X - 55},${GROUND - 20} ${X - 55},${GROUND - 44}!`,
      ),
    ),
    dark(ellipse(X - 21, GROUND - 17, 8, 5), { form: 'ball', height: 6 }),
  ],
  { ...tinted, defaultTint: '#e0654c', feet: [[X, GROUND, 40, 6]] },
);

/**
 * The constant has another name than the id, since a constant called console would hide the global
 * one in this module. The id has to stay 'console', because the places and samples use it. The
 * dark slot lies inside the groove: the groove runs from 27 to 18 above the ground and the slot
 * from 25 to 20.
 */
const gameConsole = item(
  'console',
  'Console',
  [200, 80],
  [
    paper(box(X - 78, GROUND - 44, 156, 44, 7), { tint: true, form: 'down', height: 10 }),
    dark(box(X - 78, GROUND - 27, 156, 9), { form: 0.4, height: 0 }),
    dark(box(X - 60, GROUND - 25, 74, 5, 2), { colour: BLACK, form: 0.3, height: 0 }),
    paper(ellipse(X + 58, GROUND - 34, 4.5), {
      colour: '#a6f0f2',
      form: 0.7,
      height: 2,
      shines: 1,
    }),
    ...[30, 44].map((dx) => dark(box(X + dx, GROUND - 13, 10, 6, 2), { form: 0.4, height: 0 })),
    ...[-62, -52, -42, -32].map((dx) =>
      dark(box(X + dx, GROUND - 39, 5, 7, 2), { form: 0.4, height: 0, opacity: 0.6 }),
    ),
  ],
  { ...tinted, defaultTint: '#f0ebf2', feet: [[X, GROUND, 86, 6]] },
);

/**
 * The shoulder buttons come first, so that only their tops show above the body. The four coloured
 * buttons form a diamond around X + 34, 41 above the ground, with offsets of 9 across and 8 up and
 * down. Their rows mix numbers with a colour, so TypeScript gives each value a joint type; Number
 * and the cast narrow it again. The two sticks sit 13 from the middle, each with a smaller grey
 * cap raised by one unit.
 */
const gamepad = item(
  'gamepad',
  'Gamepad',
  [150, 100],
  [
    ...[-32, 32].map((dx) => dark(box(X + dx - 13, GROUND - 66, 26, 12, 5), { height: 4 })),
    paper(
      closed(
        `${X - 46},${GROUND - 58} ${X - 20},${GROUND - 60} ${X + 20},${GROUND - 60} ${X + 46},${GROUND - 58} ${X + 60},${GROUND - 30} ${X + 58},${GROUND - 2} ${X + 42},${GROUND - 2} ${X + 28},${GROUND - 20} ${X},${GROUND - 24} ${X - 28},${GROUND - 20} ${X - 42},${GROUND - 2} ${X - 58},${GROUND - 2} ${X - 60},${GROUND - 30}`,
      ),
      {
        tint: true,
        height: 10,
        folds: ridge(
          open(`${X - 48},${GROUND - 50} ${X},${GROUND - 54} ${X + 30},${GROUND - 52}`),
          7,
          0.4,
        ),
      },
    ),
    dark(box(X - 42, GROUND - 44, 20, 7, 2) + box(X - 35.5, GROUND - 50.5, 7, 20, 2), {
      height: 3,
    }),
    ...[
      [25, -41, '#e0654c'],
      [43, -41, '#f2c878'],
      [34, -49, '#6fc0a4'],
      [34, -33, '#8f9cf0'],
    ].map(([dx = 0, dy = 0, colour]) =>
      paper(ellipse(X + Number(dx), GROUND + Number(dy), 4.4), {
        colour: colour as string,
        form: 'ball',
        height: 2,
      }),
    ),
    ...[-13, 13].flatMap((dx) => [
      dark(ellipse(X + dx, GROUND - 31, 8.5), { form: 'ball', height: 4 }),
      grey(ellipse(X + dx, GROUND - 32, 4.5), { form: 'ball', height: 1 }),
    ]),
  ],
  { ...tinted, defaultTint: '#8a70c4', feet: [[X, GROUND - 1, 62, 6]] },
);

/**
 * The tinted body overlaps the metal at both ends by one unit: it runs from 67 to 5 above the
 * ground, while the shoulder ends at 66 and the base starts at 6. The white wave has the body's
 * full half width of 22 and the same cylinder form, so its shading follows the can. Change these
 * widths together.
 */
const can = item(
  'soda_can',
  'Soda can',
  [84, 100],
  [
    grey(
      closed(
        `${X - 18},${GROUND - 74}! ${X + 18},${GROUND - 74}! ${X + 22},${GROUND - 66}! ${X - 22},${GROUND - 66}!`,
      ),
      { form: 'cylinder' },
    ),
    grey(ellipse(X, GROUND - 74, 18, 4), { colour: '#d9d3e2', form: 0.66, height: 0 }),
    dark(ellipse(X + 3, GROUND - 74, 6, 1.8), { form: 0.4, height: 0 }),
    paper(box(X - 22, GROUND - 67, 44, 62, 2), { tint: true, form: 'cylinder', height: 8 }),
    paper(
      closed(
        `${X - 22},${GROUND - 34}! ${X - 8},${GROUND - 46} ${X + 8},${GROUND - 34} ${X + 22},${GROUND - 46}! ${X + 22},${GROUND - 28}! ${X + 8},${GROUND - 18} ${X - 8},${GROUND - 30} ${X - 22},${GROUND - 18}!`,
      ),
      { colour: '#f9f3f0', form: 'cylinder', height: 0 },
    ),
    grey(
      closed(
        `${X - 22},${GROUND - 6}! ${X + 22},${GROUND - 6}! ${X + 17},${GROUND}! ${X - 17},${GROUND}!`,
      ),
      { form: 'cylinder' },
    ),
  ],
  { ...tinted, defaultTint: '#e0654c', feet: [[X, GROUND, 28, 6]] },
);

/**
 * The plush's feet, arms and body share this tinted cloth, so one choice of colour reaches them
 * all.
 */
const fur = (path: string, more: Partial<Card> = {}) =>
  cloth(path, { tint: true, form: 'diagonal', height: 8, ...more });
/**
 * Feet and arms come before the body, which hides their inner halves. In the face, each eye's
 * glint is 2 to the left of its middle, not mirrored, as if the light came from one side. The
 * cheeks are placed at 1.6 times the eye's offset, so 17 becomes 27.2. The plush has softer
 * swatches of its own and therefore doesn't spread the shared settings.
 */
const cube = item(
  'cube_plush',
  'Cube plush',
  [140, 140],
  [
    ...[-24, 24].map((dx) => fur(ellipse(X + dx, GROUND - 8, 15, 9), { form: 'ball' })),
    ...[-1, 1].map((side) => fur(ellipse(X + side * 46, GROUND - 42, 10, 16), { form: 'ball' })),
    fur(
      closed(
        `${X - 40},${GROUND - 92} ${X},${GROUND - 97} ${X + 40},${GROUND - 92} ${X + 45},${GROUND - 50} ${X + 40},${GROUND - 10} ${X},${GROUND - 5} ${X - 40},${GROUND - 10} ${X - 45},${GROUND - 50}`,
      ),
      {
        height: 12,
        folds: ridge(
          open(`${X - 36},${GROUND - 60} ${X - 32},${GROUND - 84} ${X + 10},${GROUND - 90}`),
          10,
          0.4,
        ),
      },
    ),
    ...[-17, 17].flatMap((dx) => [
      paper(ellipse(X + dx, GROUND - 54, 6, 7.5), { colour: '#33242c', form: 0.5, height: 0 }),
      paper(ellipse(X + dx - 2, GROUND - 57, 2), { colour: '#ffffff', form: 0.8, height: 0 }),
      cloth(ellipse(X + dx * 1.6, GROUND - 40, 6.5, 4.5), {
        colour: '#f2a39c',
        form: 0.6,
        height: 0,
        opacity: 0.8,
      }),
    ]),
    paper(
      closed(
        `${X - 8},${GROUND - 43}! ${X},${GROUND - 37} ${X + 8},${GROUND - 43}! ${X},${GROUND - 32}`,
      ),
      { colour: '#5a3038', form: 0.5, height: 0 },
    ),
    leaf(
      closed(
        `${X},${GROUND - 94}! ${X + 6},${GROUND - 112} ${X + 24},${GROUND - 118}! ${X + 20},${GROUND - 100}`,
      ) +
        closed(
          `${X},${GROUND - 94}! ${X - 6},${GROUND - 108} ${X - 19},${GROUND - 111}! ${X - 16},${GROUND - 98}`,
        ),
      { colour: '#6aa870', height: 5 },
    ),
  ],
  {
    defaultTint: '#9cc8a0',
    swatches: ['#9cc8a0', '#b3a1cf', '#e8b0a4', '#f0cf8c', '#9fbfd8'],
    patterns: [],
    feet: [[X, GROUND, 50, 6]],
  },
);

/**
 * The figure uses this colour and the helper below as well. Both are read while the module loads,
 * so they must be declared before the items that use them.
 */
const GOLD = '#e8bb58';
const gold = (path: string, more: Partial<Card> = {}) =>
  paper(path, { colour: GOLD, form: 'cylinder', height: 8, ...more });
/**
 * Each handle is two ellipses around the same middle in one path, with radii that differ by 6,
 * which makes a ring. The cup is drawn later and hides the inner part of both rings. The darker
 * ellipse at the rim shows the inside of the cup. Nothing here has a tint, so the settings hold no
 * colours, only the feet.
 */
const trophy = item(
  'trophy',
  'Trophy',
  [130, 150],
  [
    ...[-1, 1].map((side) =>
      gold(
        ellipse(X + side * 31, GROUND - 98, 16, 18) + ellipse(X + side * 31, GROUND - 98, 10, 12),
        {
          form: 'diagonal',
          height: 4,
        },
      ),
    ),
    gold(
      polygon(
        [X - 6, GROUND - 66],
        [X + 6, GROUND - 66],
        [X + 13, GROUND - 28],
        [X - 13, GROUND - 28],
      ),
    ),
    gold(
      closed(
        `${X - 35},${GROUND - 126}! ${X + 35},${GROUND - 126}! ${X + 32},${GROUND - 90} ${X + 14},${GROUND - 62} ${X - 14},${GROUND - 62} ${X - 32},${GROUND - 90}`,
      ),
      { height: 10 },
    ),
    gold(ellipse(X, GROUND - 126, 35, 6), {
      colour: mix(GOLD, '#7a5030', 0.36),
      form: 0.5,
      height: 0,
    }),
    paper(polygon(...star(X, GROUND - 95, 15, 7)), { colour: '#fff3d0', form: 0.66, height: 2 }),
    wood(box(X - 27, GROUND - 28, 54, 28, 3), { colour: '#6d5468', form: 'diagonal', height: 9 }),
    gold(box(X - 15, GROUND - 20, 30, 11, 2), { form: 0.6, height: 2 }),
  ],
  { feet: [[X, GROUND, 38, 6]] },
);

/**
 * Returns three grooves from the top to the bottom of an ellipse. The outer two bend outwards in
 * the middle, which makes the shape look round, while the centre one stays straight because its
 * offset is 0. With rx 23 an outer groove is 12.65 from the middle at its ends and about 17.1 half
 * way down.
 */
const spines = (x: number, y: number, rx: number, ry: number) =>
  [-0.55, 0, 0.55]
    .map((at) =>
      dent(
        open(`${x + at * rx},${y - ry} ${x + at * rx * 1.35},${y} ${x + at * rx},${y + ry}`),
        3.4,
        0.4,
      ),
    )
    .join('');
/**
 * Gives the same middle and radii to the outline and to the spines, so the grooves fit a part of
 * any size.
 */
const bulge = (x: number, y: number, rx: number, ry: number, colour: string) =>
  leaf(ellipse(x, y, rx, ry), {
    colour,
    form: 'ball',
    height: 8,
    creased: true,
    folds: spines(x, y, rx, ry),
  });
/**
 * The stalk of the right arm and its tip come before the trunk, which covers the join, and the
 * left arm comes after it. The trunk reaches down to 30 above the ground, below the pot's upper
 * edge at 38, so the pot must be drawn later to hide its round end. The rim is wider than the pot
 * and covers its top edge.
 */
const cactus = item(
  'cactus',
  'Cactus',
  [120, 160],
  [
    leaf(
      closed(
        `${X + 18},${GROUND - 66}! ${X + 38},${GROUND - 70} ${X + 40},${GROUND - 92}! ${X + 30},${GROUND - 92}! ${X + 28},${GROUND - 82} ${X + 18},${GROUND - 80}!`,
      ),
      { colour: '#5f9a6c', height: 5 },
    ),
    bulge(X + 35, GROUND - 94, 8.5, 15, '#6aa878'),
    bulge(X, GROUND - 76, 23, 46, '#5f9f72'),
    bulge(X - 27, GROUND - 74, 10, 16, '#6fae7c'),
    ...[0, 1, 2, 3, 4].map((i) => {
      // Five petals are a fifth of a turn apart. The first lies straight to the right of the
      // flower's middle.
      const turn = (i * 2 * Math.PI) / 5;
      // The petals' ring is 6 wide and 5 high, slightly flattened. Petal 1 lies about 1.9 to the
      // right of the middle and 4.8 below it. The yellow centre comes after the loop, so it covers
      // the inner ends.
      return paper(ellipse(X + 2 + 6 * Math.cos(turn), GROUND - 123 + 5 * Math.sin(turn), 5.5), {
        colour: '#f09ab4',
        form: 'ball',
        height: 3,
      });
    }),
    paper(ellipse(X + 2, GROUND - 123, 4), { colour: '#f7d488', form: 'ball', height: 2 }),
    paper(
      polygon([X - 27, GROUND - 38], [X + 27, GROUND - 38], [X + 20, GROUND], [X - 20, GROUND]),
      {
        tint: true,
        form: 'cylinder',
        height: 10,
      },
    ),
    paper(box(X - 31, GROUND - 44, 62, 12, 3), { tint: true, form: 'cylinder', height: 12 }),
  ],
  { ...tinted, defaultTint: '#8f9ccf', feet: [[X, GROUND, 32, 6]] },
);

/**
 * The cape is the only tinted part and comes first, behind the body. The sword, its guard, the
 * hand and the arm follow in that order, so the hand closes over the grip and the sleeve covers
 * the wrist. Hair is drawn in two cards, one behind the face and one as a fringe over it. The
 * round base comes last and covers the soles of the boots. Its front edge reaches 4 below GROUND,
 * and the feet are set 1 lower to match.
 */
const figure = item(
  'figure',
  'Figure',
  [130, 180],
  [
    paper(
      closed(
        `${X - 16},${GROUND - 100}! ${X + 16},${GROUND - 100}! ${X + 36},${GROUND - 60} ${X + 42},${GROUND - 22}! ${X + 10},${GROUND - 30} ${X - 30},${GROUND - 20}! ${X - 28},${GROUND - 60}`,
      ),
      {
        tint: true,
        height: 5,
        folds:
          dent(open(`${X + 18},${GROUND - 84} ${X + 26},${GROUND - 26}`), 7, 0.4) +
          dent(open(`${X - 18},${GROUND - 84} ${X - 20},${GROUND - 26}`), 7, 0.4),
      },
    ),
    ...[-10, 10].flatMap((dx) => [
      grey(box(X + dx - 7, GROUND - 52, 14, 34, 4), { colour: '#8d86a0', form: 'cylinder' }),
      dark(box(X + dx - 9, GROUND - 26, 18, 14, 4), { height: 6 }),
    ]),
    grey(
      closed(
        `${X - 21},${GROUND - 98} ${X},${GROUND - 102} ${X + 21},${GROUND - 98} ${X + 18},${GROUND - 64} ${X + 15},${GROUND - 46}! ${X - 15},${GROUND - 46}! ${X - 18},${GROUND - 64}`,
      ),
      { colour: '#c9c3d6', form: 'diagonal', height: 8 },
    ),
    wood(box(X - 17, GROUND - 62, 34, 7), { colour: '#8a5a48', height: 3 }),
    paper(polygon(...star(X, GROUND - 80, 8, 3.8)), { colour: GOLD, form: 0.66, height: 2 }),
    // The figure's raised sword.
    grey(
      polygon(
        [X + 31, GROUND - 88],
        [X + 36, GROUND - 88],
        [X + 37, GROUND - 150],
        [X + 33.5, GROUND - 158],
        [X + 30, GROUND - 150],
      ),
      { colour: '#dfe9f0', form: 0.66 },
    ),
    gold(box(X + 24, GROUND - 92, 19, 5, 2), { height: 4 }),
    grey(box(X + 28, GROUND - 90, 11, 15, 5), { colour: '#f2cba8', form: 'ball', height: 6 }),
    grey(
      closed(
        `${X + 18},${GROUND - 96} ${X + 34},${GROUND - 80} ${X + 32},${GROUND - 74} ${X + 16},${GROUND - 82}`,
      ),
      { colour: '#c9c3d6' },
    ),
    grey(
      closed(
        `${X - 20},${GROUND - 96} ${X - 31},${GROUND - 72} ${X - 26},${GROUND - 58} ${X - 15},${GROUND - 78}`,
      ),
      { colour: '#c9c3d6' },
    ),
    paper(ellipse(X, GROUND - 120, 25, 24), { colour: '#5a3540', form: 'ball', height: 8 }),
    paper(ellipse(X, GROUND - 115, 18.5, 17), { colour: '#f4cfae', form: 0.62, height: 0 }),
    paper(
      closed(
        `${X - 20},${GROUND - 116}! ${X - 14},${GROUND - 134} ${X + 14},${GROUND - 134} ${X + 20},${GROUND - 116}! ${X + 6},${GROUND - 126} ${X - 8},${GROUND - 125}`,
      ),
      { colour: '#5a3540', form: 0.56, height: 2 },
    ),
    ...[-7, 7].map((dx) =>
      paper(ellipse(X + dx, GROUND - 113, 2.4, 3.2), { colour: '#33242c', form: 0.4, height: 0 }),
    ),
    dark(ellipse(X, GROUND - 8, 39, 8), { colour: '#5a5270', form: 0.6, height: 5 }),
    dark(
      closed(
        `${X - 39},${GROUND - 8}! ${X},${GROUND} ${X + 39},${GROUND - 8}! ${X + 37},${GROUND - 1} ${X},${GROUND + 4} ${X - 37},${GROUND - 1}`,
      ),
      { form: 'cylinder', height: 6 },
    ),
  ],
  { ...tinted, defaultTint: '#d9604c', feet: [[X, GROUND + 1, 46, 6]] },
);

/**
 * A chopstick's row holds its upper offset, its height as a negative number and its lower offset,
 * so the first leans from X + 14 down to X + 6. Noodles and cup are drawn later and hide the lower
 * ends. The tinted band follows the taper of the cup: 46 above the ground the cup is about 28.9
 * from the middle, and the band is 29. The cat is 15.4 by 13.2, so its corners are about 10.1 from
 * the middle and fit the disc's radius of 11.
 */
const noodles = item(
  'noodle_cup',
  'Noodle cup',
  [110, 130],
  [
    ...[
      [14, -106, 6],
      [26, -100, 14],
    ].map(([dx = 0, up = 0, foot = 0]) =>
      wood(
        polygon(
          [X + dx, GROUND + up],
          [X + dx + 4, GROUND + up],
          [X + foot + 1, GROUND - 56],
          [X + foot - 3, GROUND - 56],
        ),
        {
          colour: '#d3a27c',
          form: 0.6,
          height: 3,
        },
      ),
    ),
    cloth(
      closed(
        `${X - 27},${GROUND - 62}! ${X - 20},${GROUND - 74} ${X - 6},${GROUND - 70} ${X + 6},${GROUND - 76} ${X + 22},${GROUND - 71} ${X + 28},${GROUND - 62}! ${X},${GROUND - 56}`,
      ),
      {
        colour: '#f2d48c',
        height: 4,
        creased: true,
        folds: [-16, -4, 8, 18]
          .map((dx) =>
            dent(
              open(
                `${X + dx - 8},${GROUND - 62} ${X + dx},${GROUND - 72} ${X + dx + 8},${GROUND - 62}`,
              ),
              2.6,
              0.4,
            ),
          )
          .join(''),
      },
    ),
    paper(
      polygon([X - 31, GROUND - 60], [X + 31, GROUND - 60], [X + 22, GROUND], [X - 22, GROUND]),
      {
        colour: '#f6efe6',
        form: 'cylinder',
        height: 8,
      },
    ),
    paper(
      polygon(
        [X - 29, GROUND - 46],
        [X + 29, GROUND - 46],
        [X + 24, GROUND - 14],
        [X - 24, GROUND - 14],
      ),
      {
        tint: true,
        form: 'cylinder',
        height: 0,
      },
    ),
    paper(ellipse(X, GROUND - 30, 11), { colour: '#f9f3e8', form: 0.64, height: 1 }),
    paper(pixels(CAT, X, GROUND - 30, 2.2), { colour: '#d9604c', form: 0.56, height: 0 }),
    paper(box(X - 34, GROUND - 64, 68, 7, 3), { colour: '#ffffff', form: 'cylinder', height: 9 }),
  ],
  { ...tinted, defaultTint: '#e0654c', feet: [[X, GROUND, 32, 6]] },
);

/**
 * The number of keys in each row, from back to front. The last must stay 7, because its keys are
 * cut from a list of eight edges; an eighth key would have no right edge.
 */
const ROWS = [11, 11, 10, 7];
/**
 * The case is a trapezium that widens towards the front, with a dark front edge below it. The key
 * rows widen as well. The keyboard adds three neon colours to the usual swatches, so its swatches
 * must come after the shared settings.
 */
const keyboard = item(
  'keyboard',
  'Keyboard',
  [250, 90],
  [
    paper(
      polygon(
        [X - 88, GROUND - 50],
        [X + 88, GROUND - 50],
        [X + 104, GROUND - 8],
        [X - 104, GROUND - 8],
      ),
      {
        colour: '#4d475e',
        form: 0.56,
        height: 6,
      },
    ),
    dark(box(X - 104, GROUND - 9, 208, 9, 3), { form: 0.4, height: 8 }),
    ...ROWS.flatMap((count, row) => {
      // Rows are 9.4 apart and keys 7.4 high, which leaves a gap of 2. The last row starts 17.8
      // above the ground and ends at 10.4, just behind the front edge.
      const y = GROUND - 46 + row * 9.4;
      // Half the width of the row: 82 at the back, then 85.8, 89.6 and 93.4, close to the slope of
      // the case.
      const half = 82 + row * 3.8;
      // The width of one key with its gap. The first row has 164 / 11, about 14.9.
      const step = (2 * half) / count;
      // Edges are counted in key units from the left. In the last row key 2 runs from 2 to 5.6 and
      // is the space bar, while the keys after it are 0.8 wide. The cast is needed because slice
      // returns an array without a fixed length.
      return Array.from({ length: count }, (_, i) => {
        // The last row has a space bar among the short keys.
        const [from, to] =
          row === 3
            ? ([0, 1, 2, 5.6, 6.4, 7.2, 8, 8.8].slice(i, i + 2) as [number, number])
            : [i, i + 1];
        // The last row is 8.8 units long whatever its number of keys, so its unit is 186.8 / 8.8,
        // about 21.2, and the step isn't used there.
        const unit = row === 3 ? (2 * half) / 8.8 : step;
        // Takes 1.2 off both sides, so neighbours are 2.4 apart. The space bar becomes 3.6 units
        // less 2.4, about 74 wide.
        const path = box(X - half + from * unit + 1.2, y, (to - from) * unit - 2.4, 7.4, 1.6);
        // Every fifth key is pale, and the pattern moves one key to the left with each row: keys
        // 0, 5 and 10, then 4 and 9, then 3 and 8. In the last row it falls on key 2, the space
        // bar. The other keys take the tint and shine at half strength.
        return paper(
          path,
          (i + row) % 5 === 0
            ? { colour: '#f6efe2', form: 0.66, height: 3 }
            : { tint: true, form: 0.62, height: 3, shines: 0.5 },
        );
      });
    }),
  ],
  {
    ...tinted,
    defaultTint: '#b9a6e8',
    swatches: [...TINTS, ...NEONS.slice(0, 3)],
    feet: [[X, GROUND - 1, 112, 6]],
  },
);

export const surfaceItems: Piece[] = [
  robot,
  headset,
  gameConsole,
  gamepad,
  can,
  cube,
  trophy,
  cactus,
  figure,
  noodles,
  keyboard,
];
