/*
 * Draws the seven pieces that stand on the floor of the room, from an arcade cabinet to a drum
 * pad. Every piece is placed by offsets from one shared point, X and GROUND, so a negative y
 * offset means height above the floor. `item` receives an id, a name, a size, the cards and the
 * extra settings. Cards are listed from back to front, and many parts rely on a later card to hide
 * their ends. Parts marked `tint` take the chosen colour, while those with a `colour` keep their
 * own.
 */
import { mix } from '../../kit/colour';
import { box, closed, ellipse, open, polygon } from '../../kit/curve';
import { type Card, cloth, dent, leaf, paper, post, ridge, wood } from '../card';
import { floorItem as item, ON_FLOOR } from '../items';
import type { Piece } from '../piece';
import { POT_TINTS, pot } from '../plants';
import { NEONS, star } from './neon';
import { CAT, pixels, SHIP } from './pixels';
import { BLACK, DARK } from './screens';

const { x: X, y: GROUND } = ON_FLOOR;
const TINTS = ['#5f66b8', '#d9755f', '#5fa9ae', '#e3b25c', '#c9c2d4', '#8a70b8'];

/**
 * Returns text, so several marks can be joined into the single string that a card's `marks` takes.
 */
const svg = (path: string, colour: string) => `<path d="${path}" fill="${colour}"/>`;

/**
 * The picture on the arcade screen. The second row is shifted by 23, half the spacing of 46, so
 * its two figures sit between the three above. The white bar is 4 wide from X - 14, which centres
 * it on X - 12, directly over the ship. Everything must stay within the screen, 84 either side of
 * X and from 540 down to 368 above the floor.
 */
const game = [
  ...[-46, 0, 46].map((dx) => svg(pixels(CAT, X + dx, GROUND - 506, 4.4), '#ffd48a')),
  ...[-23, 23].map((dx) => svg(pixels(CAT, X + dx, GROUND - 464, 4.4), '#ff9ccb')),
  svg(pixels(SHIP, X - 12, GROUND - 396, 5), '#a8f0d4'),
  svg(box(X - 14, GROUND - 434, 4, 12), '#ffffff'),
].join('');

/**
 * The body narrows to 118 either side at the height of the controls, and the panel flares from 124
 * to 146 in front of it, which makes the panel seem to stick out. The joystick is built upwards:
 * base, shaft, then ball over the shaft's top. Buttons stand 29 apart, with every second one 9
 * higher. The two red slots use `dx` -26 and 14 because their boxes start 8 further left, giving
 * -34 to -6 and 6 to 34, a mirrored pair. The glow at 609 matches the middle of the sign, so move
 * them together.
 */
