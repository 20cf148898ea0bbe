import { box, closed, ellipse, open, polygon } from '../../kit/curve';
import { type Card, cloth, dent, post, ridge } from '../card';
import type { Piece } from '../piece';

const chair = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'chair',
  box: [1470, 840, 520, 470],
  shadow: 12,
  patternSurface: 'cushions',
  patternScale: 0.6,
  defaultTint: '#5f8480',
  swatches: ['#5f8480', '#c97e62', '#d9b26a', '#8a7aa8', '#e6dccb', '#6b7f9c'],
  feet: [[1730, 1258, 236, 34]],
  blocks: {
    floor: [
      [
        [1530, 1130],
        [1930, 1130],
        [1950, 1270],
        [1510, 1270],
      ],
    ],
  },
  ...fields,
});

const legs: Card[] = [1560, 1872].map((x) =>
  post(polygon([x, 1214], [x + 30, 1214], [x + 23, 1270], [x + 7, 1270]), {
    colour: '#7c5234',
    height: 10,
  }),
);

const BUTTONS = [
  [1650, 950],
  [1730, 940],
  [1810, 950],
  [1690, 1010],
  [1770, 1010],
] as const;

/** Creases that run from each button to the next ones. */
const tufts = [
  '1650,950 1672,982 1690,1010',
  '1730,940 1712,976 1690,1010',
  '1730,940 1750,976 1770,1010',
  '1810,950 1790,982 1770,1010',
  '1650,950 1644,910 1648,880',
  '1730,940 1730,900 1730,872',
  '1810,950 1816,910 1812,880',
  '1690,1010 1688,1050 1690,1080',
  '1770,1010 1772,1050 1770,1080',
]
  .map((line) => dent(open(line), 9, 0.3))
  .join('');

const seat = (y: number): Card[] => [
  cloth(closed(`1574,${y + 60}! 1886,${y + 60}! 1892,1222! 1568,1222!`), {
    tint: true,
    form: 'down',
    height: 8,
    folds: dent(open(`1580,${y + 66} 1730,${y + 72} 1880,${y + 66}`), 16, 0.5),
  }),
  cloth(
    closed(
      `1584,${y + 12} 1620,${y - 6} 1730,${y - 12} 1840,${y - 6} 1876,${y + 12} 1880,${y + 48} 1850,${y + 66} 1730,${y + 72} 1610,${y + 66} 1580,${y + 48}`,
    ),
    {
      tint: true,
      form: 'down',
      height: 14,
      folds: ridge(open(`1600,${y + 8} 1730,${y - 2} 1860,${y + 8}`), 14, 0.5),
    },
  ),
];

const wing = chair({
  id: 'wing_chair',
  name: 'Wing chair',
  cards: [
    ...legs,
    cloth(
      closed(
        '1568,1100! 1556,1010 1566,930 1606,884 1670,868 1730,864 1790,868 1854,884 1894,930 1904,1010 1892,1100!',
      ),
      {
        tint: true,
        height: 12,
        folds: tufts + ridge(open('1580,1000 1588,930 1630,892 1730,878 1820,888'), 16, 0.45),
      },
    ),
    ...BUTTONS.map(([x, y]) => cloth(ellipse(x, y, 7), { tint: true, form: 0.24, height: 2 })),
    ...seat(1100),
    ...(['1512', '1948'] as const).map((outer, i) => {
      const x = (by: number) => (i ? Number(outer) - by : Number(outer) + by);
      return cloth(
        closed(
          `${x(6)},1086 ${x(24)},1046 ${x(58)},1040 ${x(88)},1062 ${x(92)},1100 ${x(84)},1150 ${x(84)},1228! ${x(14)},1228! ${x(12)},1150`,
        ),
        {
          tint: true,
          height: 30,
          form: i ? 'diagonal' : 'diagonal',
          folds:
            dent(open(`${x(14)},1124 ${x(46)},1136 ${x(86)},1120`), 12, 0.34) +
            ridge(open(`${x(22)},1068 ${x(52)},1054 ${x(80)},1072`), 12, 0.5),
        },
      );
    }),
  ],
});

const plain = chair({
  id: 'plain_armchair',
  name: 'Plain armchair',
  defaultTint: '#cbbfae',
  cards: [
    ...legs,
    cloth(
      closed(
        '1590,1110! 1588,960 1600,916 1640,904 1730,900 1820,904 1860,916 1872,960 1870,1110!',
      ),
      {
        tint: true,
        height: 12,
        folds: ridge(open('1606,950 1640,920 1730,914 1820,920'), 14, 0.4),
      },
    ),
    ...seat(1106),
    ...[1522, 1868].map((x) =>
      cloth(box(x, 1062, 70, 164, 22), {
        tint: true,
        height: 28,
        folds: ridge(open(`${x + 14},1080 ${x + 36},1074 ${x + 56},1080`), 10, 0.5),
      }),
    ),
  ],
});

export const chairs: Piece[] = [wing, plain];
