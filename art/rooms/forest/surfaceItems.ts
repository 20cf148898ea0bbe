import { box, closed, ellipse, open, polygon, ribbon } from '../../kit/curve';
import { type Card, cloth, dent, leaf, paper, post, ridge, wood } from '../card';
import { radio } from '../cozy/surfaceItems';
import { surfaceItem as item, ON_SURFACE } from '../items';
import type { Piece } from '../piece';
import { fur, plushAt } from '../plush';

const { x: X, y: GROUND } = ON_SURFACE;
const at = (dx: number, up: number) => `${X + dx},${GROUND - up}`;
const ENAMEL = ['#5f8f9c', '#c4604c', '#e6d3a8', '#8a9a6b', '#f3eee8'];

const kettle = item(
  'kettle',
  'Kettle',
  [160, 150],
  [
    post(
      ribbon(`${at(-42, 70)},6 ${at(-44, 112)},6 ${at(0, 130)},9 ${at(44, 112)},6 ${at(42, 70)},6`),
      {
        colour: '#5d4636',
        height: 6,
        form: 0.5,
      },
    ),
    paper(
      closed(
        `${at(38, 34)}! ${at(54, 46)} ${at(58, 72)}! ${at(70, 70)}! ${at(66, 34)} ${at(40, 14)}!`,
      ),
      { tint: true, height: 6 },
    ),
    paper(
      closed(
        `${at(-48, 20)} ${at(-44, 56)} ${at(-24, 76)} ${at(24, 76)} ${at(44, 56)} ${at(48, 20)} ${at(34, 0)}! ${at(-34, 0)}!`,
      ),
      {
        tint: true,
        height: 12,
        form: 'ball',
      },
    ),
    paper(closed(`${at(-28, 72)} ${at(0, 86)} ${at(28, 72)} ${at(0, 68)}`), {
      tint: true,
      height: 5,
      form: 'down',
    }),
    wood(ellipse(X, GROUND - 89, 7, 6), { colour: '#5d4636', height: 5, form: 'ball' }),
    paper(
      [
        [-24, 46],
        [-8, 30],
        [14, 50],
        [28, 28],
        [-32, 22],
      ]
        .map(([dx = 0, up = 0]) => ellipse(X + dx, GROUND - up, 2.4, 1.8))
        .join(''),
      { colour: '#fbf5ea', height: 0, form: 0.6 },
    ),
  ],
  { defaultTint: '#5f8f9c', swatches: ENAMEL, patterns: [] },
);

const mug = item(
  'tin_mug',
  'Tin mug',
  [96, 78],
  [
    paper(ellipse(X + 25, GROUND - 26, 16, 16) + ellipse(X + 25, GROUND - 26, 10, 10), {
      tint: true,
      height: 4,
    }),
    paper(closed(`${at(-27, 50)}! ${at(25, 50)}! ${at(24, 0)}! ${at(-26, 0)}!`), {
      tint: true,
      height: 8,
      form: 'cylinder',
    }),
    paper(ellipse(X - 1, GROUND - 50, 27, 6), { colour: '#f6efe2', height: 2, form: 0.62 }),
    paper(ellipse(X - 1, GROUND - 49, 23, 4.4), { colour: '#6b4634', height: 0, form: 0.46 }),
  ],
  { defaultTint: '#c4604c', swatches: ENAMEL, patterns: [] },
);

const sweet = (dx: number, up: number, toasted = false): Card[] => [
  paper(box(X + dx - 12, GROUND - up - 17, 24, 18, 6), {
    colour: toasted ? ['#fbf2e2', '#d9a868'] : '#fdf6ec',
    height: 6,
    form: 'down',
  }),
];
const marshmallows = item(
  'marshmallows',
  'Marshmallows',
  [170, 132],
  [
    // Two are on a stick already.
    post(ribbon(`${at(-58, 100)},4 ${at(40, 26)},5`), { colour: '#8a5f40', height: 3, form: 0.5 }),
    ...sweet(-52, 88, true),
    ...sweet(-28, 70, true),
    paper(ellipse(X + 6, GROUND - 40, 51, 6), { colour: '#8c9c9c', height: 0, form: 0.3 }),
    ...sweet(-6, 44),
    ...sweet(20, 46),
    ...sweet(42, 38),
    paper(
      closed(
        `${at(-46, 40)}! ${at(58, 40)}! ${at(50, 10)} ${at(36, 0)}! ${at(-24, 0)}! ${at(-38, 10)}`,
      ),
      {
        tint: true,
        height: 10,
        form: 'cylinder',
      },
    ),
    paper(ellipse(X + 6, GROUND - 40, 52, 6) + ellipse(X + 6, GROUND - 39, 47, 4), {
      colour: '#f6efe2',
      height: 12,
      form: 0.62,
    }),
  ],
  { defaultTint: '#5f8f9c', swatches: ENAMEL, patterns: [] },
);