const arcade = item(
  'arcade_cabinet',
  'Arcade cabinet',
  [400, 720],
  [
    paper(
      polygon(
        [X - 122, GROUND - 660],
        [X + 122, GROUND - 660],
        [X + 128, GROUND - 560],
        [X + 118, GROUND - 330],
        [X + 130, GROUND - 250],
        [X + 130, GROUND - 8],
        [X - 130, GROUND - 8],
        [X - 130, GROUND - 250],
        [X - 118, GROUND - 330],
        [X - 128, GROUND - 560],
      ),
      { tint: true, form: 'diagonal', height: 14 },
    ),
    // The illuminated sign above the screen.
    paper(box(X - 112, GROUND - 646, 224, 74, 5), {
      colour: '#f7cf86',
      form: 0.62,
      height: 12,
      shines: 0.9,
      marks: [-66, 0, 66]
        .map((dx) => svg(pixels(CAT, X + dx, GROUND - 609, 6), '#d9604c'))
        .join(''),
    }),
    paper(
      polygon(
        [X - 110, GROUND - 560],
        [X + 110, GROUND - 560],
        [X + 102, GROUND - 342],
        [X - 102, GROUND - 342],
      ),
      { colour: BLACK, form: 0.5, height: 4 },
    ),
    paper(box(X - 84, GROUND - 540, 168, 172, 10), {
      colour: ['#4a54c4', '#6a4fc0'],
      form: 0.6,
      height: 0,
      shines: 0.92,
      marks: game,
    }),
    // The control panel.
    paper(
      polygon(
        [X - 124, GROUND - 326],
        [X + 124, GROUND - 326],
        [X + 146, GROUND - 272],
        [X - 146, GROUND - 272],
      ),
      { colour: '#4d475e', form: 0.7, height: 20 },
    ),
    paper(box(X - 146, GROUND - 272, 292, 24, 4), { colour: DARK, form: 0.44, height: 22 }),
    paper(ellipse(X - 70, GROUND - 296, 16, 7), { colour: BLACK, form: 0.4, height: 2 }),
    paper(box(X - 73, GROUND - 330, 6, 34), { colour: '#b9b2c6', form: 'cylinder', height: 6 }),
    paper(ellipse(X - 70, GROUND - 336, 13), { colour: '#e0564c', form: 'ball', height: 8 }),
    ...['#ffd48a', '#8fe6ea', '#ff9ccb', '#a8f0b4'].map((colour, i) =>
      paper(ellipse(X + 10 + i * 29, GROUND - 296 - (i % 2) * 9, 11, 6.5), {
        colour,
        form: 'ball',
        height: 4,
        shines: 0.7,
      }),
    ),
    paper(box(X - 56, GROUND - 196, 112, 112, 6), { colour: DARK, form: 'diagonal', height: 6 }),
    ...[-26, 14].flatMap((dx) => [
      paper(box(X + dx - 8, GROUND - 176, 28, 44, 4), {
        colour: '#e0564c',
        form: 0.6,
        height: 4,
        shines: 0.6,
      }),
      paper(box(X + dx + 4, GROUND - 166, 4, 24, 2), { colour: BLACK, form: 0.4, height: 0 }),
    ]),
    paper(box(X - 24, GROUND - 112, 48, 14, 3), { colour: BLACK, form: 0.4, height: 0 }),
    paper(box(X - 132, GROUND - 30, 264, 30, 3), { colour: DARK, form: 'down', height: 16 }),
  ],
  {
    defaultTint: '#5f66b8',
    swatches: TINTS,
    patterns: [],
    feet: [[X, GROUND - 2, 158, 16]],
    glows: [
      { x: X, y: GROUND - 456, rx: 190, ry: 180, peak: 0.3, colour: '#7a80ff' },
      { x: X, y: GROUND - 609, rx: 180, ry: 92, peak: 0.26, colour: '#ffb45e' },
    ],
  },
);

/**
 * The line is left open and unfilled. Its stroke is partly see-through, so it darkens whichever
 * tint or pattern lies beneath.
 */
const seam = (line: string) =>
  `<path d="${open(line)}" fill="none" stroke="#5a4050" stroke-opacity=".4" stroke-width="3.2"/>`;
/**
 * The outline starts at the high back on the left, drops to the seat and runs round along the
 * floor. Folds and seams are drawn from separate points, so a change to the outline must be
 * repeated in them. The long seam crosses from back to side, and the other two start beside it and
 * run down to GROUND. The pale loop comes last, with its ends at 212, just below the peak of 216,
 * so it looks sewn on. There is no empty `patterns` list here, unlike the other pieces: this one
 * names a pattern surface instead.
 */
