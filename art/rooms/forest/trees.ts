import { chanceOf } from '../../kit/chance';
import { mix } from '../../kit/colour';
import { closed, ellipse, open } from '../../kit/curve';
import { type Card, dent, leaf, post, ridge } from '../card';
import { corners, type Piece } from '../piece';
import { hiddenFloor } from '../placing';
import { FIELD } from './stage';

/** Draws overlapping puffs of leaves in two greens. Lower ones are darker. */
export function crown(
  seed: string,
  puffs: readonly (readonly [x: number, y: number, r: number])[],
  [light, deep]: readonly [string, string],
): Card[] {
  const chance = chanceOf(seed);
  const [top, low] = [Math.min(...puffs.map(([, y]) => y)), Math.max(...puffs.map(([, y]) => y))];
  return puffs.map(([left, height, usual]) => {
    const r = usual * chance.from(0.86, 1.12);
    const [x, y] = [left + usual * chance.from(-0.2, 0.2), height + usual * chance.from(-0.2, 0.2)];
    const lumps = 9;
    const edge = Array.from({ length: lumps }, (_, i) => {
      const turn = ((i + chance.from(-0.2, 0.2)) / lumps) * 2 * Math.PI;
      const out = r * chance.from(0.9, 1.08);
      return `${x + out * Math.cos(turn)},${y + 0.84 * out * Math.sin(turn)}`;
    });
    const down = low > top ? (y - top) / (low - top) : 0;
    return leaf(closed(edge.join(' ')), {
      colour: mix(light, deep, 0.15 + 0.7 * down + chance.from(-0.12, 0.12)),
      height: 30,
      folds: dent(
        open(
          `${x - 0.6 * r},${y + 0.5 * r} ${x + 0.1 * r},${y + 0.7 * r} ${x + 0.7 * r},${y + 0.4 * r}`,
        ),
        0.34 * r,
        0.3,
      ),
    });
  });
}

const tree = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'tree',
  box: [0, 0, 900, 1290],
  shadow: 16,
  feet: [[370, 1232, 250, 34]],
  blocks: {
    floor: [hiddenFloor(210, 540, 1262, FIELD)],
  },
  ...fields,
});

const bark = (seed: string, left: number, right: number, top: number, foot: number) => {
  const chance = chanceOf(seed);
  return Array.from({ length: 16 }, () => {
    const [x, y, long] = [chance.from(left, right), chance.from(top, foot), chance.from(60, 170)];
    const line = open(`${x},${y} ${x + chance.from(-8, 8)},${y + long / 2} ${x},${y + long}`);
    return chance.one() < 0.6 ? dent(line, 6, 0.36) : ridge(line, 6, 0.3);
  }).join('');
};

const oak = tree({
  id: 'old_oak',
  name: 'Old oak',
  cards: [
    post(closed('420,690! 490,610 600,500 680,440! 720,462! 640,580 540,690 430,800!'), {
      colour: '#85583c',
      height: 22,
    }),
    post(
      closed(
        '296,330! 460,330! 452,600 462,860 478,1060 520,1180 566,1236! 470,1226 380,1240 290,1226 186,1238! 250,1170 284,1040 296,840 302,600',
      ),
      { colour: '#94623f', height: 30, creased: true, folds: bark('oak', 300, 450, 420, 1080) },
    ),
    post(ellipse(382, 880, 25, 37), { colour: '#4a2f26', form: 0.36, height: 0 }),
    ...crown(
      'oak',
      [
        [120, 470, 120],
        [300, 500, 116],
        [470, 476, 112],
        [640, 440, 108],
        [30, 360, 130],
        [210, 390, 128],
        [400, 380, 130],
        [570, 350, 122],
        [730, 340, 96],
        [90, 230, 140],
        [290, 250, 140],
        [490, 220, 140],
        [670, 210, 120],
        [20, 90, 150],
        [220, 90, 150],
        [430, 80, 150],
        [620, 70, 136],
        [110, -10, 140],
        [340, -30, 150],
        [540, -40, 130],
      ]
        .map(([x = 0, y = 0, r = 0]) => [x, y, r] as const)
        .toReversed(),
      ['#8cb05a', '#557f42'],
    ),
  ],
});

