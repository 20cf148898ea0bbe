/*
 * Builds the two desks of the room as lists of cards, with screens, a keyboard and a lit shelf
 * above. Small builders return the cards of one part, and `desk` wraps the finished list in the
 * placing data that both desks share. TOP and SHELF tie the parts together: tabletop, legs,
 * surface lines and blocked areas follow them, while screens, stands, glows and `feet` use fixed
 * canvas numbers and must be moved by hand. Each list runs from back to front, so rear legs come
 * before the top and front legs after it.
 */
import { box, closed, ellipse, polygon } from '../../kit/curve';
import { type Card, paper, post, wood } from '../card';
import type { Piece } from '../piece';
import { hiddenFloor } from '../placing';
import { BLACK, DARK, SCENERY, screen } from './screens';

/**
 * Canvas units, with y growing downwards. The plane is only 22 units from back to front because
 * the desk is seen almost edge-on.
 */
const TOP = { left: 1540, right: 2250, back: 946, front: 968 };
const SHELF = { left: 1724, right: 2214, y: 592 };

/**
 * `more` is spread last, so a caller's value wins: the crossbar of the battle desk lowers the
 * height from 12 to 4 this way.
 */
const metal = (path: string, more: Partial<Card> = {}) =>
  post(path, { colour: DARK, material: 'plain', height: 12, ...more });

/**
 * Starts 20 below the front of the top, whose edge strip is 22 tall, so the two overlap by 2 and
 * leave no gap. A foot at 1206 gives a length of 1206 - 988 = 218, and `foot` must stay below 988
 * on the canvas.
 */
const leg = (x: number, foot: number, width = 22) =>
  metal(box(x, TOP.front + 20, width, foot - TOP.front - 20, 2));

/** The shelf above the screens, with a strip of light below it. */
const wallShelf: Card[] = [
  wood(
    polygon(
      [SHELF.left + 8, SHELF.y - 9],
      [SHELF.right - 8, SHELF.y - 9],
      [SHELF.right, SHELF.y + 4],
      [SHELF.left, SHELF.y + 4],
    ),
    { colour: '#6a6079', form: 0.74, height: 26, material: 'plain' },
  ),
  paper(box(SHELF.left, SHELF.y + 3, SHELF.right - SHELF.left, 18, 2), {
    colour: '#514a60',
    form: 0.5,
    height: 26,
  }),
  paper(box(SHELF.left + 10, SHELF.y + 21, SHELF.right - SHELF.left - 20, 4), {
    colour: '#a6f0f2',
    form: 0.8,
    height: 0,
    shines: 1,
  }),
];

const top = (colour: readonly [plane: string, edge: string]): Card[] => [
  wood(
    polygon(
      [TOP.left + 26, TOP.back],
      [TOP.right - 26, TOP.back],
      [TOP.right, TOP.front],
      [TOP.left, TOP.front],
    ),
    { colour: colour[0], form: 0.72, height: 24 },
  ),
  wood(box(TOP.left, TOP.front, TOP.right - TOP.left, 22, 3), {
    colour: colour[1],
    form: 0.5,
    height: 26,
  }),
];

/**
 * `x` is the middle of the stand and `y` the top of its neck. The neck ends at 956, inside the
 * foot centred on 955, so `y` has to be less than 956.
 */
const stand = (x: number, y: number): Card[] => [
  metal(box(x - 9, y, 18, 956 - y), { form: 'cylinder' }),
  metal(ellipse(x, 955, 46, 7), { form: 0.5 }),
];

/** Draws a lit keyboard, seen from the front. */
const keys = (x: number, width: number): Card[] => [
  paper(polygon([x + 8, 954], [x + width - 8, 954], [x + width, 964], [x, 964]), {
    colour: BLACK,
    form: 0.5,
    height: 4,
  }),
  paper(
    Array.from({ length: Math.floor((width - 20) / 11) }, (_, i) =>
      box(x + 10 + i * 11, 957, 8, 4, 1),
    ).join(''),
    { colour: '#b9a2ff', form: 0.6, height: 0, shines: 0.9 },
  ),
];

/**
 * `fields` is spread last and can replace any default. The third glow sits at x 1969, the middle
 * of SHELF, just under the strip of light.
 */
const desk = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'shelf',
  box: [1440, 500, 980, 780],
  wobble: 0.7,
  shadow: 16,
  feet: [
    [1895, 1196, 380, 34],
    [1572, 1204, 40, 9],
    [2222, 1204, 40, 9],
  ],
  surfaceLines: [
    [SHELF.left + 12, SHELF.y, SHELF.right - 12, SHELF.y],
    // Beside the chair.
    [1800, TOP.front - 4, TOP.right - 16, TOP.front - 4],
  ],
  blocks: {
    floor: [hiddenFloor(TOP.left, TOP.right, 1212)],
    wall: [
      [
        [SHELF.left, SHELF.y - 10],
        [SHELF.right, SHELF.y - 10],
        [TOP.right, 1000],
        [TOP.left, 1000],
      ],
    ],
  },
  glows: [
    { x: 1960, y: 800, rx: 460, ry: 280, peak: 0.26, colour: '#4fc6f0' },
    { x: 2150, y: 790, rx: 240, ry: 210, peak: 0.16, colour: '#b07cf0' },
    { x: 1969, y: 620, rx: 330, ry: 90, peak: 0.2, colour: '#7fe8ee' },
  ],
  ...fields,
});

