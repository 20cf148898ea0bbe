import { chanceOf } from '../kit/chance';
import { ellipse } from '../kit/curve';
import { type Card, paper, post } from './card';
import type { Piece } from './piece';

type Place = readonly [x: number, y: number];

/** Draws a cord that hangs from hook to hook, with lights at the same places between them. */
export function strungLights(
  fields: Pick<Piece, 'id' | 'name' | 'box'>,
  { hooks, sag, at }: { hooks: readonly Place[]; sag: number; at: readonly number[] },
  hung: (x: number, y: number) => Card[],
): Piece {
  const spans = hooks.slice(1).map((to, i) => [hooks[i] as Place, to] as const);
  const places = spans.flatMap(([[x0, y0], [x1, y1]]) =>
    at.map((t) => [x0 + (x1 - x0) * t, y0 + (y1 - y0) * t + 4 * sag * t * (1 - t)] as const),
  );
  const cord = spans
    .map(([[x0, y0], [x1, y1]]) => {
      const [middle, dip] = [(x0 + x1) / 2, (y0 + y1) / 2 + 2 * sag];
      return `M${x0} ${y0}Q${middle} ${dip} ${x1} ${y1}L${x1} ${y1 + 4}Q${middle} ${dip + 4} ${x0} ${y0 + 4}Z`;
    })
    .join('');
  const chance = chanceOf('bulbs');
  return {
    ...fields,
    slot: 'lights',
    wobble: 0.5,
    shadow: 8,
    defaultTint: '#ffe2a4',
    swatches: ['#ffe2a4', '#ffc8b0', '#cfe4ff', '#d8f0c8', '#f3cdf0'],
    patterns: [],
    cycle: true,
    glowTint: true,
    effect: 'pulse',
    glows: places.map(([x, y]) => {
      const r = chance.from(52, 70);
      return { x, y: y + 20, rx: r, ry: r, peak: 0.46 };
    }),
    cards: [
      post(cord, { colour: '#4b3a33', form: 0.4, height: 4 }),
      ...places.flatMap(([x, y]) => hung(x, y)),
    ],
  };
}

export const bulb = (x: number, y: number): Card[] => [
  post(ellipse(x, y + 6, 5, 8), { colour: '#4b3a33', height: 3 }),
  paper(ellipse(x, y + 20, 9, 12), { tint: true, form: 'ball', height: 5, shines: 1 }),
];