const BIRCH = '#f1ece2';
const birchTrunk = (x: number, lean: number, width: number, foot: number): Card => {
  const chance = chanceOf(`birch ${x}`);
  const marks = Array.from({ length: 26 }, (_, i) => {
    const y = 150 + i * 42 + chance.from(-12, 12);
    const at = x + lean * (1 - y / foot);
    const long = chance.from(0.2, 0.62) * width;
    const side = chance.one() < 0.5 ? -width / 2 : width / 2 - long;
    return `<path d="${ellipse(at + side + long / 2, y, long / 2, chance.from(2.5, 5.5))}" fill="#4d4347"/>`;
  }).join('');
  return post(
    closed(
      `${x + lean - width * 0.36},100! ${x + lean + width * 0.36},100! ${x + lean * 0.45 + width / 2},${foot * 0.55} ${x + width * 0.56},${foot - 60} ${x + width},${foot}! ${x},${foot - 8} ${x - width},${foot}! ${x - width * 0.56},${foot - 60} ${x + lean * 0.45 - width / 2},${foot * 0.55}`,
    ),
    { colour: BIRCH, form: 'cylinder', height: 26, marks },
  );
};

const birches = tree({
  id: 'birches',
  name: 'Birches',
  feet: [
    [300, 1196, 100, 17],
    [438, 1232, 130, 20],
  ],
  cards: [
    birchTrunk(300, -70, 46, 1196),
    birchTrunk(440, 60, 58, 1234),
    ...crown(
      'birches',
      [
        [60, 470, 84],
        [180, 500, 78],
        [420, 480, 76],
        [560, 520, 84],
        [690, 450, 80],
        [300, 420, 88],
        [90, 340, 100],
        [240, 310, 96],
        [480, 370, 96],
        [620, 340, 100],
        [750, 320, 76],
        [30, 200, 110],
        [180, 180, 110],
        [360, 230, 108],
        [540, 210, 112],
        [690, 190, 96],
        [100, 50, 120],
        [290, 70, 120],
        [470, 60, 120],
        [640, 60, 104],
      ]
        .map(([x = 0, y = 0, r = 0]) => [x, y, r] as const)
        .toReversed(),
      ['#c2cf6a', '#86a54e'],
    ),
  ],
});

/** Draws one of the pine's wide branches. */
const bough = (y: number, reach: number, deep: number, i: number): Card => {
  const x = 360;
  const teeth = 13;
  const hem = Array.from({ length: teeth }, (_, tooth) => {
    const t = tooth / (teeth - 1);
    const across = x + reach * (1 - 2 * t);
    const out = Math.abs(1 - 2 * t);
    const hang = y + deep * (out === 1 ? 0.88 : 0.72 + 0.28 * out) + (tooth % 2 ? -30 : 8);
    return `${across},${hang}!`;
  });
  return leaf(
    closed(
      `${x - reach * 0.1},${y}! ${x + reach * 0.1},${y}! ${x + reach * 0.44},${y + deep * 0.5} ${hem.join(' ')} ${x - reach * 0.44},${y + deep * 0.5}`,
    ),
    {
      colour: mix('#5d9068', '#3a6a54', i / 6),
      height: 32,
      folds: [-0.5, -0.16, 0.2, 0.54]
        .map((side) =>
          ridge(
            open(`${x + reach * side * 0.2},${y + 30} ${x + reach * side},${y + deep * 0.8}`),
            12,
            0.22,
          ),
        )
        .join(''),
    },
  );
};
const pine = tree({
  id: 'big_pine',
  name: 'Big pine',
  blocks: {
    floor: [hiddenFloor(210, 540, 1262, FIELD), corners([0, FIELD, 840, 120])],
  },
  cards: [
    post(
      closed('318,600! 404,600! 412,960 428,1150 470,1236! 362,1226 256,1238! 296,1150 312,960'),
      {
        colour: '#85583c',
        height: 20,
        creased: true,
        folds: bark('pine', 316, 408, 800, 1120),
      },
    ),
    ...[
      [640, 470, 330],
      [460, 420, 310],
      [290, 366, 300],
      [130, 306, 280],
      [-20, 244, 260],
      [-150, 180, 240],
    ].map(([y = 0, reach = 0, deep = 0], i) => bough(y, reach, deep, 5 - i)),
  ],
});

export const trees: Piece[] = [oak, birches, pine];
