import { chanceOf } from '../../kit/chance';
import { mix } from '../../kit/colour';
import { box, closed, ellipse, open, polygon } from '../../kit/curve';
import { cloth, dent, leaf, paper, post, wood } from '../card';
import { guitarCards } from '../guitar';
import { floorItem as item, ON_FLOOR } from '../items';
import type { Piece } from '../piece';
import { frond, POT_TINTS, pot } from '../plants';

const { x: X, y: GROUND } = ON_FLOOR;

const greens = chanceOf('monstera');
const monstera = item(
  'monstera',
  'Monstera',
  [500, 600],
  [
    ...[
      [-1.0, 128, 70],
      [1.02, 124, 72],
      [-0.78, 190, 82],
      [0.76, 196, 84],
      [-0.46, 262, 90],
      [0.44, 256, 88],
      [-0.14, 312, 94],
      [0.18, 290, 90],
      [-0.3, 190, 80],
      [0.34, 178, 78],
      [0.02, 214, 82],
    ].flatMap(([turn = 0, reach = 0, size = 0]) =>
      frond(turn, reach, size, mix('#3f7d5c', '#6aa268', greens.one())),
    ),
    ...pot(138, 134),
  ],
  { defaultTint: '#e8cfae', swatches: POT_TINTS, patterns: [], feet: [[X, GROUND - 2, 104, 13]] },
);

const snake = item(
  'snake_plant',
  'Snake plant',
  [240, 430],
  [
    ...[-62, 58, -36, 34, -12, 14].map((lean, i) => {
      const tall = 250 - Math.abs(lean) * 1.2 + (i % 2) * 24;
      const foot = GROUND - 112;
      const [from, top] = [X + lean * 0.5, foot - tall];
      const path = closed(
        `${from - 15},${foot + 10}! ${from - 21 + lean * 0.3},${foot - tall * 0.5} ${X + lean * 1.15},${top}! ${from + 21 + lean * 0.3},${foot - tall * 0.5} ${from + 15},${foot + 10}!`,
      );
      return leaf(path, {
        colour: i % 2 ? '#5f9468' : '#437a5a',
        height: 8,
        creased: true,
        folds: [0.2, 0.36, 0.52, 0.68, 0.84]
          .map((up) =>
            dent(
              open(
                `${from - 30 + lean * up},${foot - tall * up} ${from + lean * up},${foot - tall * up - 9} ${from + 30 + lean * up},${foot - tall * up}`,
              ),
              6,
              0.3,
            ),
          )
          .join(''),
      });
    }),
    ...pot(126, 118),
  ],
  { defaultTint: '#f3eee8', swatches: POT_TINTS, patterns: [] },
);

const basketWeave = (w: number, h: number) =>
  Array.from({ length: Math.ceil(h / 13) }, (_, row) =>
    Array.from({ length: Math.ceil(w / 22) }, (_, i) => {
      const x = X - w / 2 + i * 22 + (row % 2) * 11;
      return dent(`M${x} ${GROUND - row * 13 - 3}v-9`, 4, 0.45);
    }).join(''),
  ).join('');

const yarn = item(
  'yarn_basket',
  'Yarn basket',
  [210, 190],
  [
    ...(
      [
        [-36, 108, 34, '#c4705a'],
        [34, 112, 36, '#e2b65c'],
        [2, 124, 32, '#7fa3a0'],
      ] as const
    ).map(([dx, up, r, colour]) => {
      const [x, y] = [X + dx, GROUND - up];
      const threads = [-0.6, -0.2, 0.2, 0.6].map((at) =>
        open(`${x - r},${y + at * r - 8} ${x},${y + at * r + 6} ${x + r},${y + at * r - 12}`),
      );
      return cloth(ellipse(x, y, r), {
        colour,
        form: 'ball',
        height: 12,
        creased: true,
        folds: dent(threads.join(''), 3, 0.4),
      });
    }),
    cloth(
      closed(
        `${X - 84},${GROUND - 96}! ${X + 84},${GROUND - 96}! ${X + 74},${GROUND - 30} ${X + 58},${GROUND}! ${X - 58},${GROUND}! ${X - 74},${GROUND - 30}`,
      ),
      {
        colour: '#cfa064',
        form: 'cylinder',
        height: 16,
        creased: true,
        folds: basketWeave(170, 92),
      },
    ),
    wood(box(X - 89, GROUND - 104, 178, 17, 8), { colour: '#b9854f', height: 20 }),
  ],
);

