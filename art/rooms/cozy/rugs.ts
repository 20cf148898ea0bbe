/*
 * Defines the room's rugs as flat shapes around one centre, squashed vertically to lie on the
 * floor. Each is a stack of cloth cards from large to small, where a later card leaves just the
 * rim of the one before it visible. The round rug and the runner also share a plane for patterns,
 * while the sheepskin turns patterns off and scatters its curls by chance.
 */
import type { PatternQuad } from '#shared/rooms/manifest';
import { chanceOf } from '../../kit/chance';
import { ellipse, open, polygon } from '../../kit/curve';
import { type Card, cloth, dent } from '../card';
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

/** The floor below the rug, in the perspective of the room. */
const plane: PatternQuad = {
  quad: [
    [X - 470, Y - 104],
    [X + 470, Y - 104],
    [X + 640, Y + 112],
    [X - 640, Y + 112],
  ],
  size: [1130, 760],
};

/**
 * Keeps the height at 0.178 of the width, so rings stay concentric in perspective. After
 * ring(566), ring(538) leaves a band 28 wide at the sides.
 */
const ring = (rx: number, more: Partial<Card>) =>
  cloth(ellipse(X, Y, rx, rx * 0.178), { form: 0.52, height: 1, ...more });

const fringe = Array.from({ length: 150 }, (_, i) => {
  const turn = (i / 150) * 2 * Math.PI;
  const [c, s] = [Math.cos(turn), Math.sin(turn)];
  // Turns the point by the small angle `by`, using c - by * s and s + by * c in place of a new
  // sine and cosine. At radius 560, 0.008 gives about 4.5 to either side.
  const at = (r: number, by: number) =>
    [X + r * (c - by * s), Y + 0.178 * r * (s + by * c)] as const;
  // The tufts start at 560, under the edge of the 566 ring, so the fringe card must come before
  // it. About 14 of their length shows at the sides.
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
/** The shape of a runner, smaller by `inset`. */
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

/**
 * The three wool layers draw from this one source in turn, so a change to the number of curls in
 * one layer also shifts which draws the later ones get.
 */
const curls = chanceOf('sheepskin');
/** Returns a point on the outline of a sheepskin with its four legs. `out` scales it. */
const edgeAt = (turn: number, out: number) => {
  // The first cosine peaks on the four diagonals, which makes the legs. The second makes the ends
  // differ: the factor is 0.95 at turn 0 and 0.87 at half a turn.
  const legs = 1 + 0.09 * Math.cos(4 * turn + Math.PI) + 0.04 * Math.cos(3 * turn);
  return { x: X + 440 * legs * out * Math.cos(turn), y: Y + 92 * legs * out * Math.sin(turn) };
};
/** Returns places along that outline at equal distances on the floor. */
function along(out: number, apart: number) {
  // Starting with one point keeps `places.at(-1)` defined in the loop.
  const places = [edgeAt(0, out)];
  for (let turn = 0; turn < 2 * Math.PI - 0.02; turn += 0.004) {
    const [here, last] = [edgeAt(turn, out), places.at(-1) as { x: number; y: number }];
    // Vertical distance counts 1.7 times, to allow for the foreshortened floor. With `apart` at
    // 30, neighbours are about 30 apart across or 18 down, which the 17 by 12 arcs in `wool` can
    // span. The gap back to the first point may be shorter.
    if (Math.hypot(here.x - last.x, 1.7 * (here.y - last.y)) >= apart) places.push(here);
  }
  return places;
}
const curl = (x: number, y: number, size: number) =>
  open(
    `${x - size},${y + 3} ${x - size * 0.4},${y - 4} ${x + size * 0.5},${y - 3} ${x + size},${y + 4}`,
  );
/** Draws a layer of wool with curls at its edge. */
const wool = (out: number, form: number) =>
  cloth(
    `${along(out, 30)
      .map(({ x, y }, i) => `${i ? 'A17 12 0 0 1 ' : 'M'}${x} ${y}`)
      .join('')}Z`,
    {
      tint: true,
      form,
      height: 4,
      folds: [0.92, 0.74, 0.5, 0.26]
        .flatMap((share) => along(out * share, 46))
        .map(({ x, y }) => dent(curl(x + curls.from(-14, 14), y + curls.from(-6, 6), 15), 5, 0.13))
        .join(''),
      creased: true,
    },
  );

const sheepskin = rug({
  id: 'sheepskin',
  name: 'Sheepskin',
  defaultTint: '#f3eee8',
  swatches: ['#f3eee8', '#e6d3b8', '#b98a5e', '#8d8791', '#d9a9a0'],
  patterns: [],
  feet: [[X, Y + 6, 500, 108]],
  cards: [wool(1, 0.5), wool(0.84, 0.56), wool(0.6, 0.6)],
});

export const rugs: Piece[] = [round, runner, sheepskin];
