import type { PatternQuad } from '#shared/rooms/manifest';
import { box, closed, ellipse, polygon, ribbon } from '../../kit/curve';
import { type Card, cloth, dent, paper, post, wood } from '../card';
import type { Piece } from '../piece';
import { hiddenFloor } from '../placing';
import { bulb, strungLights } from '../strungLights';
import { FIELD } from './stage';

/** Two poles that hold something high above the companion. One is behind the tree. */
const POLES = [
  [385, 440],
  [2420, 430],
] as const;
const OVER_CAMP = {
  hooks: POLES,
  sag: 92,
  at: Array.from({ length: 15 }, (_, i) => 0.235 + i * 0.0525),
};

const hung = (id: string, name: string, light: typeof bulb): Piece => {
  const strung = strungLights({ id, name, box: [330, 370, 2170, 690] }, OVER_CAMP, light);
  const poles = POLES.flatMap(([x, y]) => [
    post(ribbon(`${x},${y - 16},11 ${x + 2},${y + 300},13 ${x},1016,15`), {
      colour: '#8a5f40',
      height: 10,
    }),
    post(ribbon(`${x - 16},${y + 2},6 ${x + 16},${y + 2},6`), { colour: '#5d4636', height: 12 }),
  ]);
  return {
    ...strung,
    feet: POLES.map(([x]) => [x, 1014, 46, 9] as const),
    blocks: { floor: POLES.map(([x]) => hiddenFloor(x - 16, x + 16, 1022, FIELD)) },
    cards: [...poles, ...(strung.cards as readonly Card[])],
  };
};

const lantern = (x: number, y: number): Card[] => [
  post(box(x - 1, y, 2, 12), { colour: '#4b3a33', height: 2 }),
  paper(ellipse(x, y + 36, 26, 24), {
    tint: true,
    form: 'ball',
    height: 8,
    shines: 0.94,
    creased: true,
    folds: [-14, -5, 5, 14].map((dy) => dent(`M${x - 26} ${y + 36 + dy}h52`, 2, 0.3)).join(''),
  }),
  paper(box(x - 9, y + 10, 18, 5, 2), { colour: '#7a4c34', height: 9 }),
];

export const lights: Piece[] = [
  hung('camp_lights', 'Camp lights', bulb),
  hung('paper_lanterns', 'Paper lanterns', lantern),
];

/** The middle of the blanket, beside the fire. */
const [X, Y] = [1384, 1322];
const corners = (inset: number): PatternQuad['quad'] => [
  [X - 386 + inset, Y - 82 + inset * 0.24],
  [X + 372 - inset, Y - 86 + inset * 0.24],
  [X + 460 - inset, Y + 80 - inset * 0.24],
  [X - 448 + inset, Y + 84 - inset * 0.24],
];

const blanket: Piece = {
  id: 'picnic_blanket',
  name: 'Picnic blanket',
  slot: 'rug',
  box: [880, 1206, 1010, 226],
  sunlit: true,
  patternSurface: 'rugs',
  defaultTint: '#c4604c',
  defaultPattern: 'gingham',
  defaultAccent: '#f6ead8',
  swatches: ['#c4604c', '#5f8480', '#d9b26a', '#6f8fae', '#8a9a6b', '#e6dccb'],
  planes: [{ quad: corners(0), size: [800, 560] }],
  feet: [[X, Y + 6, 440, 96]],
  cards: [
    cloth(
      Array.from({ length: 56 }, (_, i) => {
        const x = X - 372 + i * 13.4;
        const far = polygon([x, Y - 84], [x + 4, Y - 84], [x + 3, Y - 94], [x + 1, Y - 94]);
        const near = X - 440 + i * 16.1;
        return (
          far + polygon([near, Y + 80], [near + 5, Y + 80], [near + 4, Y + 96], [near + 1, Y + 96])
        );
      }).join(''),
      { colour: '#f6ead8', form: 0.56, height: 1 },
    ),
    cloth(
      polygon(
        ...(corners(0) as [[number, number], [number, number], [number, number], [number, number]]),
      ),
      {
        tint: true,
        form: 0.56,
        height: 4,
        folds: dent(
          `M${X - 150} ${Y - 84}L${X - 174} ${Y + 84}M${X + 140} ${Y - 86}L${X + 166} ${Y + 82}M${X - 410} ${Y - 6}H${X + 410}`,
          9,
          0.2,
        ),
      },
    ),
  ],
};
export const blankets: Piece[] = [blanket];

