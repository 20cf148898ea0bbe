import type { Vector } from '../kit/vector';
import { ball, merged, rod, type Solid } from './solids';

interface ClayFigure {
  skin: string;
  hair: string;
  top: string;
  legs: string;
  /** Hands and feet, left and right as the viewer sees them. The figure looks towards z. */
  hands: readonly [Vector, Vector];
  feet: readonly [Vector, Vector];
  hips?: number;
  shoes?: string;
}

const SHOULDERS = 0.46;

/** A clay figure, a little taller than 1.5. `hips` is the height at which it sits or stands. */
export function clayFigure(figure: ClayFigure): Solid[] {
  const { skin, hair, top, legs, hands, feet, hips = 0.42, shoes = '#3B2E33' } = figure;
  const neck = hips + SHOULDERS;
  const head = neck + 0.36;
  const side = (i: number) => (i === 0 ? -1 : 1);
  return [
    merged(0.1, rod([0, hips, 0], [0, neck - 0.06, 0], [0.2, 0.15], top)),
    ...hands.flatMap((hand, i) => [
      rod([0.17 * side(i), neck - 0.07, 0], hand, [0.075, 0.06], top),
      ball(hand, 0.075, skin),
    ]),
    ...feet.flatMap((foot, i) => [
      rod([0.1 * side(i), hips, 0], foot, [0.11, 0.08], legs),
      ball([foot[0], foot[1], foot[2] + 0.05], [0.09, 0.07, 0.14], shoes),
    ]),
    ball([0, head, 0], [0.33, 0.32, 0.31], skin),
    merged(
      0.12,
      ball([0, head + 0.07, -0.06], [0.37, 0.33, 0.33], hair),
      ball([0.1, head + 0.22, 0.14], [0.26, 0.14, 0.18], hair),
    ),
    ...[-0.12, 0.12].map((x) => ball([x, head - 0.03, 0.29], [0.035, 0.055, 0.03], '#2A1D22')),
  ];
}
