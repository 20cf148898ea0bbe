import { chanceOf } from '../../kit/chance';
import { box, closed, ellipse, open, polygon } from '../../kit/curve';
import { type Card, paper, wood } from '../card';
import { wallItem as item, ON_WALL } from '../items';
import type { Piece } from '../piece';
import { NEONS, star, tube } from './neon';
import { HEART, pixels } from './pixels';
import { BLACK, DARK } from './screens';

const { x: X, y: Y } = ON_WALL;

const light = (defaultTint: string): Partial<Piece> => ({
  defaultTint,
  swatches: NEONS,
  patterns: [],
  glowTint: true,
  wobble: 0.5,
});

const neonStar = item('neon_star', 'Neon star', [300, 290], tube(star(X, Y, 76, 34), 13), {
  ...light('#ff9ccb'),
  glows: [
    { x: X, y: Y, rx: 148, ry: 143, peak: 0.42 },
    { x: X, y: Y, rx: 100, ry: 96, peak: 0.14 },
  ],
});

const bolt = [
  [18, -92],
  [-46, 12],
  [-6, 12],
  [-20, 92],
  [46, -18],
  [6, -18],
].map(([dx = 0, dy = 0]) => [X + dx, Y + dy] as const);
const neonBolt = item('neon_bolt', 'Neon bolt', [260, 320], tube(bolt, 12), {
  ...light('#ffd48a'),
  glows: [{ x: X, y: Y, rx: 128, ry: 158, peak: 0.46 }],
});

const svg = (path: string, colour: string, opacity = 1) =>
  `<path d="${path}" fill="${colour}" opacity="${opacity}"/>`;

const stars = chanceOf('poster');
const gamePoster = item(
  'game_poster',
  'Game poster',
  [190, 250],
  [
    paper(box(X - 76, Y - 106, 152, 212, 2), { colour: BLACK, height: 9 }),
    paper(box(X - 69, Y - 99, 138, 198), {
      colour: ['#3f3a86', '#e08aa4'],
      form: 0.62,
      height: 0,
      marks: [
        ...Array.from({ length: 26 }, () =>
          svg(
            ellipse(X + stars.from(-66, 66), Y + stars.from(-96, 10), stars.from(0.8, 1.9)),
            '#ffeecb',
            0.9,
          ),
        ),
        svg(ellipse(X + 22, Y - 40, 34), '#ffd08a'),
        svg(ellipse(X + 12, Y - 48, 6) + ellipse(X + 34, Y - 30, 8), '#f0b46e'),
        svg(
          `M${X - 30} ${Y - 26}Q${X + 24} ${Y - 66} ${X + 74} ${Y - 60}Q${X + 30} ${Y - 40} ${X - 30} ${Y - 26}Z`,
          '#fff0d0',
          0.75,
        ),
        svg(
          polygon(
            [X - 80, Y + 100],
            [X - 80, Y + 40],
            [X - 40, Y + 6],
            [X, Y + 52],
            [X + 34, Y + 22],
            [X + 80, Y + 70],
            [X + 80, Y + 100],
          ),
          '#7a4f98',
        ),
        svg(
          polygon(
            [X - 80, Y + 100],
            [X - 80, Y + 76],
            [X - 20, Y + 58],
            [X + 30, Y + 84],
            [X + 80, Y + 62],
            [X + 80, Y + 100],
          ),
          '#4a3574',
        ),
        // A person on the last hill, looking up.
        svg(box(X - 27, Y + 38, 10, 16, 3) + ellipse(X - 22, Y + 33, 5.5), '#2c2450'),
        svg(
          polygon([X - 27, Y + 40], [X - 17, Y + 40], [X - 8, Y + 60], [X - 30, Y + 58]),
          '#e0564c',
        ),
      ].join(''),
    }),
  ],
);

const ISLANDS = [
  `${X - 84},${Y - 40} ${X - 40},${Y - 58} ${X - 8},${Y - 40} ${X - 16},${Y - 12} ${X - 44},${Y} ${X - 54},${Y + 24} ${X - 82},${Y + 10}`,
  `${X + 22},${Y - 50} ${X + 70},${Y - 56} ${X + 90},${Y - 24} ${X + 62},${Y - 8} ${X + 34},${Y - 20}`,
  `${X - 6},${Y + 28} ${X + 40},${Y + 14} ${X + 80},${Y + 30} ${X + 66},${Y + 54} ${X + 16},${Y + 56}`,
];
const way = [
  [-58, -26],
  [-44, -16],
  [-28, -18],
  [-12, -22],
  [4, -26],
  [20, -34],
  [36, -36],
  [50, -28],
  [56, -12],
  [54, 4],
  [48, 20],
].map(([dx = 0, dy = 0]) => ellipse(X + dx, Y + dy, 2.6));
const mapPoster = item(
  'map_poster',
  'Map poster',
  [260, 200],
  [
    paper(box(X - 106, Y - 74, 212, 148, 3), {
      colour: '#f0ddb4',
      form: 'diagonal',
      height: 6,
      marks: [
        svg(box(X - 98, Y - 66, 196, 132, 3), '#a9cfca'),
        ...ISLANDS.map((island) => svg(closed(island), '#e8cf94')),
        ...ISLANDS.map((island) => svg(closed(island), '#8fb078', 0.55)),
        svg(
          polygon([X - 74, Y - 24], [X - 66, Y - 42], [X - 58, Y - 24]) +
            polygon([X - 62, Y - 22], [X - 53, Y - 38], [X - 45, Y - 22]),
          '#8a7a8c',
        ),
        svg(way.join(''), '#c4503f'),
        svg(
          polygon(
            [X + 32, Y + 26],
            [X + 36, Y + 22],
            [X + 44, Y + 30],
            [X + 52, Y + 22],
            [X + 56, Y + 26],
            [X + 48, Y + 34],
            [X + 56, Y + 42],
            [X + 52, Y + 46],
            [X + 44, Y + 38],
            [X + 36, Y + 46],
            [X + 32, Y + 42],
            [X + 40, Y + 34],
          ),
          '#c4503f',
        ),
        svg(polygon(...star(X - 70, Y + 42, 15, 5)), '#f6efe2'),
      ].join(''),
    }),
    ...[-98, 98].map((dx) =>
      paper(ellipse(X + dx, Y - 66, 5), { colour: '#e0564c', form: 'ball', height: 5 }),
    ),
  ],
);