export const lantern = item(
  'lantern',
  'Lantern',
  [240, 300],
  [
    post(`${ellipse(X, GROUND - 168, 19, 22)}${ellipse(X, GROUND - 168, 14, 17)}`, {
      colour: '#3f3a40',
      height: 4,
    }),
    paper(
      polygon(
        [X - 16, GROUND - 158],
        [X + 16, GROUND - 158],
        [X + 42, GROUND - 124],
        [X - 42, GROUND - 124],
      ),
      { colour: '#4b444a', height: 12 },
    ),
    paper(box(X - 34, GROUND - 124, 68, 112), {
      colour: ['#e9dcc0', '#f6e7c2'],
      form: 0.5,
      height: 2,
      shines: 0.85,
    }),
    paper(box(X - 12, GROUND - 64, 24, 52, 4), {
      colour: '#f9f3e8',
      form: 'cylinder',
      height: 5,
      shines: 0.9,
    }),
    paper(
      closed(
        `${X},${GROUND - 100}! ${X + 9},${GROUND - 78} ${X},${GROUND - 66} ${X - 9},${GROUND - 78}`,
      ),
      { colour: '#ffb74a', form: 0.9, height: 2, shines: 1 },
    ),
    ...[-37, -4, 29].map((dx) =>
      post(box(X + dx, GROUND - 124, dx === -4 ? 5 : 8, 114), { colour: '#4b444a', height: 8 }),
    ),
    paper(box(X - 44, GROUND - 14, 88, 14, 3), { colour: '#4b444a', height: 12 }),
  ],
  {
    feet: [[X, GROUND - 2, 62, 11]],
    effect: 'flicker',
    glows: [{ x: X, y: GROUND - 80, rx: 118, ry: 94, peak: 0.42 }],
  },
);

const cushionFields = { patternSurface: 'cushions', patternScale: 0.5 } as const;
const CUSHION_TINTS = ['#d9b26a', '#c97e62', '#5f8480', '#8fa9c4', '#b58bb0', '#f3eee8'];

export const cushion = item(
  'floor_cushion',
  'Floor cushion',
  [260, 130],
  [
    cloth(
      closed(
        `${X - 104},${GROUND - 62} ${X - 60},${GROUND - 84} ${X},${GROUND - 88} ${X + 60},${GROUND - 84} ${X + 104},${GROUND - 62} ${X + 108},${GROUND - 28} ${X + 66},${GROUND - 4} ${X},${GROUND} ${X - 66},${GROUND - 4} ${X - 108},${GROUND - 28}`,
      ),
      {
        tint: true,
        form: 'down',
        height: 10,
        folds: dent(
          open(`${X - 108},${GROUND - 34} ${X},${GROUND - 22} ${X + 108},${GROUND - 34}`),
          9,
          0.5,
        ),
      },
    ),
  ],
  {
    ...cushionFields,
    defaultTint: '#d9b26a',
    defaultPattern: 'polka',
    defaultAccent: '#f6efe2',
    swatches: CUSHION_TINTS,
  },
);

const footstool = item(
  'footstool',
  'Footstool',
  [260, 180],
  [
    ...[-76, 58].map((dx) =>
      post(
        polygon(
          [X + dx, GROUND - 48],
          [X + dx + 20, GROUND - 48],
          [X + dx + 15, GROUND],
          [X + dx + 5, GROUND],
        ),
        { colour: '#7c5234', height: 8 },
      ),
    ),
    cloth(box(X - 98, GROUND - 96, 196, 58, 16), { tint: true, form: 'down', height: 10 }),
    cloth(
      closed(
        `${X - 96},${GROUND - 100} ${X - 50},${GROUND - 126} ${X + 50},${GROUND - 126} ${X + 96},${GROUND - 100} ${X + 90},${GROUND - 84} ${X},${GROUND - 78} ${X - 90},${GROUND - 84}`,
      ),
      { tint: true, form: 0.66, height: 14 },
    ),
  ],
  { ...cushionFields, defaultTint: '#5f8480', swatches: CUSHION_TINTS },
);

