/*
 * Shows a clay figure in the middle of a jump, with coloured platforms leading into the distance.
 * PLATES becomes rounded boxes, and the figure is placed above the gap between the first two. The
 * lamp has no `reach`, so its light doesn't weaken with distance, while `sight` lets the far
 * platforms and clouds fade into the sky.
 */
import type { Vector } from '../kit/vector';
import { clayFigure } from './clayFigure';
import type { SmallWorld } from './picture';
import { ball, box, merged, placed, rod } from './solids';

/**
 * A plate's top is at its centre's height plus 0.2. The flagpole starts at 1.9 for that reason, on
 * the plate centred at 1.7.
 */
const PLATES: readonly [at: Vector, half: Vector, colour: string, turn: number][] = [
  [[-1.75, -0.95, 0.9], [0.95, 0.2, 0.75], '#F26B5B', 12],
  [[1.35, -0.75, -0.2], [1, 0.2, 0.75], '#5FB4DC', -10],
  [[3.7, 0.3, -2.6], [0.95, 0.2, 0.7], '#7CCB7E', 8],
  [[1.5, 1.5, -5], [1.1, 0.2, 0.7], '#F6C94C', 0],
  [[-2.3, 1.7, -6], [1.1, 0.2, 0.7], '#A98BDD', 14],
  [[-5, 0.2, -4.4], [0.9, 0.2, 0.7], '#F6954C', -8],
  [[-5.4, 3.8, -9], [1.1, 0.2, 0.7], '#5FB4DC', 0],
];

/**
 * Where two of the balls are equally near, the blend swells the surface by up to 0.9 / 4 = 0.225,
 * which hides the joints.
 */
const cloud = (x: number, y: number, z: number) =>
  merged(
    0.9,
    ball([x, y, z], [2, 0.7, 0.9], '#FFFFFF'),
    ball([x - 0.7, y + 0.5, z], 0.8, '#FFFFFF'),
    ball([x + 0.6, y + 0.7, z], 1, '#FFFFFF'),
  );

/** A player in mid-air, between two platforms. */
export const obstacles: SmallWorld = {
  things: [
    ...PLATES.map(([at, half, colour, turn]) =>
      box(at, half, { paint: colour, gloss: 0.25 }, { round: 0.1, turn }),
    ),
    ...placed([-0.45, -0.2, 0.5], 62, [
      ...clayFigure({
        skin: '#F2C39B',
        hair: '#3A2A2C',
        top: '#FFFFFF',
        legs: '#3E62B4',
        hips: 0.5,
        hands: [
          [-0.5, 1.15, 0.12],
          [0.45, 1.1, 0.3],
        ],
        feet: [
          [-0.14, 0.18, -0.42],
          [0.14, 0.32, 0.46],
        ],
      }),
    ]),
    rod([-2.3, 1.9, -6], [-2.3, 3.6, -6], 0.05, '#F4F0EA'),
    box([-1.85, 3.3, -6], [0.45, 0.26, 0.03], '#F26B5B'),
    cloud(4, -2.8, -13),
    cloud(-7, -1.2, -16),
    cloud(3.5, 5, -20),
  ],
  camera: { from: [0.4, 1.5, 6], to: [0, 0.25, 0], width: 0.95 },
  lamp: { at: [20, 40, 26], colour: '#FFF3DC', strength: 1.9 },
  air: { above: '#BFE2FF', below: '#9FB8D8', strength: 0.7 },
  back: ['#C4E4F4', '#4F9DDC'],
  sight: 40,
};