const TABLE = { x: 1604, top: 1128, foot: 1252 };
const table = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'shelf',
  box: [TABLE.x - 180, 1070, 360, 216],
  wobble: 1,
  shadow: 8,
  feet: [[TABLE.x, TABLE.foot - 4, 140, 18]],
  // As much of the table as the companion doesn't hide.
  surfaceLines: [[1540, TABLE.top, TABLE.x + 124, TABLE.top]],
  blocks: {
    floor: [hiddenFloor(TABLE.x - 146, TABLE.x + 146, TABLE.foot + 6, TABLE.top - 30)],
  },
  ...fields,
});

const stump = table({
  id: 'stump_table',
  name: 'Stump table',
  cards: [
    post(
      closed(
        `${TABLE.x - 122},${TABLE.top}! ${TABLE.x + 122},${TABLE.top}! ${TABLE.x + 116},${TABLE.foot - 40} ${TABLE.x + 146},${TABLE.foot - 4}! ${TABLE.x + 70},${TABLE.foot} ${TABLE.x},${TABLE.foot + 6} ${TABLE.x - 74},${TABLE.foot} ${TABLE.x - 146},${TABLE.foot - 6}! ${TABLE.x - 116},${TABLE.foot - 40}`,
      ),
      {
        colour: '#85583c',
        height: 14,
        form: 'cylinder',
        creased: true,
        folds: [-92, -58, -20, 16, 50, 88]
          .map((dx) => dent(`M${TABLE.x + dx} ${TABLE.top + 20}l${dx * 0.05} 90`, 5, 0.4))
          .join(''),
      },
    ),
    wood(ellipse(TABLE.x, TABLE.top, 124, 25), { colour: '#a87448', height: 18, form: 0.56 }),
    wood(ellipse(TABLE.x, TABLE.top - 1, 113, 21), { colour: '#e0bd8e', height: 0, form: 0.64 }),
    wood(
      [0.78, 0.7, 0.5, 0.42, 0.22, 0.14]
        .map((r) => ellipse(TABLE.x - 4, TABLE.top - 1, 113 * r, 21 * r))
        .join(''),
      {
        colour: '#cfa06c',
        height: 0,
        form: 0.62,
      },
    ),
  ],
});

const crate = table({
  id: 'crate_table',
  name: 'Crate table',
  cards: [
    wood(box(TABLE.x - 124, TABLE.top + 4, 248, TABLE.foot - TABLE.top - 4, 2), {
      colour: '#6f4a34',
      form: 0.36,
      height: 4,
    }),
    ...[0, 1, 2].map((i) =>
      wood(box(TABLE.x - 120, TABLE.top + 16 + i * 36, 240, 31, 2), {
        colour: ['#c4935e', '#b98a58', '#c99a66'][i] as string,
        height: 8,
        form: 0.54,
      }),
    ),
    ...[-126, 100].map((dx) =>
      post(box(TABLE.x + dx, TABLE.top + 6, 26, TABLE.foot - TABLE.top - 6, 2), {
        colour: '#a87448',
        height: 14,
      }),
    ),
    wood(
      polygon(
        [TABLE.x - 122, TABLE.top - 16],
        [TABLE.x + 122, TABLE.top - 16],
        [TABLE.x + 138, TABLE.top + 8],
        [TABLE.x - 138, TABLE.top + 8],
      ),
      {
        colour: '#dcb27c',
        height: 18,
        form: 0.72,
        creased: true,
        folds: dent(`M${TABLE.x - 130} ${TABLE.top - 4}H${TABLE.x + 130}`, 2, 0.5),
      },
    ),
    wood(box(TABLE.x - 138, TABLE.top + 7, 276, 15, 2), {
      colour: '#b9854f',
      height: 20,
      form: 0.5,
    }),
  ],
});

export const tables: Piece[] = [stump, crate];