const bean = item(
  'bean_bag',
  'Bean bag',
  [340, 270],
  [
    // High at the back, and low at the seat.
    cloth(
      closed(
        `${X - 76},${GROUND - 216} ${X - 36},${GROUND - 200} ${X + 2},${GROUND - 142} ${X + 60},${GROUND - 122} ${X + 120},${GROUND - 108} ${X + 146},${GROUND - 58} ${X + 122},${GROUND - 8} ${X},${GROUND} ${X - 118},${GROUND - 8} ${X - 146},${GROUND - 62} ${X - 126},${GROUND - 160}`,
      ),
      {
        tint: true,
        height: 14,
        folds:
          dent(
            open(`${X - 20},${GROUND - 160} ${X + 20},${GROUND - 122} ${X + 90},${GROUND - 106}`),
            26,
            0.3,
          ) +
          ridge(
            open(`${X - 116},${GROUND - 130} ${X - 98},${GROUND - 184} ${X - 66},${GROUND - 202}`),
            20,
            0.5,
          ) +
          ridge(open(`${X + 20},${GROUND - 62} ${X + 90},${GROUND - 72}`), 30, 0.3) +
          dent(
            open(`${X - 130},${GROUND - 24} ${X},${GROUND - 10} ${X + 130},${GROUND - 24}`),
            18,
            0.4,
          ),
        marks:
          seam(
            `${X - 70},${GROUND - 216} ${X - 52},${GROUND - 150} ${X + 6},${GROUND - 92} ${X + 90},${GROUND - 82} ${X + 144},${GROUND - 66}`,
          ) +
          seam(`${X - 66},${GROUND - 186} ${X - 100},${GROUND - 100} ${X - 84},${GROUND}`) +
          seam(`${X + 4},${GROUND - 94} ${X - 6},${GROUND - 50} ${X + 8},${GROUND}`),
      },
    ),
    cloth(
      closed(
        `${X - 88},${GROUND - 212}! ${X - 96},${GROUND - 236} ${X - 62},${GROUND - 238} ${X - 62},${GROUND - 212}! ${X - 70},${GROUND - 212}! ${X - 70},${GROUND - 228} ${X - 86},${GROUND - 226} ${X - 80},${GROUND - 212}!`,
      ),
      { colour: '#f3eef4', height: 4 },
    ),
  ],
  {
    patternSurface: 'cushions',
    patternScale: 0.5,
    defaultTint: '#6f9cc4',
    swatches: ['#6f9cc4', '#5fa98c', '#7f72b8', '#d9755f', '#e3b25c', '#d8d2e0'],
    feet: [[X, GROUND - 3, 150, 16]],
  },
);

/**
 * Stacks four layers around one centre: a raised surround, a lit ring 6 wide, the dark cone and a
 * cap. With `r` 48 the radii are 56, 48 to 42, 41 and about 17. `r` has to be well above 7, or the
 * inner ellipses vanish.
 */
const cone = (y: number, r: number): Card[] => [
  paper(ellipse(X, y, r + 8), { colour: '#524b66', form: 'ball', height: 4 }),
  paper(ellipse(X, y, r) + ellipse(X, y, r - 6), { tint: true, form: 0.6, height: 2, shines: 1 }),
  paper(ellipse(X, y, r - 7), { colour: BLACK, form: 'down', height: 0 }),
  paper(ellipse(X, y, r * 0.36), { colour: '#6a6280', form: 'ball', height: 3 }),
];
/**
 * The surrounds of the two cones reach down to 153 and up to 142 above the floor, so 11 units
 * remain between them. Both glows share the heights of the cones, 192 and 86, and give no colour
 * of their own; `glowTint` is set for them. The small feet come first, and the cabinet hides their
 * upper 6 units.
 */
const speaker = item(
  'speaker',
  'Speaker',
  [260, 310],
  [
    ...[-52, 32].map((dx) =>
      paper(box(X + dx, GROUND - 14, 20, 14, 3), { colour: BLACK, height: 6 }),
    ),
    paper(box(X - 74, GROUND - 254, 148, 246, 9), { colour: DARK, form: 'diagonal', height: 14 }),
    paper(box(X - 64, GROUND - 244, 128, 226, 6), { colour: '#474058', form: 0.5, height: 0 }),
    ...cone(GROUND - 192, 31),
    ...cone(GROUND - 86, 48),
  ],
  {
    defaultTint: '#8fe6ea',
    swatches: NEONS,
    patterns: [],
    glowTint: true,
    effect: 'pulse',
    feet: [[X, GROUND - 2, 92, 12]],
    glows: [
      { x: X, y: GROUND - 86, rx: 122, ry: 84, peak: 0.34 },
      { x: X, y: GROUND - 192, rx: 104, ry: 84, peak: 0.26 },
    ],
  },
);

/**
 * The feet taper from 20 to 10 wide and start 8 above the body's lower side, so the body covers
 * their tops. The doors leave a rim of 8 around them and a gap of 10 between, 210 to 200 above the
 * floor. The zeros in the handle callback are fallbacks for the type checker; both rows supply two
 * values. The picture is centred on its note at X - 46, and the red magnet sits on the note's top
 * edge.
 */
