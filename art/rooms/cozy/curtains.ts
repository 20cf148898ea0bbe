import { box, closed, ellipse, open } from '../../kit/curve';
import { type Card, cloth, dent, post, ridge, wood } from '../card';
import { corners, type Piece } from '../piece';

const ROD = 262;
const MIDDLE = 870;

/** Mirrors the shapes of the left curtain for the right one. */
const mirrored = (text: string) =>
  text.replace(/(-?[\d.]+),/g, (_, x) => `${2 * MIDDLE - Number(x)},`);

function sides(draw: (place: (text: string) => string, side: 1 | -1) => Card[]): Card[] {
  return [...draw((text) => text, 1), ...draw(mirrored, -1)];
}

const rod: Card[] = [
  wood(box(452, ROD - 8, 836, 15, 7), { colour: '#8a5a38', form: 'down', height: 18 }),
  ...[448, 1292].map((x) =>
    wood(ellipse(x, ROD, 15), { colour: '#9a6840', form: 'ball', height: 20 }),
  ),
];

/** Returns the positions of the curtain rings. */
const rings = (from: number, to: number, count: number) =>
  Array.from({ length: count }, (_, i) => {
    const x = from + ((to - from) * i) / (count - 1);
    return post(box(x - 4, ROD - 13, 8, 27, 4), { colour: '#6f4630', form: 'down', height: 4 });
  });

const curtains = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'curtains',
  box: [400, 220, 940, 720],
  shadow: 13,
  wobble: 1,
  patternSurface: 'curtains',
  patternScale: 0.8,
  defaultTint: '#eed7a8',
  swatches: ['#eed7a8', '#f3eee8', '#a9c0b0', '#d99a86', '#8fa9c4', '#c9b3d6'],
  blocks: {
    wall: [
      corners([484, 250, 200, 520]),
      corners([452, 770, 168, 145]),
      corners([1100, 250, 200, 665]),
    ],
  },
  ...fields,
});

const linen = curtains({
  id: 'linen_curtains',
  name: 'Linen curtains',
  cards: [
    ...rod,
    ...sides((place) => {
      const folds = [0, 1, 2, 3, 4, 5, 6].map((i) => {
        const t = i / 6;
        const [head, tie, hem] = [482 + 196 * t, 484 + 56 * t, 462 + 148 * t];
        const line = open(
          place(
            `${head},268 ${head - 6 * t},380 ${tie + 40 * t},560 ${tie},664 ${hem},790 ${hem},920`,
          ),
        );
        return i % 2 ? ridge(line, 13, 0.42) : dent(line, 15, 0.5);
      });
      return [
        cloth(
          closed(
            place(
              '470,268! 690,268! 686,400 640,560 548,664 586,740 618,840 622,912! 580,904 540,914 500,902 450,912! 456,800 474,664 472,460',
            ),
          ),
          { tint: true, form: 0.56, folds: folds.join(''), height: 16 },
        ),
        cloth(closed(place('468,646! 556,648! 554,680! 468,684!')), {
          tint: true,
          form: 'down',
          height: 20,
        }),
      ];
    }),
    ...rings(486, 676, 6),
    ...rings(1064, 1254, 6),
  ],
});

const short = curtains({
  id: 'short_curtains',
  name: 'Short curtains',
  defaultTint: '#a9c0b0',
  cards: [
    ...rod,
    ...sides((place) => {
      const folds = [0, 1, 2, 3, 4, 5, 6].map((i) => {
        const line = open(place(`${486 + 30 * i},268 ${482 + 30 * i},420 ${480 + 31 * i},640`));
        return i % 2 ? ridge(line, 13, 0.42) : dent(line, 15, 0.5);
      });
      return [
        cloth(
          closed(
            place(
              '470,268! 676,268! 672,440 682,622! 640,614 600,626 556,614 512,626 464,616! 470,440',
            ),
          ),
          { tint: true, form: 0.56, folds: folds.join(''), height: 16 },
        ),
      ];
    }),
    ...rings(486, 662, 6),
    ...rings(1078, 1254, 6),
  ],
});

/** Flower-shaped holes in the lace. */
const flowers = (from: number, to: number, y: number, step: number, size: number) =>
  Array.from({ length: Math.floor((to - from) / step) + 1 }, (_, i) => {
    const x = from + i * step;
    return [0, 1, 2, 3, 4, 5]
      .map((petal) => {
        const turn = (petal / 6) * 2 * Math.PI;
        return ellipse(x + size * Math.cos(turn), y + size * Math.sin(turn), size * 0.42);
      })
      .join('');
  }).join('');

const lace = curtains({
  id: 'lace',
  name: 'Lace',
  defaultTint: '#f9f3e8',
  swatches: ['#f9f3e8', '#f2dcc4', '#e9c7c2', '#cfdccb', '#c9d6e6'],
  patterns: [],
  cards: [
    ...rod,
    ...sides((place, side) => {
      const x = (at: number) => (side === 1 ? at : 2 * MIDDLE - at);
      const [from, to] = side === 1 ? [472, 682] : [x(682), x(472)];
      const folds = [0, 1, 2, 3, 4, 5, 6, 7, 8].map((i) => {
        const line = open(place(`${482 + 24 * i},268 ${478 + 24.5 * i},560 ${476 + 25 * i},880`));
        return i % 2 ? ridge(line, 9, 0.5) : dent(line, 9, 0.36);
      });
      const scallops = Array.from({ length: 6 }, (_, i) =>
        ellipse(from + 17.5 + i * 35, 872, 17.6, 22),
      ).join('');
      const sprigs = [330, 420, 510, 600, 690, 780]
        .map((y, i) => flowers(from + (i % 2 ? 52 : 26), to - 12, y, 52, 7))
        .join('');
      return [
        cloth(closed(place('472,268! 682,268! 680,560 684,872! 470,872! 474,560')), {
          tint: true,
          form: 0.62,
          folds: folds.join(''),
          creased: true,
          height: 6,
          opacity: 0.66,
        }),
        cloth(sprigs, { tint: true, form: 0.8, height: 1, opacity: 0.8 }),
        cloth(scallops, { tint: true, form: 0.66, height: 6, opacity: 0.86 }),
        cloth(box(from - 1, 838, to - from + 3, 34) + flowers(from + 17.5, to - 12, 855, 35, 8), {
          tint: true,
          form: 0.7,
          height: 6,
          opacity: 0.9,
        }),
      ];
    }),
    ...rings(486, 668, 6),
    ...rings(1072, 1254, 6),
  ],
});

export const allCurtains: Piece[] = [linen, short, lace];