const compass = item(
  'compass',
  'Compass',
  [110, 110],
  [
    paper(ellipse(X, GROUND - 84, 9) + ellipse(X, GROUND - 84, 5), {
      colour: '#c79a4e',
      height: 4,
    }),
    paper(ellipse(X, GROUND - 39, 38), { colour: '#d9b26a', height: 10, form: 'diagonal' }),
    paper(ellipse(X, GROUND - 39, 30), { colour: '#fbf5ea', height: 0, form: 0.62 }),
    paper(
      [0, 1, 2, 3]
        .map((i) =>
          ellipse(
            X + 25 * Math.sin((i * Math.PI) / 2),
            GROUND - 39 - 25 * Math.cos((i * Math.PI) / 2),
            2.2,
          ),
        )
        .join(''),
      { colour: '#5d4636', height: 0, form: 0.5 },
    ),
    paper(polygon([X + 15, GROUND - 59], [X + 5, GROUND - 34], [X - 5, GROUND - 44]), {
      colour: '#c4503c',
      height: 2,
      form: 0.56,
    }),
    paper(polygon([X - 15, GROUND - 19], [X + 5, GROUND - 34], [X - 5, GROUND - 44]), {
      colour: '#4f6472',
      height: 2,
      form: 0.5,
    }),
    paper(ellipse(X, GROUND - 39, 3.4), { colour: '#d9b26a', height: 3, form: 'ball' }),
  ],
);

const guide = item(
  'field_guide',
  'Field guide',
  [120, 140],
  [
    paper(box(X - 36, GROUND - 106, 78, 104, 3), { colour: '#efe2cc', height: 5, form: 0.5 }),
    paper(box(X - 42, GROUND - 110, 80, 110, 5), { tint: true, height: 9 }),
    paper(box(X - 42, GROUND - 110, 12, 110, 4), { tint: true, height: 2, form: 0.3 }),
    paper(box(X - 22, GROUND - 94, 50, 62, 4), { colour: '#f6efe2', height: 1, form: 0.62 }),
    leaf(
      closed(
        `${at(3, 42)}! ${at(-13, 58)} ${at(-8, 76)} ${at(3, 88)}! ${at(14, 76)} ${at(19, 58)}`,
      ),
      {
        colour: '#5f8a55',
        height: 1,
        form: 0.56,
        creased: true,
        folds: ridge(`M${X + 3} ${GROUND - 40}V${GROUND - 84}`, 2, 0.6),
      },
    ),
    paper(box(X - 14, GROUND - 22, 34, 5, 2), { colour: '#f6e7c2', height: 0, form: 0.6 }),
  ],
  { defaultTint: '#6f8f6a', swatches: ['#6f8f6a', '#8c4a3f', '#47656b', '#c99a4e'], patterns: [] },
);

const BERRIES = ['#b83f4c', '#4f5a94', '#c9504c'] as const;
const berries = item(
  'berry_bowl',
  'Berry bowl',
  [140, 96],
  [
    ...[
      [-30, 44],
      [-12, 50],
      [8, 52],
      [28, 46],
      [-40, 38],
      [-20, 39],
      [0, 41],
      [20, 39],
      [40, 38],
    ].map(([dx = 0, up = 0], i) =>
      paper(ellipse(X + dx, GROUND - up, 11), {
        colour: BERRIES[i % 3] as string,
        height: 6,
        form: 'ball',
      }),
    ),
    leaf(closed(`${at(4, 60)}! ${at(16, 74)} ${at(34, 74)}! ${at(22, 60)}`), {
      colour: '#6aa268',
      height: 7,
    }),
    wood(
      closed(
        `${at(-54, 38)}! ${at(54, 38)}! ${at(46, 12)} ${at(24, 0)}! ${at(-24, 0)}! ${at(-46, 12)}`,
      ),
      {
        tint: true,
        height: 10,
        form: 'cylinder',
      },
    ),
  ],
  { defaultTint: '#c99a66', swatches: ['#c99a66', ...ENAMEL.slice(0, 4)], patterns: [] },
);