const fridge = item(
  'mini_fridge',
  'Mini fridge',
  [250, 350],
  [
    ...[-76, 56].map((dx) =>
      paper(
        polygon(
          [X + dx, GROUND - 24],
          [X + dx + 20, GROUND - 24],
          [X + dx + 15, GROUND],
          [X + dx + 5, GROUND],
        ),
        {
          colour: BLACK,
          height: 6,
        },
      ),
    ),
    paper(box(X - 94, GROUND - 292, 188, 276, 26), { tint: true, form: 'diagonal', height: 14 }),
    paper(box(X - 86, GROUND - 284, 172, 74, 18), { tint: true, form: 'down', height: 6 }),
    paper(box(X - 86, GROUND - 200, 172, 176, 18), { tint: true, form: 'diagonal', height: 6 }),
    ...[
      [GROUND - 262, 34],
      [GROUND - 182, 64],
    ].map(([y = 0, tall = 0]) =>
      paper(box(X + 58, y, 11, tall, 5), { colour: '#d9d3e2', form: 'cylinder', height: 9 }),
    ),
    paper(polygon(...star(X - 50, GROUND - 246, 17, 8)), { colour: '#f2c878', height: 4 }),
    paper(box(X - 66, GROUND - 176, 40, 48, 2), {
      colour: '#f6efe2',
      form: 0.64,
      height: 2,
      marks: svg(pixels(CAT, X - 46, GROUND - 152, 4.4), '#8a70c4'),
    }),
    paper(ellipse(X - 46, GROUND - 177, 5), { colour: '#e0654c', form: 'ball', height: 3 }),
    paper(ellipse(X - 8, GROUND - 150, 8), { colour: '#5fa9ae', form: 'ball', height: 3 }),
  ],
  {
    defaultTint: '#e07f6c',
    swatches: ['#e07f6c', '#8fc4bd', '#f0e6da', '#e8bf6e', '#8f9ccf', '#c9a6cf'],
    patterns: [],
    feet: [[X, GROUND - 2, 108, 13]],
  },
);

/** Draws a palm leaf: a bent rib with leaflets on both sides. */
function palmLeaf(turn: number, reach: number, colour: string): Card[] {
  // `turn` is the lean in radians from upright, negative to the left, and `reach` scales the whole
  // leaf. Roots spread by up to 8 from the middle, so the leaves do not all spring from one point.
  const from = [X + Math.sin(turn) * 8, GROUND - 268] as const;
  /** The rib rises, and droops at its end. */
  const rib = (t: number) => {
    // Leaves that lean more climb less: `turn` 0.06 gives about 0.89 of `reach`, and 1.34 about
    // 0.36.
    const rise = reach * (0.92 - Math.abs(turn) * 0.42);
    // The climb grows with t and the droop with t squared, so the rib rises first and then bends
    // over. For `turn` -1.34 and `reach` 200 the tip climbs 71 but drops 122, ending about 50
    // below its root. The absolute value is needed, since a negative number to the power 0.7 is
    // NaN.
    return [
      from[0] + Math.sin(turn) * reach * t,
      from[1] - rise * t + reach * 0.62 * Math.abs(Math.sin(turn)) ** 0.7 * t * t,
    ] as const;
  };
  const count = 13;
  const fingers = Array.from({ length: count }, (_, i) => {
    // Runs from 0.16 to exactly 1, leaving the stalk bare near the root and putting the last pair
    // at the tip.
    const t = 0.16 + (0.84 * i) / (count - 1);
    // A second point slightly farther along gives the rib's direction. At the tip this asks for t
    // = 1.02, which the formula for the rib still answers.
    const [[x, y], [nx, ny]] = [rib(t), rib(t + 0.02)];
    const lean = Math.atan2(ny - y, nx - x);
    // Leaflets are longest near t = 0.46 and shorter towards both ends. With `reach` 240 that is
    // 86 at most and about 27 at the tip. The sine stays above zero over this range, which matters
    // because `at` divides by `long`.
    const long = reach * 0.36 * Math.sin(Math.PI * (0.16 + 0.74 * t));
    return [-1, 1].map((across) => {
      // Leaflets open 0.84 radians from the rib near the root and close to 0.42 at the tip,
      // mirrored by `across`.
      const way = lean + across * (0.92 - 0.5 * t);
      // Turns a place along and beside the leaflet into canvas coordinates, then adds a sag that
      // grows with the square of the distance: 1.28 at 0.4 of the length and 8 at the end.
      const at = (along: number, aside: number) =>
        `${x + along * Math.cos(way) - aside * Math.sin(way)},${y + along * Math.sin(way) + aside * Math.cos(way) + (along / long) ** 2 * 8}`;
      return closed(`${at(0, 0)}! ${at(long * 0.4, 5.5)} ${at(long, 0)}! ${at(long * 0.4, -5.5)}`);
    });
  });
  const line = [0, 0.25, 0.5, 0.75, 1].map(rib);
  // Follows the rib 2 above it and returns 2 below it, so the points form one closed outline.
  // `toReversed` copies, leaving `line` in its order.
  const band = `${line.map(([x, y]) => `${x},${y - 2}`).join(' ')} ${line
    .toReversed()
    .map(([x, y]) => `${x},${y + 2}`)
    .join(' ')}`;
  // The 26 leaflets are joined into one card, and the lighter rib goes over them to hide where
  // they meet.
  return [
    leaf(fingers.flat().join(''), { colour, height: 7, form: 'diagonal' }),
    leaf(closed(band), { colour: mix(colour, '#f0f0b0', 0.3), height: 3, form: 0.6 }),
  ];
}

