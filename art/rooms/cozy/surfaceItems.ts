import { chanceOf } from '../../kit/chance';
import { mix } from '../../kit/colour';
import { box, closed, ellipse, open, polygon, ribbon } from '../../kit/curve';
import { type Card, cloth, dent, leaf, paper, ridge } from '../card';
import { surfaceItem as item, ON_SURFACE } from '../items';
import type { Piece } from '../piece';
import { fur, plushAt } from '../plush';

const { x: X, y: GROUND } = ON_SURFACE;

const COVERS = ['#8c4a3f', '#47656b', '#c99a4e', '#5c5a7a', '#7a8a5c', '#b5715a', '#d8c7a6'];

const books = chanceOf('books');
let shelf = X - 86;
const row = item(
  'book_row',
  'Book row',
  [204, 124],
  [
    ...Array.from({ length: 8 }, (_, i) => {
      const [width, height] = [books.from(15, 25), books.from(72, 100)];
      const left = shelf;
      shelf += width + 1;
      const colour = COVERS[i % COVERS.length] as string;
      const band = (y: number) =>
        `<path d="${box(left, y, width, 4)}" fill="${mix(colour, '#f6e7c2', 0.6)}"/>`;
      return paper(box(left, GROUND - height, width, height, 2), {
        colour,
        form: 'cylinder',
        height: 8,
        marks: band(GROUND - height + 14) + band(GROUND - 18),
      });
    }),
  ],
);

const stack = item(
  'book_stack',
  'Book stack',
  [150, 90],
  [
    ...[
      [0, 110, 22, '#47656b'],
      [6, 96, 18, '#c99a4e'],
      [-4, 84, 20, '#8c4a3f'],
    ].reduce<{ cards: Card[]; y: number }>(
      ({ cards, y }, [dx, width, height, colour]) => {
        const [w, h, left] = [Number(width), Number(height), X + Number(dx) - Number(width) / 2];
        const cover = paper(box(left, y - h, w, h, 4), { colour: colour as string, height: 8 });
        const pages = paper(box(left + 8, y - h + 4, w - 8, h - 8), {
          colour: '#f2e7d0',
          form: 0.6,
          height: 0,
        });
        return { cards: [...cards, cover, pages], y: y - h };
      },
      { cards: [], y: GROUND },
    ).cards,
  ],
);

const CUPS = ['#c4705a', '#5f8480', '#d9b26a', '#8fa9c4', '#f3eee8'];
const mug = item(
  'mug',
  'Mug',
  [92, 76],
  [
    paper(ellipse(X + 23, GROUND - 24, 15, 15) + ellipse(X + 23, GROUND - 24, 8, 8), {
      tint: true,
      height: 4,
    }),
    paper(
      closed(
        `${X - 25},${GROUND - 48}! ${X + 23},${GROUND - 48}! ${X + 21},${GROUND - 8} ${X + 12},${GROUND}! ${X - 14},${GROUND}! ${X - 23},${GROUND - 8}`,
      ),
      { tint: true, form: 'cylinder', height: 8 },
    ),
    paper(ellipse(X - 1, GROUND - 48, 24, 5), { colour: '#6b4634', form: 0.5, height: 0 }),
  ],
  { defaultTint: '#c4705a', swatches: CUPS, patterns: [] },
);

const teapot = item(
  'teapot',
  'Teapot',
  [156, 108],
  [
    paper(ellipse(X - 40, GROUND - 38, 22, 23) + ellipse(X - 40, GROUND - 38, 14, 15), {
      tint: true,
      height: 4,
    }),
    paper(
      closed(
        `${X + 26},${GROUND - 24}! ${X + 46},${GROUND - 38} ${X + 52},${GROUND - 62}! ${X + 62},${GROUND - 60}! ${X + 56},${GROUND - 26} ${X + 28},${GROUND - 8}!`,
      ),
      { tint: true, height: 5 },
    ),
    paper(
      closed(
        `${X - 40},${GROUND - 34} ${X - 28},${GROUND - 62} ${X},${GROUND - 70} ${X + 28},${GROUND - 62} ${X + 40},${GROUND - 34} ${X + 26},${GROUND}! ${X - 26},${GROUND}!`,
      ),
      { tint: true, form: 'ball', height: 10 },
    ),
    paper(
      closed(
        `${X - 22},${GROUND - 65} ${X},${GROUND - 78} ${X + 22},${GROUND - 65} ${X},${GROUND - 61}`,
      ),
      { tint: true, form: 'down', height: 4 },
    ),
    paper(ellipse(X, GROUND - 80, 6), { tint: true, form: 'ball', height: 4 }),
  ],
  { defaultTint: '#5f8480', swatches: CUPS, patterns: [] },
);

