import type { PatternQuad } from '#shared/rooms/manifest';
import { box, closed, ellipse, open, polygon, ribbon } from '../../kit/curve';
import { type Card, cloth, dent, paper, post, ridge, wood } from '../card';
import type { Piece } from '../piece';
import { hiddenFloor } from '../placing';
import { FIELD } from './stage';

const X = 1920;
const FOOT = 1222;

const tent = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'bed',
  box: [1480, 560, 960, 720],
  shadow: 14,
  patternSurface: 'tents',
  patternScale: 0.3,
  defaultTint: '#e8b45c',
  swatches: ['#e8b45c', '#c97e62', '#7fa08c', '#6f8fae', '#e6dccb', '#b58bb0'],
  feet: [[X, FOOT, 400, 38]],
  blocks: {
    floor: [hiddenFloor(1560, 2390, 1250, FIELD)],
  },
  ...fields,
});

/** Draws a rope from the tent to its peg. */
const guy = (from: string, x: number, y: number): Card[] => [
  post(ribbon(`${from},3 ${x},${y},3`), { colour: '#e9dcc0', height: 2, form: 0.6 }),
  post(ribbon(`${x - 5},${y + 10},8 ${x + 4},${y - 12},8`), { colour: '#85583c', height: 4 }),
];

/** Draws the visible part of the bed inside. */
const inside = (left: number, right: number): Card[] => [
  cloth(
    closed(
      `${left},1218! ${left + 8},1180 ${left + 60},1164 ${right - 70},1160 ${right - 10},1178 ${right},1218!`,
    ),
    {
      colour: '#c4604c',
      height: 8,
      form: 'down',
      shines: 0.22,
      folds: ridge(
        open(`${left + 60},1176 ${(left + right) / 2},1170 ${right - 60},1174`),
        10,
        0.4,
      ),
    },
  ),
  cloth(
    closed(
      `${left + 26},1172 ${left + 50},1142 ${left + 104},1136 ${left + 140},1154 ${left + 140},1180 ${left + 80},1190 ${left + 34},1188`,
    ),
    { colour: '#f9f3e8', height: 10, shines: 0.25 },
  ),
];
const DARK = { colour: ['#7a5a48', '#5f4238'] as const, form: 0.46, height: 0, shines: 0.42 };

const [TOP, BASE] = [648, 1218];
/** A fabric plane on one side of the front, with stripes along it. */
const panel = (foot: number, width: number): PatternQuad => ({
  quad: [
    [X, TOP],
    [X + width, TOP],
    [foot + width, BASE],
    [foot, BASE],
  ],
  size: [Math.abs(width) * 0.9, 640],
});

const canvas = tent({
  id: 'canvas_tent',
  name: 'Canvas tent',
  surfaceTops: [
    {
      area: [
        [1756, 1166],
        [2092, 1166],
        [2102, 1190],
        [1746, 1190],
      ],
      // The bedding's edge and both sides of the door hide the lower part of items.
      lip: [
        [1590, 1216],
        [1700, 960],
        [1796, 960],
        [1752, 1070],
        [1732, 1192],
        [2112, 1192],
        [2096, 1070],
        [2042, 960],
        [2130, 960],
        [2230, 1216],
      ],
      sink: 6,
    },
  ],
  defaultPattern: 'wide_stripe',
  defaultAccent: '#f6ead0',
  planes: [
    panel(1584, 150),
    panel(2240, -150),
    {
      quad: [
        [X, TOP],
        [X + 40, TOP + 4],
        [2364, 1196],
        [2240, BASE],
      ],
      size: [150, 640],
    },
  ],
  effect: 'pulse',
  glows: [
    { x: X, y: 1080, rx: 330, ry: 250, peak: 0.3 },
    { x: X, y: 1130, rx: 150, ry: 110, peak: 0.16 },
  ],
  cards: [
    ...guy(`${X + 20},690`, 2400, 1214),
    ...guy('1640,1110', 1524, 1232),
    post(ribbon(`${X - 6},700,12 ${X - 2},606,11`), { colour: '#85583c', height: 8 }),
    // The far side of the roof.
    cloth(polygon([X, TOP], [X + 30, TOP + 4], [2364, 1196], [2240, BASE]), {
      tint: true,
      form: 0.3,
      height: 6,
      folds: dent(open(`${X + 30},690 2160,960 2320,1200`), 20, 0.2),
    }),
    paper(polygon([X, TOP + 20], [2196, BASE], [1640, BASE]), DARK),
    ...inside(1700, 2124),
    // The front, tied open on both sides.
    ...([-1, 1] as const).flatMap((side) => {
      const at = (dx: number, y: number) => `${X + side * dx},${y}`;
      return [
        cloth(
          closed(
            `${at(0, TOP)}! ${at(336 - (side > 0 ? 16 : 0), BASE)}! ${at(262, BASE + 5)} ${at(196, BASE)}! ${at(176, 1100)} ${at(122, 960)} ${at(50, 810)} ${at(0, TOP + 96)}!`,
          ),
          {
            tint: true,
            height: 22,
            form: side < 0 ? 0.6 : 0.5,
            folds:
              dent(open(`${at(60, 800)} ${at(140, 950)} ${at(212, 1210)}`), 16, 0.28) +
              ridge(open(`${at(90, 820)} ${at(190, 1000)} ${at(276, 1210)}`), 16, 0.26),
          },
        ),
        cloth(
          closed(
            `${at(108, 984)} ${at(118, 962)} ${at(190, 966)} ${at(200, 984)} ${at(190, 1002)} ${at(118, 1000)}`,
          ),
          { colour: '#b98a58', height: 26, form: 'down' },
        ),
      ];
    }),
    cloth(
      polygon(
        [X - 14, TOP + 16],
        [X, TOP - 8],
        [X + 14, TOP + 16],
        [X + 8, TOP + 40],
        [X - 8, TOP + 40],
      ),
      {
        colour: '#b98a58',
        height: 26,
      },
    ),
  ],
});