const chest = item(
  'toy_chest',
  'Toy chest',
  [300, 210],
  [
    wood(box(X - 116, GROUND - 104, 232, 104, 5), { tint: true, form: 'down', height: 12 }),
    wood(box(X - 122, GROUND - 140, 244, 42, 9), { tint: true, form: 'down', height: 16 }),
    ...[-84, 66].map((dx) =>
      post(box(X + dx, GROUND - 140, 18, 140, 2), { colour: '#a87448', height: 18 }),
    ),
    paper(box(X - 13, GROUND - 110, 26, 28, 5), { colour: '#d9b26a', height: 8 }),
  ],
  { defaultTint: '#8fa9c4', swatches: CUSHION_TINTS, patterns: [] },
);

const catBed = item(
  'cat_bed',
  'Cat bed',
  [270, 140],
  [
    cloth(ellipse(X, GROUND - 48, 108, 42), { tint: true, form: 'down', height: 6 }),
    cloth(ellipse(X, GROUND - 52, 84, 27), { colour: '#f6efe2', form: 0.5, height: 0 }),
    cloth(
      closed(
        `${X - 112},${GROUND - 50}! ${X - 92},${GROUND - 38} ${X - 40},${GROUND - 26} ${X + 40},${GROUND - 26} ${X + 92},${GROUND - 38} ${X + 112},${GROUND - 50}! ${X + 106},${GROUND - 14} ${X + 60},${GROUND} ${X - 60},${GROUND} ${X - 106},${GROUND - 14}`,
      ),
      { tint: true, form: 'down', height: 14 },
    ),
  ],
  { ...cushionFields, defaultTint: '#b58bb0', swatches: CUSHION_TINTS },
);

const logBasket = item(
  'log_basket',
  'Log basket',
  [230, 210],
  [
    ...(
      [
        [-46, 112, 27],
        [44, 114, 28],
        [0, 122, 30],
        [-24, 150, 24],
        [26, 152, 25],
      ] as const
    ).flatMap(([dx, up, r]) => [
      wood(ellipse(X + dx, GROUND - up, r), { colour: '#7c5234', form: 'ball', height: 10 }),
      wood(
        [0.84, 0.66, 0.56, 0.36, 0.26]
          .map((share) => ellipse(X + dx, GROUND - up, r * share))
          .join(''),
        { colour: '#dcb88c', form: 0.56, height: 0 },
      ),
    ]),
    cloth(
      closed(
        `${X - 90},${GROUND - 98}! ${X + 90},${GROUND - 98}! ${X + 84},${GROUND - 30} ${X + 70},${GROUND}! ${X - 70},${GROUND}! ${X - 84},${GROUND - 30}`,
      ),
      {
        colour: '#b98a58',
        form: 'cylinder',
        height: 16,
        creased: true,
        folds: basketWeave(190, 94),
      },
    ),
    wood(box(X - 95, GROUND - 106, 190, 16, 8), { colour: '#8a5a38', height: 20 }),
  ],
);

export const guitar = item('guitar', 'Guitar', [200, 450], guitarCards(X, GROUND), {
  defaultTint: '#d8985a',
  swatches: ['#d8985a', '#b5603c', '#e8cfa0', '#5f8480', '#6b4a5c'],
  patterns: [],
  feet: [[X, GROUND - 2, 74, 12]],
});

export const floorItems: Piece[] = [
  guitar,
  logBasket,
  monstera,
  snake,
  yarn,
  lantern,
  cushion,
  footstool,
  chest,
  catBed,
];
