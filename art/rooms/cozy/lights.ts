/*
 * Builds two sets of hanging lights on the same hooks and box, which differ in the function that
 * draws what hangs at a point.
 */
import { box, polygon } from '../../kit/curve';
import { type Card, paper, post } from '../card';
import type { Piece } from '../piece';
import { bulb, strungLights } from '../strungLights';

/** Hooks for lights that hang below the beam. */
const UNDER_BEAM = {
  hooks: [664, 1072, 1480, 1896].map((x) => [x, 222] as const),
  sag: 58,
  at: [0.1, 0.3, 0.5, 0.7, 0.9],
};

const star = (x: number, y: number): Card[] => [
  post(box(x - 1, y, 2, 14), { colour: '#4b3a33', height: 2 }),
  paper(
    polygon(
      ...Array.from({ length: 10 }, (_, i) => {
        // Ten corners, 36 degrees apart, alternate between radius 18 and 8. The first points
        // straight up to y + 10, so it overlaps the string, which ends at y + 14.
        const [turn, r] = [(i * Math.PI) / 5, i % 2 ? 8 : 18];
        return [x + r * Math.sin(turn), y + 28 - r * Math.cos(turn)] as const;
      }),
    ),
    { tint: true, form: 'diagonal', height: 5, shines: 1 },
  ),
];

const lit = (id: string, name: string, hung: typeof bulb) =>
  strungLights({ id, name, box: [580, 150, 1400, 260] }, UNDER_BEAM, hung);

export const lights: Piece[] = [
  lit('string_lights', 'String lights', bulb),
  lit('star_lights', 'Star lights', star),
];