const DOME = { left: 1560, right: 2300, top: 790 };
const dome = tent({
  id: 'dome_tent',
  name: 'Dome tent',
  surfaceTops: [
    {
      area: [
        [1770, 1166],
        [1976, 1166],
        [1984, 1190],
        [1762, 1190],
      ],
      lip: [
        [1690, 1220],
        [1696, 1060],
        [1740, 960],
        [1796, 960],
        [1756, 1070],
        [1746, 1192],
        [2008, 1192],
        [2004, 1070],
        [1980, 980],
        [2060, 980],
        [2060, 1220],
      ],
      sink: 6,
    },
  ],
  defaultTint: '#7fa08c',
  planes: [
    {
      quad: [
        [1580, 790],
        [2280, 790],
        [2280, 1220],
        [1580, 1220],
      ],
      size: [820, 520],
    },
  ],
  effect: 'pulse',
  glows: [
    { x: 1850, y: 1060, rx: 330, ry: 230, peak: 0.3 },
    { x: 1850, y: 1110, rx: 150, ry: 110, peak: 0.14 },
  ],
  cards: [
    ...guy('1700,900', 1516, 1234),
    ...guy('2200,940', 2396, 1214),
    cloth(
      closed(
        `${DOME.left},1218! 1584,1090 1660,930 1790,820 1930,${DOME.top} 2080,820 2210,930 2280,1080 ${DOME.right},1214! 2100,1226 1800,1228`,
      ),
      {
        tint: true,
        form: 'ball',
        height: 12,
        folds:
          dent(open('2120,836 2190,1000 2200,1218'), 18, 0.24) +
          ridge(open('2080,830 2140,1000 2150,1218'), 14, 0.26),
      },
    ),
    // The door, rolled to one side.
    paper(closed('1690,1222! 1696,1080 1750,960 1850,900 1950,960 2004,1080 2010,1222!'), DARK),
    ...inside(1716, 1986),
    cloth(
      closed('1690,1222! 1696,1080 1750,960 1850,900! 1792,980 1752,1080 1744,1150 1752,1222!'),
      {
        tint: true,
        height: 18,
        form: 0.62,
        folds: dent(open('1722,1200 1728,1080 1786,960'), 10, 0.3),
      },
    ),
    // Its poles.
    ...(
      [
        '1562,1218,9 1600,1070,9 1690,908,9 1850,806,9 1990,790,9',
        '2298,1214,9 2262,1060,9 2170,896,9 2010,800,9 1850,806,9',
        '1690,1222,7 1696,1080,7 1750,960,7 1850,900,7 1950,960,7 2004,1080,7 2010,1222,7',
      ] as const
    ).map((line, i) =>
      post(ribbon(line), { colour: i < 2 ? '#f2e3c4' : '#d9b26a', height: 14, form: 0.6 }),
    ),
  ],
});