const succulent = item(
  'succulent',
  'Succulent',
  [104, 104],
  [
    ...[-1.2, 1.2, -0.8, 0.8, -0.4, 0.4, 0].map((turn, i) => {
      const [s, c] = [Math.sin(turn), Math.cos(turn)];
      const at = (across: number, up: number) =>
        `${X + across * c + up * s},${GROUND - 36 + across * s - up * c}`;
      return leaf(closed(`${at(-5, 0)} ${at(-9, 24)} ${at(0, 44)}! ${at(9, 24)} ${at(5, 0)}`), {
        colour: i % 2 ? '#7fae86' : '#5f9673',
        height: 5,
      });
    }),
    paper(
      polygon([X - 25, GROUND - 38], [X + 25, GROUND - 38], [X + 18, GROUND], [X - 18, GROUND]),
      { tint: true, form: 'cylinder', height: 8 },
    ),
    paper(box(X - 28, GROUND - 42, 56, 11, 3), { tint: true, form: 'cylinder', height: 10 }),
  ],
  { defaultTint: '#e8cfae', swatches: CUPS, patterns: [] },
);

const { body: plushBody, face } = plushAt(X, GROUND);
const scarf = cloth(
  closed(
    `${X - 25},${GROUND - 70} ${X},${GROUND - 62} ${X + 25},${GROUND - 70} ${X + 25},${GROUND - 60} ${X},${GROUND - 52} ${X - 25},${GROUND - 60}`,
  ),
  { colour: '#c4553f', height: 6 },
);
const PLUSHES = ['#b98a5e', '#e6d3b8', '#b3a1cf', '#e0a9a0', '#9fb4c4'];

const bear = item(
  'bear_plush',
  'Bear plush',
  [124, 164],
  [
    ...plushBody,
    ...[-1, 1].map((side) => fur(ellipse(X + side * 25, GROUND - 119, 12))),
    fur(ellipse(X, GROUND - 92, 35, 32), { height: 12 }),
    ...face(90),
    scarf,
  ],
  { defaultTint: '#b98a5e', swatches: PLUSHES, patterns: [] },
);

const rabbit = item(
  'rabbit_plush',
  'Rabbit plush',
  [124, 204],
  [
    ...plushBody,
    ...[-1, 1].flatMap((side) => {
      const ear = (by: number, tall: number) =>
        closed(
          `${X + side * 14 - by},${GROUND - 108} ${X + side * 18 - by},${GROUND - 150} ${X + side * 22},${GROUND - 108 - tall} ${X + side * 22 + by},${GROUND - 150} ${X + side * 16 + by},${GROUND - 108}`,
        );
      return [fur(ear(10, 70)), cloth(ear(4, 58), { colour: '#e8b6ae', form: 0.5, height: 0 })];
    }),
    fur(ellipse(X, GROUND - 90, 33, 30), { height: 12 }),
    ...face(88),
  ],
  { defaultTint: '#e6d3b8', swatches: PLUSHES, patterns: [] },
);