const { round, body } = plushAt(X, GROUND);
const owl = item(
  'owl_plush',
  'Owl plush',
  [124, 156],
  [
    ...[-1, 1].map((side) =>
      paper(ellipse(X + side * 13, GROUND - 4, 10, 5), {
        colour: '#e2a04e',
        height: 5,
        form: 'ball',
      }),
    ),
    ...body.slice(0, 1).map((belly) => ({ ...belly, height: 4 })),
    ...[-1, 1].map((side) =>
      fur(closed(`${at(side * 12, 122)}! ${at(side * 40, 140)}! ${at(side * 42, 108)}!`), {
        height: 6,
      }),
    ),
    fur(
      closed(
        `${at(-40, 104)} ${at(-24, 128)} ${at(24, 128)} ${at(40, 104)} ${at(44, 50)} ${at(30, 10)} ${at(0, 3)} ${at(-30, 10)} ${at(-44, 50)}`,
      ),
      {
        height: 10,
      },
    ),
    cloth(round(0, 38, 27, 32), {
      colour: '#f6e7d0',
      height: 2,
      form: 'ball',
      creased: true,
      folds: [52, 38, 24]
        .flatMap((up, row) =>
          [-14, 0, 14].map((dx) =>
            dent(
              open(
                `${at(dx - 6 + row * 2, up + 3)} ${at(dx + row * 2, up - 3)} ${at(dx + 6 + row * 2, up + 3)}`,
              ),
              2.4,
              0.4,
            ),
          ),
        )
        .join(''),
    }),
    ...[-1, 1].map((side) =>
      fur(
        closed(
          `${at(side * 40, 86)} ${at(side * 52, 50)} ${at(side * 40, 14)} ${at(side * 30, 44)}`,
        ),
        { height: 12 },
      ),
    ),
    ...[-1, 1].flatMap((side) => [
      cloth(round(side * 17, 96, 18), { colour: '#fbf5ea', height: 4, form: 0.66 }),
      paper(round(side * 15, 95, 7), { colour: '#33242c', height: 0, form: 0.46 }),
      paper(round(side * 15 - 2, 98, 2), { colour: '#ffffff', height: 0, form: 0.7 }),
    ]),
    paper(closed(`${at(-6, 90)} ${at(6, 90)} ${at(0, 76)}!`), { colour: '#e2a04e', height: 6 }),
  ],
  { defaultTint: '#a5826a', swatches: ['#a5826a', '#e6d3b8', '#9a93b8', '#8fa9a0'], patterns: [] },
);

const candle = item(
  'candle_tin',
  'Candle tin',
  [176, 150],
  [
    paper(box(X - 27, GROUND - 34, 54, 34, 4), { tint: true, height: 8, form: 'cylinder' }),
    paper(ellipse(X, GROUND - 34, 27, 6), { colour: '#d8d2cc', height: 4, form: 0.6 }),
    paper(ellipse(X, GROUND - 34, 23, 4.4), {
      colour: '#fbf0d8',
      height: 0,
      form: 0.66,
      shines: 0.8,
    }),
    paper(closed(`${at(0, 64)}! ${at(7, 47)} ${at(0, 36)} ${at(-7, 47)}`), {
      colour: '#ffb74a',
      height: 0,
      form: 0.9,
      shines: 1,
    }),
  ],
  {
    defaultTint: '#c4604c',
    swatches: ENAMEL,
    patterns: [],
    feet: [[X, GROUND, 38, 6]],
    effect: 'flicker',
    glows: [{ x: X, y: GROUND - 50, rx: 84, ry: 66, peak: 0.42 }],
  },
);

const binoculars = item(
  'binoculars',
  'Binoculars',
  [150, 116],
  [
    post(ribbon(`${at(-34, 62)},4 ${at(-60, 30)},4 ${at(-56, 3)},4 ${at(-20, 2)},4`), {
      colour: '#b98a58',
      height: 3,
    }),
    paper(box(X - 13, GROUND - 66, 26, 34, 5), { colour: '#5d4636', height: 6 }),
    ...[-1, 1].flatMap((side) => {
      const x = X + side * 25;
      return [
        paper(
          closed(
            `${x - 14},${GROUND - 80}! ${x + 14},${GROUND - 80}! ${x + 16},${GROUND - 52} ${x + 22},${GROUND - 28} ${x + 22},${GROUND}! ${x - 22},${GROUND}! ${x - 22},${GROUND - 28} ${x - 16},${GROUND - 52}`,
          ),
          {
            tint: true,
            height: 10,
            form: 'cylinder',
          },
        ),
        paper(box(x - 16, GROUND - 90, 32, 14, 4), {
          colour: '#4b3f40',
          height: 12,
          form: 'cylinder',
        }),
        paper(box(x - 23, GROUND - 11, 46, 11, 3), {
          colour: '#4b3f40',
          height: 12,
          form: 'cylinder',
        }),
      ];
    }),
    paper(ellipse(X, GROUND - 60, 8), { colour: '#d9b26a', height: 10, form: 'ball' }),
  ],
  { defaultTint: '#6f7f5c', swatches: ['#6f7f5c', '#8a5f40', '#5f7f8a', '#b5603c'], patterns: [] },
);

export const surfaceItems: Piece[] = [
  kettle,
  mug,
  marshmallows,
  compass,
  guide,
  berries,
  radio,
  owl,
  candle,
  binoculars,
];
