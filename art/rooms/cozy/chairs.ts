import { box, closed, ellipse, open, polygon, ribbon } from '../../kit/curve';
import { type Card, cloth, dent, post, ridge, wood } from '../card';
import { corners, type Piece } from '../piece';
import { FRONT_FLOOR, hiddenFloor, softTop } from '../placing';

const chair = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'chair',
  box: [1470, 840, 520, 470],
  shadow: 12,
  patternSurface: 'cushions',
  patternScale: 0.6,
  defaultTint: '#5f8480',
  swatches: ['#5f8480', '#c97e62', '#d9b26a', '#8a7aa8', '#e6dccb', '#6b7f9c'],
  feet: [[1730, 1258, 236, 34]],
  surfaceAreas: FRONT_FLOOR,
  surfaceTops: [
    softTop({
      back: [1606, 1856, 1100],
      front: [1602, 1860, 1122],
      below: 1176,
      ends: [1516, 1944, 1060],
    }),
  ],
  blocks: {
    floor: [hiddenFloor(1510, 1950, 1276)],
    wall: [corners([1550, 870, 360, 130])],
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

/** Creases from each button to the next ones. */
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

/** The offset of the far side, as seen by the viewer. */
const AWAY = [112, -34] as const;
const RAIL = '#b07a4c';

/** One side of the rocking chair, looking left. */
function rockerSide(away: 0 | 1): Card[] {
  const [dx, dy] = [AWAY[0] * away, AWAY[1] * away];
  const at = (text: string) =>
    ribbon(
      text
        .split(' ')
        .map((point) => {
          const [x = 0, y = 0, width = 0] = point.split(',').map(Number);
          return `${x + dx},${y + dy},${width}`;
        })
        .join(' '),
    );
  const colour = away ? '#8a5a38' : RAIL;
  const height = away ? 6 : 26;
  return [
    wood(at('1546,1222,12 1600,1256,17 1690,1270,18 1790,1262,17 1886,1226,12'), {
      colour,
      height,
      form: 0.5,
    }),
    post(at('1606,1256,15 1612,1160,17 1604,1044,15'), { colour, height, form: 0.52 }),
    post(at('1772,1262,16 1774,1140,19 1800,1010,18 1836,868,15'), { colour, height, form: 0.52 }),
    wood(at('1582,1044,17 1640,1032,20 1730,1034,18 1796,1040,15'), {
      colour: away ? '#94623c' : '#c08a58',
      height: height + 4,
      form: 0.66,
    }),
  ];
}

const spindles = [0.14, 0.32, 0.5, 0.68, 0.86].map((t) => {
  const [x, y] = [AWAY[0] * t, AWAY[1] * t];
  return post(
    ribbon(`${1780 + x},${1128 + y},9 ${1802 + x},${1010 + y},10 ${1832 + x},${890 + y},8`),
    {
      colour: '#a06c42',
      height: 8,
      form: 0.5,
    },
  );
});

const rocking = chair({
  id: 'rocking_chair',
  name: 'Rocking chair',
  box: [1500, 768, 540, 542],
  // The seat. Items on it hide the near armrest, which would otherwise hide their faces.
  surfaceTops: [
    softTop({ back: [1650, 1760, 1098], front: [1640, 1750, 1126], below: 1160, sink: 8 }),
  ],
  defaultTint: '#d9b26a',
  feet: [
    [1716, 1266, 168, 17],
    [1830, 1234, 150, 13],
  ],
  cards: [
    ...rockerSide(1),
    ...spindles,
    // The head rail, from the near post to the far one.
    wood(
      closed('1820,846! 1834,822 1890,802 1942,794 1964,802! 1962,836 1950,846 1888,856 1838,880!'),
      {
        colour: '#b9854f',
        height: 14,
        form: 0.62,
      },
    ),
    // A cushion that leans on the back.
    cloth(
      closed(
        '1764,1106 1770,1020 1800,946 1832,922 1880,908 1908,924 1906,990 1888,1060 1866,1092 1816,1112',
      ),
      {
        tint: true,
        height: 14,
        form: 'diagonal',
        folds:
          ridge(open('1780,1040 1806,962 1846,930 1888,922'), 14, 0.4) +
          dent(open('1800,1060 1836,1010 1862,960'), 16, 0.25),
      },
    ),
    wood(polygon([1590, 1136], [1780, 1142], [1890, 1108], [1704, 1100]), {
      colour: '#c08a58',
      height: 10,
      form: 0.7,
    }),
    cloth(
      closed(
        '1588,1120 1640,1096 1710,1080 1800,1084 1876,1092 1872,1110 1790,1134 1690,1140 1600,1138',
      ),
      {
        tint: true,
        height: 14,
        form: 'down',
        folds: ridge(open('1610,1112 1710,1092 1850,1096'), 12, 0.5),
      },
    ),
    wood(polygon([1584, 1134], [1782, 1140], [1782, 1160], [1584, 1154]), {
      colour: RAIL,
      height: 18,
      form: 0.46,
    }),
    ...rockerSide(0),
  ],
});

export const chairs: Piece[] = [wing, rocking, plain];