const photo = item(
  'photo_frame',
  'Photo frame',
  [94, 108],
  [
    paper(box(X - 34, GROUND - 86, 68, 86, 3), { colour: '#a87448', height: 8, material: 'wood' }),
    paper(box(X - 25, GROUND - 77, 50, 68), {
      colour: ['#cfe1e4', '#f2d9b4'],
      form: 0.6,
      height: 0,
    }),
    paper(
      closed(
        `${X - 25},${GROUND - 9}! ${X - 25},${GROUND - 32}! ${X - 8},${GROUND - 42} ${X + 25},${GROUND - 26}! ${X + 25},${GROUND - 9}!`,
      ),
      { colour: '#7c9c7a', form: 0.55, height: 0 },
    ),
  ],
);

const candle = item(
  'candle_jar',
  'Candle jar',
  [170, 160],
  [
    paper(box(X - 20, GROUND - 44, 40, 44, 7), {
      colour: '#d9c3a0',
      form: 'cylinder',
      height: 8,
      shines: 0.5,
    }),
    paper(box(X - 20, GROUND - 30, 40, 16), {
      colour: '#f6efe2',
      form: 'cylinder',
      height: 0,
      shines: 0.3,
    }),
    paper(
      closed(
        `${X},${GROUND - 68}! ${X + 6},${GROUND - 52} ${X},${GROUND - 44} ${X - 6},${GROUND - 52}`,
      ),
      { colour: '#ffb74a', form: 0.9, height: 0, shines: 1 },
    ),
  ],
  {
    feet: [[X, GROUND, 30, 6]],
    effect: 'flicker',
    glows: [{ x: X, y: GROUND - 56, rx: 82, ry: 62, peak: 0.4 }],
  },
);

export const radio = item(
  'radio',
  'Radio',
  [156, 116],
  [
    paper(box(X - 58, GROUND - 72, 116, 72, 12), { tint: true, height: 10 }),
    paper(ellipse(X - 24, GROUND - 36, 23), {
      colour: '#4b3a33',
      form: 0.46,
      height: 2,
      creased: true,
      folds: [-12, -4, 4, 12]
        .map((dy) => ridge(`M${X - 50} ${GROUND - 36 + dy}h52`, 3, 0.4))
        .join(''),
    }),
    paper(box(X + 10, GROUND - 58, 38, 20, 3), {
      colour: '#f6e7c2',
      form: 0.6,
      height: 1,
      shines: 0.6,
    }),
    ...[18, 40].map((dx) =>
      paper(ellipse(X + dx, GROUND - 20, 7), { colour: '#f6efe2', form: 'ball', height: 3 }),
    ),
  ],
  { defaultTint: '#c97e62', swatches: CUPS, patterns: [] },
);

const vase = item(
  'vase',
  'Vase',
  [120, 190],
  [
    ...[-0.34, 0.3, 0].flatMap((turn, i) => {
      const [x, y] = [X + 110 * Math.sin(turn), GROUND - 50 - 100 * Math.cos(turn)];
      const petals = [0, 1, 2, 3, 4].map((petal) => {
        const at = (petal / 5) * 2 * Math.PI;
        return ellipse(x + 9 * Math.cos(at), y + 9 * Math.sin(at), 8);
      });
      return [
        leaf(`M${X - 2} ${GROUND - 60}L${x - 2} ${y}h4L${X + 2} ${GROUND - 60}Z`, {
          colour: '#5f8a5b',
          height: 2,
        }),
        ...petals.map((petal) =>
          paper(petal, {
            colour: ['#e8a08c', '#f2cf7a', '#f6e3d0'][i] as string,
            form: 'ball',
            height: 3,
          }),
        ),
        paper(ellipse(x, y, 6), { colour: '#c98a3c', form: 'ball', height: 3 }),
      ];
    }),
    paper(
      closed(
        `${X - 12},${GROUND - 76}! ${X + 12},${GROUND - 76}! ${X + 12},${GROUND - 58} ${X + 29},${GROUND - 30} ${X + 16},${GROUND}! ${X - 16},${GROUND}! ${X - 29},${GROUND - 30} ${X - 12},${GROUND - 58}`,
      ),
      {
        tint: true,
        form: 'cylinder',
        height: 9,
        folds: dent(
          open(`${X - 14},${GROUND - 60} ${X},${GROUND - 57} ${X + 14},${GROUND - 60}`),
          5,
          0.3,
        ),
      },
    ),
  ],
  { defaultTint: '#8fa9c4', swatches: CUPS, patterns: [] },
);

