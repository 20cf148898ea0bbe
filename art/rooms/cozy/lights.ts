import { chanceOf } from '../../kit/chance';
import { box, ellipse, polygon } from '../../kit/curve';
import { type Card, paper, post } from '../card';
import type { Glow, Piece } from '../piece';

/** How the cord hangs under the beam, from hook to hook. */
const HOOKS = [664, 1072, 1480, 1896];
const SAG = 58;
const TOP = 222;

const bulbs = HOOKS.slice(1).flatMap((to, i) => {
  const from = HOOKS[i] as number;
  return [0.1, 0.3, 0.5, 0.7, 0.9].map((t) => ({
    x: from + (to - from) * t,
    y: TOP + 4 * SAG * t * (1 - t),
  }));
});

const cord = HOOKS.slice(1)
  .map((to, i) => {
    const from = HOOKS[i] as number;
    const middle = (from + to) / 2;
    const dip = TOP + 2 * SAG;
    return `M${from} ${TOP}Q${middle} ${dip} ${to} ${TOP}L${to} ${TOP + 4}Q${middle} ${dip + 4} ${from} ${TOP + 4}Z`;
  })
  .join('');

const chance = chanceOf('bulbs');
const glows: Glow[] = bulbs.map(({ x, y }) => {
  const r = chance.from(52, 70);
  return { x, y: y + 20, rx: r, ry: r, peak: 0.46 };
});

const bulb = ({ x, y }: (typeof bulbs)[number]): Card[] => [
  post(ellipse(x, y + 6, 5, 8), { colour: '#4b3a33', height: 3 }),
  paper(ellipse(x, y + 20, 9, 12), { tint: true, form: 'ball', height: 5, shines: 1 }),
];

const star = ({ x, y }: (typeof bulbs)[number]): Card[] => [
  post(box(x - 1, y, 2, 14), { colour: '#4b3a33', height: 2 }),
  paper(
    polygon(
      ...Array.from({ length: 10 }, (_, i) => {
        const [turn, r] = [(i * Math.PI) / 5, i % 2 ? 8 : 18];
        return [x + r * Math.sin(turn), y + 28 - r * Math.cos(turn)] as const;
      }),
    ),
    { tint: true, form: 'diagonal', height: 5, shines: 1 },
  ),
];

const strung = (id: string, name: string, hung: (at: (typeof bulbs)[number]) => Card[]): Piece => ({
  id,
  name,
  slot: 'lights',
  box: [580, 150, 1400, 260],
  wobble: 0.5,
  shadow: 8,
  defaultTint: '#ffe2a4',
  swatches: ['#ffe2a4', '#ffc8b0', '#cfe4ff', '#d8f0c8', '#f3cdf0'],
  patterns: [],
  cycle: true,
  glowTint: true,
  effect: 'pulse',
  glows,
  cards: [post(cord, { colour: '#4b3a33', form: 0.4, height: 4 }), ...bulbs.flatMap(hung)],
});

export const lights: Piece[] = [
  strung('string_lights', 'String lights', bulb),
  strung('star_lights', 'Star lights', star),
];