/**
 * Rear legs stop at 1090 and front legs at 1206, since feet farther back stand higher on the
 * canvas. Each stand is centred on its screen: 1752 + 332 / 2 = 1918.
 */
const battle = desk({
  id: 'battle_desk',
  name: 'Battle desk',
  cards: [
    ...wallShelf,
    ...[TOP.left + 54, TOP.right - 70].map((x) => leg(x, 1090, 15)),
    metal(box(TOP.left + 60, 1040, TOP.right - TOP.left - 120, 12), { height: 4 }),
    ...top(['#d3a27c', '#b07a5a']),
    ...stand(1918, 900),
    ...screen([1752, 704, 332, 194], SCENERY.sea),
    ...stand(2160, 900),
    ...screen([2106, 716, 108, 182], SCENERY.dusk, 7),
    ...keys(1840, 170),
    paper(ellipse(2038, 960, 11, 6), { colour: BLACK, form: 'ball', height: 4 }),
    ...[TOP.left + 18, TOP.right - 42].map((x) => leg(x, 1206, 24)),
  ],
});

/** Draws a computer with lit fans. */
const tower = (x: number, foot: number): Card[] => {
  // With its foot at 1186 the case starts at 1186 - 196 = 990, exactly the lower side of the
  // desk's edge strip.
  const [w, h] = [118, 196];
  return [
    paper(box(x, foot - h, w, h, 7), { colour: BLACK, form: 'diagonal', height: 16 }),
    paper(box(x + 10, foot - h + 12, w - 20, h - 24, 4), {
      colour: '#423c58',
      form: 0.46,
      height: 0,
    }),
    ...[0, 1, 2].flatMap((i) => {
      const y = foot - h + 42 + i * 56;
      // `i` stays within 0 to 2, which is what makes the cast hold; another fan needs another
      // colour.
      const colour = ['#ff9ccb', '#c3a2ff', '#8fe6ea'][i] as string;
      return [
        paper(ellipse(x + w / 2, y, 25) + ellipse(x + w / 2, y, 20), {
          colour,
          form: 0.62,
          height: 3,
          shines: 1,
        }),
        paper(
          [0, 1, 2, 3, 4]
            .map((blade) => {
              const turn = (blade * 2 * Math.PI) / 5;
              const at = (r: number, by: number) =>
                `${x + w / 2 + r * Math.cos(turn + by)},${y + r * Math.sin(turn + by)}`;
              // A blade runs from radius 4 to radius 18, inside the inner ring of 20, and is
              // widest at radius 12, where its sides lie 0.35 radians either way.
              return closed(`${at(4, 0)}! ${at(12, -0.35)} ${at(18, 0)}! ${at(12, 0.35)}`);
            })
            .join(''),
          { colour: '#5c5474', form: 0.6, height: 0 },
        ),
      ];
    }),
  ];
};

/**
 * The drawers replace the right front leg. They begin at 2250 - 134 = 2116, where the computer
 * ends (1998 + 118).
 */
const corner = desk({
  id: 'corner_desk',
  name: 'Corner desk',
  cards: [
    ...wallShelf,
    ...[TOP.left + 54, TOP.right - 70].map((x) => leg(x, 1090, 15)),
    ...tower(1998, 1186),
    ...top(['#e9e4ee', '#c6bfd2']),
    ...stand(1925, 890),
    // A wide screen, slightly curved.
    ...screen([1716, 716, 420, 172], SCENERY.wood),
    ...keys(1840, 170),
    paper(ellipse(2038, 960, 11, 6), { colour: '#f3eff6', form: 'ball', height: 4 }),
    // The drawers on the near side.
    paper(box(TOP.right - 134, TOP.front + 22, 118, 198, 3), {
      colour: '#d8d2e0',
      form: 'diagonal',
      height: 18,
    }),
    ...[0, 1, 2].flatMap((i) => [
      paper(box(TOP.right - 126, TOP.front + 32 + i * 62, 102, 54, 3), {
        colour: '#eeeaf2',
        form: 'down',
        height: 5,
      }),
      paper(box(TOP.right - 88, TOP.front + 44 + i * 62, 26, 6, 3), { colour: DARK, height: 4 }),
    ]),
    leg(TOP.left + 18, 1206, 24),
  ],
});

export const desks: Piece[] = [battle, corner];