const globe = item(
  'globe',
  'Globe',
  [124, 150],
  [
    paper(box(X - 26, GROUND - 9, 52, 9, 4), { colour: '#8a5a38', height: 8 }),
    paper(box(X - 4, GROUND - 28, 8, 22), { colour: '#b9854f', height: 4 }),
    paper(ellipse(X, GROUND - 70, 47) + ellipse(X, GROUND - 70, 42), {
      colour: '#c79862',
      height: 5,
    }),
    paper(ellipse(X, GROUND - 70, 39), {
      colour: '#7fb0bd',
      form: 'ball',
      height: 9,
      marks: `<path d="${closed(`${X - 32},${GROUND - 92} ${X - 8},${GROUND - 100} ${X - 2},${GROUND - 80} ${X - 16},${GROUND - 60} ${X - 22},${GROUND - 74}`)}${closed(`${X + 6},${GROUND - 78} ${X + 30},${GROUND - 84} ${X + 34},${GROUND - 60} ${X + 16},${GROUND - 40} ${X + 8},${GROUND - 60}`)}" fill="#8fae78"/>`,
    }),
  ],
);

/** A leaf of ivy that hangs from its stalk. */
function ivyLeaf(x: number, y: number, lean: number, size: number, i: number): Card {
  const [s, c] = [size * Math.sin(lean), size * Math.cos(lean)];
  const at = (across: number, down: number) =>
    `${x + across * c - down * s},${y + across * s + down * c}`;
  return leaf(
    closed(
      `${at(0, 2)}! ${at(-8, -4)} ${at(-13, 5)} ${at(-6, 15)} ${at(0, 24)}! ${at(6, 15)} ${at(13, 5)} ${at(8, -4)}`,
    ),
    { colour: ['#3f7d5c', '#5c9964', '#7fb27a'][i % 3] as string, height: 4 },
  );
}
/** Ivy that grows over the rim, and beside the pot down to the shelf. */
const tendrils = (
  [
    [-46, 34, 5],
    [48, 22, 6],
    [-66, 54, 4],
    [68, 50, 4],
  ] as const
).flatMap(([dx, up, leaves]) => [
  leaf(
    ribbon(`${X},${GROUND - 50},3 ${X + dx * 0.7},${GROUND - 62},3 ${X + dx},${GROUND - up},2`),
    {
      colour: '#4b7a4a',
      height: 2,
    },
  ),
  ...Array.from({ length: leaves }, (_, i) => {
    const t = (i + 1) / leaves;
    const [x, y] = [X + dx * (0.35 + 0.65 * t), GROUND - 62 + (62 - up) * t * t - 6 * (1 - t)];
    return ivyLeaf(x, y, (i % 2 ? 0.5 : -0.5) - dx * 0.006, 0.86, i);
  }),
]);
const tuft = Array.from({ length: 15 }, (_, i) => {
  const [turn, out] = [i * 2.4, Math.sqrt((14.5 - i) / 15)];
  const dx = 34 * out * Math.cos(turn);
  return ivyLeaf(X + dx, GROUND - 66 + 15 * out * Math.sin(turn), -dx * 0.03, 0.95, i);
});
const ivy = item(
  'trailing_ivy',
  'Trailing ivy',
  [190, 136],
  [
    paper(
      polygon([X - 26, GROUND - 46], [X + 26, GROUND - 46], [X + 19, GROUND], [X - 19, GROUND]),
      { tint: true, form: 'cylinder', height: 8 },
    ),
    ...tendrils,
    ...tuft,
  ],
  { defaultTint: '#c97e62', swatches: CUPS, patterns: [], feet: [[X, GROUND, 34, 6]] },
);

export const surfaceItems: Piece[] = [
  ivy,
  globe,
  row,
  stack,
  mug,
  teapot,
  succulent,
  photo,
  bear,
  rabbit,
  candle,
  radio,
  vase,
];
