import type { PatternQuad } from '#shared/rooms/manifest';
import { ellipse, polygon } from '../../kit/curve';
import { type Card, cloth } from '../card';
import type { Piece } from '../piece';

const [X, Y] = [1280, 1318];

const rug = (fields: Pick<Piece, 'id' | 'name' | 'cards'> & Partial<Piece>): Piece => ({
  slot: 'rug',
  box: [680, 1190, 1200, 250],
  sunlit: true,
  patternSurface: 'rugs',
  patternScale: 0.9,
  defaultTint: '#c4705a',
  swatches: ['#c4705a', '#5f8480', '#d9b26a', '#7d7fa8', '#e6dccb', '#8a9a6b'],
  ...fields,
});

/** The floor under it, seen from her height. */
const plane: PatternQuad = {
  quad: [
    [X - 470, Y - 104],
    [X + 470, Y - 104],
    [X + 640, Y + 112],
    [X - 640, Y + 112],
  ],
  size: [1130, 760],
};

const ring = (rx: number, more: Partial<Card>) =>
  cloth(ellipse(X, Y, rx, rx * 0.178), { form: 0.52, height: 1, ...more });

const fringe = Array.from({ length: 150 }, (_, i) => {
  const turn = (i / 150) * 2 * Math.PI;
  const [c, s] = [Math.cos(turn), Math.sin(turn)];
  const at = (r: number, by: number) =>
    [X + r * (c - by * s), Y + 0.178 * r * (s + by * c)] as const;
  return polygon(at(560, -0.008), at(560, 0.008), at(580, 0.006), at(580, -0.006));
}).join('');

const round = rug({
  id: 'round_rug',
  name: 'Round rug',
  planes: [plane],
  feet: [[X, Y + 5, 590, 106]],
  cards: [
    cloth(fringe, { colour: '#f6efe2', form: 0.6, height: 0 }),
    ring(566, { tint: true, form: 0.44, height: 4 }),
    ring(538, { colour: '#f6efe2', form: 0.58 }),
    ring(526, { tint: true, form: 0.46 }),
    ring(500, { colour: '#f6efe2', form: 0.58 }),
    ring(488, { tint: true }),
  ],
});

const LONG = 620;
/** The shape of a runner on the floor, so much smaller than its edge. */
const runnerShape = (inset: number) =>
  polygon(
    [X - LONG * 0.86 + inset, Y - 74 + inset * 0.3],
    [X + LONG * 0.86 - inset, Y - 74 + inset * 0.3],
    [X + LONG * 0.94 - inset, Y + 78 - inset * 0.3],
    [X - LONG * 0.94 + inset, Y + 78 - inset * 0.3],
  );

const runner = rug({
  id: 'woven_runner',
  name: 'Woven runner',
  planes: [plane],
  defaultTint: '#7d7fa8',
  cards: [
    cloth(runnerShape(0), { colour: '#f6efe2', form: 0.56, height: 4 }),
    cloth(runnerShape(26), { tint: true, form: 0.5, height: 1 }),
    cloth(runnerShape(64), { colour: '#f6efe2', form: 0.56, height: 1 }),
    cloth(runnerShape(78), { tint: true, form: 0.5, height: 1 }),
  ],
});

export const rugs: Piece[] = [round, runner];