const hammock = tent({
  id: 'hammock',
  name: 'Hammock',
  surfaceTops: [
    {
      area: [
        [1800, 1036],
        [2070, 1036],
        [2050, 1058],
        [1820, 1058],
      ],
      // The near side hides the lower part of items.
      lip: [
        [1712, 960],
        [1744, 1014],
        [1800, 1048],
        [1870, 1064],
        [1950, 1068],
        [2030, 1060],
        [2110, 1038],
        [2150, 1006],
        [2176, 950],
        [2170, 1080],
        [2080, 1150],
        [1940, 1176],
        [1800, 1150],
        [1716, 1070],
      ],
      sink: 14,
    },
  ],
  defaultTint: '#c97e62',
  defaultPattern: 'wide_stripe',
  defaultAccent: '#f6ead0',
  patternScale: 0.4,
  feet: [
    [1600, 1222, 70, 14],
    [2290, 1214, 70, 14],
    [1940, 1232, 260, 20],
  ],
  planes: [
    {
      quad: [
        [1690, 960],
        [2200, 960],
        [2200, 1180],
        [1690, 1180],
      ],
      size: [560, 220],
    },
  ],
  cards: [
    ...[1600, 2290].map((x, i) =>
      post(
        closed(
          `${x - 17},770! ${x + 15},766! ${x + 17},1000 ${x + 24},${1224 - i * 8}! ${x - 24},${1224 - i * 8}! ${x - 19},1000`,
        ),
        {
          colour: '#94623f',
          height: 20,
        },
      ),
    ),
    // The ropes fan out to the cloth.
    ...[0, 1, 2, 3].flatMap((i) => [
      post(ribbon(`1612,858,4 ${1716 + i * 5},${950 + i * 17},3`), {
        colour: '#e9dcc0',
        height: 3,
        form: 0.6,
      }),
      post(ribbon(`2278,852,4 ${2174 - i * 5},${946 + i * 17},3`), {
        colour: '#e9dcc0',
        height: 3,
        form: 0.6,
      }),
    ]),
    // Its far edge, a pillow and a blanket in it, and its near side.
    cloth(
      closed('1712,946! 1790,1010 1940,1046 2090,1010 2178,942! 2140,1060 1940,1110 1750,1060'),
      {
        tint: true,
        form: 0.36,
        height: 6,
      },
    ),
    cloth(closed('1756,1012 1776,984 1830,984 1900,1004 1924,1030 1900,1060 1820,1056 1776,1040'), {
      colour: '#f9f3e8',
      height: 8,
      folds: dent(open('1790,1024 1840,1034 1896,1030'), 12, 0.2),
    }),
    cloth(closed('1960,1070! 1980,1030 2050,1018 2112,996 2134,1012 2090,1070!'), {
      colour: '#5f8480',
      height: 9,
    }),
    cloth(
      closed(
        '1712,946! 1752,1030 1840,1062 1950,1070 2060,1058 2138,1026 2178,942! 2176,1040 2110,1130 1950,1172 1790,1136 1718,1046',
      ),
      {
        tint: true,
        form: 'down',
        height: 16,
        folds:
          ridge(open('1740,1030 1840,1074 1950,1082 2060,1070 2146,1030'), 10, 0.4) +
          dent(open('1760,1090 1850,1136 1950,1150 2060,1130 2130,1084'), 18, 0.24),
      },
    ),
    // Fringes.
    cloth(
      Array.from({ length: 21 }, (_, i) => {
        const t = i / 20;
        const [x, y] = [1776 + 344 * t, 1128 + 168 * t * (1 - t)];
        return box(x - 2, y - 4, 4, 24, 2);
      }).join(''),
      { colour: '#f6ead0', form: 0.56, height: 12 },
    ),
    ...[1600, 2290].map((x) =>
      post(ellipse(x, 858, 24, 9), { colour: '#e9dcc0', height: 22, form: 0.6 }),
    ),
    wood(box(1576, 762, 48, 14, 6), { colour: '#b9854f', height: 22 }),
    wood(box(2266, 758, 48, 14, 6), { colour: '#b9854f', height: 22 }),
  ],
});

export const tents: Piece[] = [canvas, dome, hammock];
