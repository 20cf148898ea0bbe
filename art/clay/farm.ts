/*
 * Describes a pumpkin field on a round hill, with a farmer, a barn and trees. Models are built at
 * the origin. `on` sets the farmer, barn and trees on the curve of the hill, while the pumpkins
 * follow the sloping rows of soil with heights of their own. `fields` reuses all of it and changes
 * just the camera.
 */
import { clayFigure } from './clayFigure';
import type { SmallWorld } from './picture';
import { ball, box, merged, placed, rod, type Solid, turned } from './solids';

const HILL = 40;
/** The ground is slightly round. */
const ground = (x: number, z: number) => Math.sqrt(HILL * HILL - x * x - z * z) - HILL;

/**
 * `size` only shifts the angle of the three leaves, so that neighbours look different. How big a
 * pumpkin gets is decided where it is placed: 0.85, 0.97 or 1.09.
 */
const pumpkin = (size: number): Solid[] => [
  {
    ...ball([0, 0.2, 0], [0.3, 0.22, 0.3], '#F08A2C'),
    // Replaces the distance of the ball but keeps its centre and radius, so it must come after the
    // spread. The cosine makes eight ribs, with the surface between 0.946 and 1.054 of the egg.
    // Scaling by 0.22, the smallest half-axis, and by 0.8 keeps the steps along a ray short enough
    // not to jump through.
    distance: (x, y, z) => {
      const ribs = 0.018 * Math.cos(8 * Math.atan2(z, x));
      return 0.8 * (Math.hypot(x / 0.3, (y - 0.2) / 0.22, z / 0.3) - 1 + ribs * 3) * 0.22;
    },
  },
  rod([0, 0.38, 0], [0.05, 0.5, 0], 0.04, '#5F7A34'),
  ...[0, 1, 2].map((leaf) =>
    ball(
      [0.36 * Math.cos(leaf * 2.1 + size), 0.07, 0.36 * Math.sin(leaf * 2.1 + size)],
      [0.19, 0.06, 0.15],
      '#5E9440',
    ),
  ),
];

const tree = (crown: string): Solid[] => [
  rod([0, 0, 0], [0, 0.9, 0], [0.14, 0.1], '#7B5236'),
  merged(
    0.4,
    ball([0, 1.5, 0], 0.62, crown),
    ball([0.45, 1.25, 0.1], 0.42, crown),
    ball([-0.42, 1.3, 0.12], 0.45, crown),
  ),
];

const barn: Solid[] = [
  box([0, 0.75, 0], [1.1, 0.75, 0.8], '#C4503E'),
  ...[-1, 1]
    .map((side) => box([0.62 * side, 1.72, 0], [0.82, 0.06, 1], '#6B4A52', { round: 0.03 }))
    .map((roof, i) => {
      // `box` can turn and tilt but not lean sideways, so the point is rotated around the slab's
      // centre instead. The left slab rises to the right by 0.62 radians, about 36 degrees, and
      // the right one mirrors it, so they meet at the ridge. The bounding ball stays valid because
      // its centre doesn't move.
      const lean = i === 0 ? 0.62 : -0.62;
      const [cos, sin] = [Math.cos(lean), Math.sin(lean)];
      const [cx, cy] = [roof.centre[0], roof.centre[1]];
      return {
        ...roof,
        distance: (x: number, y: number, z: number) =>
          roof.distance(
            cx + (x - cx) * cos + (y - cy) * sin,
            cy + (y - cy) * cos - (x - cx) * sin,
            z,
          ),
      };
    }),
  merged(0.05, box([0, 1.6, 0], [0.5, 0.2, 0.78], '#C4503E')),
  box([0, 0.5, 0.8], [0.34, 0.5, 0.04], '#F3E2C4'),
  box([0, 1.45, 0.8], [0.16, 0.16, 0.04], '#5A3A34'),
];

const ROWS = [-2.7, -1.5, -0.3, 0.9, 2.1];

/**
 * No `hips` are given, so the head is centred at 0.42 + 0.46 + 0.36 = 1.24. The hat's height of
 * 1.5 depends on that default.
 */
const farmer: Solid[] = [
  ...clayFigure({
    skin: '#F2C39B',
    hair: '#7A4528',
    top: '#E8E0D0',
    legs: '#4E74B8',
    hands: [
      [-0.34, 0.62, 0.1],
      [0.3, 0.62, 0.3],
    ],
    feet: [
      [-0.12, 0.07, 0],
      [0.13, 0.07, 0.06],
    ],
  }),
  turned(
    [0, 1.5, -0.04],
    [
      [0.56, 0],
      [0.54, 0.05],
      [0.33, 0.07],
      [0.28, 0.26],
    ],
    '#E9C46A',
    0.03,
  ),
  ball([0.34, 0.52, 0.45], [0.17, 0.16, 0.17], { paint: '#8FA9B8', gloss: 0.6 }),
  rod([0.42, 0.5, 0.55], [0.6, 0.68, 0.85], [0.04, 0.05], '#8FA9B8'),
];

/**
 * Scaling starts from the foot, so a larger model still stands on the ground. The barn at (-3.2,
 * -7.5) gets a height of about -0.84.
 */
const on = (x: number, z: number, turn: number, solids: readonly Solid[], size = 1) =>
  placed([x, ground(x, z), z], turn, solids, size);

export const farm: SmallWorld = {
  things: [
    ball([0, -HILL, 0], HILL, { paint: '#9CC466', gloss: 0 }),
    ...ROWS.map((x) => rod([x, -0.12, 3.2], [x * 0.96, -0.32, -4], 0.34, '#7E5539')),
    ...ROWS.flatMap((x, row) =>
      [2.4, 1.2, 0, -1.2, -2.4, -3.5].flatMap((z, i) =>
        row === 3 && i === 1
          ? []
          : placed(
              [x, 0.16 - 0.025 * i, z],
              40 * i,
              pumpkin(i + row),
              0.85 + ((i + row) % 3) * 0.12,
            ),
      ),
    ),
    ...on(1.55, 1.5, -25, farmer, 1.15),
    ...on(-3.2, -7.5, 25, barn, 1.5),
    ...on(3.6, -7, 0, tree('#6FA04A'), 1.5),
    ...on(6, -8.5, 70, tree('#83B052'), 1.6),
    ...on(-7.2, -9, 30, tree('#6FA04A'), 1.7),
    ...on(1, -11, 10, tree('#8DB85C'), 1.4),
  ],
  camera: { from: [0.4, 3, 7.2], to: [0.2, 0.95, 0], width: 0.92 },
  lamp: { at: [-30, 34, 22], colour: '#FFE7BC', strength: 1.9 },
  air: { above: '#BFE0EA', below: '#B9A870', strength: 0.6 },
  back: ['#EEF0D4', '#8FCBDA'],
  sight: 34,
};

/** The same scene in the morning, with room for text at its left. */
export const fields: SmallWorld = {
  ...farm,
  camera: { from: [-1.6, 2.7, 8.6], to: [-2.1, 1.05, 0], width: 1.35 },
};