/**
 * The widest leaves come first and the nearly upright one last, in lighter greens towards the
 * front. The trunk follows, since its top at 274 has to cover the roots at 268. Its seven dents
 * are 22 apart, and each dips 8 in the middle to suggest rings on a round stem. The pot comes
 * last, over the trunk's foot.
 */
const palm = item(
  'palm',
  'Palm',
  [520, 600],
  [
    ...(
      [
        [-1.34, 200, '#3f7d5c'],
        [1.32, 206, '#3f7d5c'],
        [-0.42, 236, '#4b8a62'],
        [0.5, 240, '#4b8a62'],
        [-0.96, 226, '#5f9e68'],
        [1.0, 222, '#5f9e68'],
        [0.06, 226, '#6aa870'],
      ] as const
    ).flatMap(([turn, reach, colour]) => palmLeaf(turn, reach, colour)),
    post(
      closed(
        `${X - 13},${GROUND - 274}! ${X + 11},${GROUND - 274}! ${X + 15},${GROUND - 200} ${X + 20},${GROUND - 110}! ${X - 20},${GROUND - 110}! ${X - 13},${GROUND - 200}`,
      ),
      {
        colour: '#a9805c',
        form: 'cylinder',
        height: 8,
        creased: true,
        folds: [0, 1, 2, 3, 4, 5, 6]
          .map((i) => dent(`M${X - 24} ${GROUND - 258 + i * 22}l24 8l24 -8`, 4, 0.4))
          .join(''),
      },
    ),
    ...pot(142, 124),
  ],
  { defaultTint: '#f3eee8', swatches: POT_TINTS, patterns: [], feet: [[X, GROUND - 2, 104, 13]] },
);

/**
 * Four boards, 29 tall and 31.6 apart, fill the opening from 144 to 20 above the floor with gaps
 * of 2.6. Corner plates are 32 square, so the rivets at 78 and at 148 or 16 fall on their centres
 * (62 + 16 = 78). The disc and star sit at 82, half the crate's height of 164.
 */
