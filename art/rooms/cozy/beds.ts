import { box, closed, open, polygon } from '../../kit/curve';
import { cloth, dent, paper, post, ridge, wood } from '../card';
import type { Piece } from '../piece';

const bed = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'bed',
  box: [40, 720, 900, 590],
  shadow: 14,
  patternSurface: 'bedding',
  defaultTint: '#c97e62',
  swatches: ['#c97e62', '#5f8480', '#8fa9c4', '#d9b26a', '#b58bb0', '#f3eee8'],
  blocks: {
    floor: [
      [
        [60, 1036],
        [880, 1036],
        [915, 1270],
        [60, 1270],
      ],
    ],
    wall: [
      [
        [80, 760],
        [226, 760],
        [226, 900],
        [900, 900],
        [900, 985],
        [80, 985],
      ],
    ],
  },
  feet: [[480, 1240, 440, 46]],
  ...fields,
});

const quilt = bed({
  id: 'quilt_bed',
  name: 'Quilt bed',
  defaultPattern: 'gingham',
  defaultAccent: '#f3dcc4',
  planes: [
    {
      quad: [
        [372, 908],
        [838, 912],
        [846, 968],
        [352, 964],
      ],
      size: [480, 190],
    },
    {
      quad: [
        [352, 964],
        [846, 968],
        [842, 1176],
        [362, 1176],
      ],
      size: [480, 208],
      uv: [0, 190],
    },
    {
      quad: [
        [232, 862],
        [372, 862],
        [372, 990],
        [232, 990],
      ],
    },
  ],
  cards: [
    // The headboard, its far post first.
    post(box(196, 806, 30, 400, 6), { colour: '#7c5234', height: 20 }),
    wood(polygon([108, 792], [212, 822], [212, 1120], [108, 1150]), {
      colour: '#94623c',
      height: 14,
    }),
    // The near side, and the mattress on it.
    wood(box(130, 1112, 730, 66, 4), { colour: '#a87448', height: 16 }),
    cloth(closed('134,994! 160,978 840,976! 856,996 858,1118! 134,1122!'), {
      colour: '#f6efe2',
      height: 10,
      form: 'down',
    }),
    // The pillows.
    cloth(closed('140,930 176,900 250,898 330,916 356,950 330,986 240,996 158,988 134,962'), {
      colour: '#f9f3e8',
      height: 12,
      folds: dent(open('170,972 240,980 322,968')) + ridge(open('176,916 250,912 318,928'), 12),
    }),
    cloth(closed('236,900 262,868 318,864 362,880 374,926 360,968 300,984 250,974 234,940'), {
      tint: true,
      height: 14,
      folds: dent(open('256,958 300,968 350,952')),
    }),
    // The quilt's top, and its fall over the near side.
    cloth(closed('380,906! 480,900 700,902 836,910! 850,970! 350,966!'), {
      tint: true,
      height: 12,
      form: 0.74,
      folds: dent(open('420,930 520,922 620,934'), 12, 0.22),
    }),
    cloth(
      closed(
        '354,962! 600,958 850,966! 852,1060 846,1172! 800,1180 740,1168 670,1182 600,1170 520,1184 450,1170 366,1180! 358,1080',
      ),
      {
        tint: true,
        height: 16,
        form: 'down',
        folds:
          [420, 540, 652, 768]
            .map((x) => dent(open(`${x},1010 ${x + 6},1090 ${x - 4},1184`), 18, 0.34))
            .join('') +
          [480, 596, 712, 820]
            .map((x) => ridge(open(`${x},1000 ${x - 4},1090 ${x + 4},1184`), 16, 0.3))
            .join('') +
          ridge(open('356,966 600,963 850,970'), 10, 0.5),
      },
    ),
    // A turned-down edge of the sheet.
    cloth(closed('346,960 366,904! 396,902! 384,964 384,1060 392,1172! 362,1176! 350,1070'), {
      colour: '#f9f3e8',
      height: 18,
      form: 'down',
      creased: true,
      folds: dent(open('388,920 376,980 378,1170'), 7, 0.3),
    }),
    // The footboard, and the near posts.
    wood(polygon([828, 896], [878, 922], [878, 1200], [828, 1168]), {
      colour: '#94623c',
      height: 30,
    }),
    post(box(856, 900, 40, 372, 10), { colour: '#a87448', height: 34 }),
    post(box(848, 890, 56, 22, 9), { colour: '#b9854f', height: 36, form: 'down' }),
    post(box(84, 768, 44, 502, 10), { colour: '#a87448', height: 34 }),
    post(box(76, 756, 60, 24, 10), { colour: '#b9854f', height: 36, form: 'down' }),
    paper(box(96, 1262, 22, 10, 3), { colour: '#5d3a28', height: 2 }),
  ],
});

export const beds: Piece[] = [quilt];