const skateboard = item(
  'skateboard',
  'Skateboard',
  [140, 350],
  [
    ...[-88, 88].flatMap((dy) =>
      [-1, 1].map((side) =>
        paper(box(X + side * 40 - 9, Y + dy - 14, 18, 28, 7), {
          colour: '#f6efe2',
          form: 'cylinder',
          height: 14,
        }),
      ),
    ),
    wood(box(X - 39, Y - 150, 78, 300, 38), { tint: true, form: 'cylinder', height: 8 }),
    paper(polygon([X - 39, Y - 14], [X + 39, Y - 54], [X + 39, Y - 26], [X - 39, Y + 14]), {
      colour: '#f6efe2',
      form: 'cylinder',
      height: 0,
    }),
    paper(polygon([X - 39, Y + 26], [X + 39, Y - 14], [X + 39, Y - 2], [X - 39, Y + 38]), {
      colour: '#f2c878',
      form: 'cylinder',
      height: 0,
    }),
    ...[-88, 88].flatMap((dy) => [
      paper(box(X - 28, Y + dy - 6, 56, 12, 5), { colour: '#a9a3b8', form: 'down', height: 10 }),
      paper(box(X - 13, Y + dy - 17, 26, 34, 5), { colour: DARK, form: 'diagonal', height: 12 }),
    ]),
  ],
  {
    defaultTint: '#5fa9ae',
    swatches: ['#5fa9ae', '#e0654c', '#8a70c4', '#e3b25c', '#6f86b8'],
    patterns: [],
  },
);

const heart = item(
  'pixel_heart',
  'Pixel heart',
  [280, 250],
  [
    paper(pixels(HEART, X, Y, 20), { colour: BLACK, form: 0.4, height: 8 }),
    paper(pixels(HEART, X, Y, 20, 2), { tint: true, form: 'diagonal', height: 3, shines: 0.95 }),
    paper(box(X - 50, Y - 40, 18, 18) + box(X - 30, Y - 40, 18, 18), {
      colour: '#ffffff',
      form: 0.7,
      height: 0,
      shines: 1,
      opacity: 0.55,
    }),
  ],
  {
    ...light('#ff7f8c'),
    swatches: ['#ff7f8c', ...NEONS],
    effect: 'pulse',
    glows: [{ x: X, y: Y, rx: 138, ry: 123, peak: 0.4 }],
  },
);

const sleeve = (x: number, y: number, ground: Card['colour'], marks: string): Card[] => [
  paper(ellipse(x + 12, y, 45), { colour: BLACK, form: 'diagonal', height: 3 }),
  paper(box(x - 50, y - 50, 100, 100, 2), { colour: ground, form: 'diagonal', height: 7, marks }),
];
const sleeves = item(
  'record_sleeves',
  'Record sleeves',
  [400, 180],
  [
    ...sleeve(
      X - 122,
      Y + 8,
      ['#f2a07c', '#d9607c'],
      svg(ellipse(X - 122, Y + 8, 27), '#ffe0a0') +
        [0, 1, 2, 3].map((i) => svg(box(X - 178, Y + 14 + i * 9, 112, 3 + i), '#d9607c')).join(''),
    ),
    ...sleeve(
      X,
      Y - 8,
      '#4f6fa8',
      [38, 29, 20, 11]
        .map((r, i) =>
          svg(ellipse(X, Y - 8, r), ['#8fd0d4', '#f3eef4', '#e0654c', '#f3eef4'][i] as string),
        )
        .join(''),
    ),
    ...sleeve(
      X + 122,
      Y + 8,
      '#f0e3c8',
      svg(
        open(
          `${X + 68},${Y + 20} ${X + 98},${Y - 14} ${X + 128},${Y + 26} ${X + 178},${Y - 16}`,
        ).concat(`L${X + 178} ${Y + 64}H${X + 68}Z`),
        '#5fa98c',
      ) + svg(ellipse(X + 138, Y - 18, 12), '#e0654c'),
    ),
  ],
);

export const wallItems: Piece[] = [
  neonStar,
  neonBolt,
  gamePoster,
  mapPoster,
  skateboard,
  heart,
  sleeves,
];