const crate = item(
  'crate',
  'Crate',
  [250, 210],
  [
    wood(box(X - 94, GROUND - 164, 188, 164, 4), { tint: true, form: 'diagonal', height: 12 }),
    wood([0, 1, 2, 3].map((i) => box(X - 74, GROUND - 144 + i * 31.6, 148, 29)).join(''), {
      tint: true,
      form: 0.42,
      height: 0,
    }),
    wood(
      polygon(
        [X - 74, GROUND - 44],
        [X - 50, GROUND - 20],
        [X + 74, GROUND - 120],
        [X + 74, GROUND - 144],
        [X + 50, GROUND - 144],
      ),
      { tint: true, form: 'diagonal', height: 6 },
    ),
    ...[-94, 62].flatMap((dx) =>
      [-164, -32].map((dy) =>
        paper(box(X + dx, GROUND + dy, 32, 32, 4), {
          colour: '#6a6280',
          form: 'diagonal',
          height: 6,
        }),
      ),
    ),
    ...[-78, 78].flatMap((dx) =>
      [-148, -16].map((dy) =>
        paper(ellipse(X + dx, GROUND + dy, 4.5), { colour: '#c9c2d4', form: 'ball', height: 2 }),
      ),
    ),
    paper(ellipse(X, GROUND - 82, 32), { colour: '#f6efe2', form: 'diagonal', height: 6 }),
    paper(polygon(...star(X, GROUND - 82, 22, 10)), { colour: '#e0654c', form: 0.6, height: 2 }),
  ],
  {
    defaultTint: '#d3a27c',
    swatches: ['#d3a27c', '#7fa9a4', '#8f86b8', '#c97e62', '#c9c2d4'],
    patterns: [],
    feet: [[X, GROUND - 2, 112, 13]],
  },
);

/**
 * The dark ellipse 9 lower shows as the thickness of the pad. The inner ones shrink by fixed
 * amounts, so `rx` must exceed 22 and `ry` 10: a pad of 58 by 21 ends in a pale centre of 36 by
 * 11.
 */
const pad = (x: number, y: number, rx: number, ry: number): Card[] => [
  paper(ellipse(x, y + 9, rx, ry), { colour: BLACK, form: 'down', height: 8 }),
  paper(ellipse(x, y, rx, ry), { colour: '#4d475e', form: 0.56, height: 8 }),
  paper(ellipse(x, y, rx - 7, ry - 3.4), { tint: true, form: 0.62, height: 0, shines: 0.55 }),
  paper(ellipse(x, y, rx - 22, ry - 10), {
    colour: '#f3eef4',
    form: 0.56,
    height: 0,
    opacity: 0.5,
    shines: 0.55,
  }),
];
const pole = (path: string) => paper(path, { colour: '#6a6280', form: 'cylinder', height: 7 });
/**
 * Stands come first so that the pads hide their tops. The two front pads follow the rear ones
 * because they overlap: the rear right pad starts at X + 54, while the front one reaches X + 110.
 * The sticks lie over everything, slightly thinner at the tip, 5 against 6.
 */
const drums = item(
  'drum_pad',
  'Drum pad',
  [380, 330],
  [
    ...[-118, 104].map((dx) => pole(box(X + dx, GROUND - 232, 12, 232, 3))),
    pole(box(X - 124, GROUND - 116, 248, 11, 4)),
    ...[-112, 112].map((dx) =>
      paper(box(X + dx - 27, GROUND - 10, 54, 10, 5), { colour: BLACK, height: 6 }),
    ),
    ...pad(X - 112, GROUND - 240, 58, 21),
    ...pad(X + 112, GROUND - 240, 58, 21),
    pole(box(X - 6, GROUND - 150, 12, 46, 3)),
    ...pad(X - 58, GROUND - 172, 52, 19),
    ...pad(X + 58, GROUND - 172, 52, 19),
    ...[
      [X - 100, GROUND - 168, X + 16, GROUND - 190],
      [X + 102, GROUND - 176, X - 12, GROUND - 182],
    ].map(([x = 0, y = 0, tx = 0, ty = 0]) =>
      wood(polygon([x, y - 3], [tx, ty - 2], [tx, ty + 3], [x, y + 3]), {
        colour: '#dcb88c',
        form: 0.6,
        height: 5,
      }),
    ),
  ],
  {
    defaultTint: '#c3a2ff',
    swatches: NEONS,
    patterns: [],
    wobble: 0.5,
    feet: [
      [X - 112, GROUND - 2, 46, 9],
      [X + 112, GROUND - 2, 46, 9],
      [X, GROUND - 2, 140, 9],
    ],
  },
);

/**
 * A new piece has to be added here to be exported, as the constants above are private.
 */
export const floorItems: Piece[] = [arcade, bean, speaker, fridge, palm, crate, drums];
