/*
 * Describes a night scene as plain data for a renderer: solids, camera, lamp and background
 * colours. Helpers build pines and flames at the origin, and `placed` moves them to their spots.
 * `camp` holds what both exported worlds share, so a change there shows in both. `clearing` copies
 * `campfire` but takes `camp` alone, without the mushrooms.
 */
import { clayFigure } from './clayFigure';
import type { SmallWorld } from './picture';
import { ball, merged, placed, rod, type Solid, turned } from './solids';

/**
 * The three skirts start at 0.25, 0.45 and 0.65 of the height and rise by 0.36 of it, so they
 * overlap, and the last ends at 1.01, just above the trunk's end point. Their radii don't scale
 * with the height.
 */
const pine = (height: number): Solid[] => [
  rod([0, 0, 0], [0, height, 0], [0.16, 0.05], '#4B3A38'),
  ...[0.25, 0.45, 0.65].map((at, i) =>
    turned(
      [0, height * at, 0],
      [
        [0.95 - 0.24 * i, 0],
        [0.9 - 0.24 * i, 0.06],
        [0.04, height * 0.36],
      ],
      '#3F5A4C',
      0.04,
    ),
  ),
];

/**
 * `merged` takes its look from the first solid, so the ball has to glow for the whole flame to
 * glow. Glowing solids cast no shadow, so the flames don't block the lamp beside them.
 */
const flame = (size: number, paint: string) =>
  merged(
    0.25 * size,
    ball([0, 0.34 * size, 0], [0.26 * size, 0.3 * size, 0.26 * size], { paint, glows: true }),
    rod([0, 0.4 * size, 0], [0.05 * size, 0.98 * size, 0], [0.17 * size, 0.02], {
      paint,
      glows: true,
    }),
  );

const fire: Solid[] = [
  ...[0, 1, 2, 3, 4].map((i) => {
    const [x, z] = [Math.cos(i * 1.26 + 0.3), Math.sin(i * 1.26 + 0.3)];
    return rod([0.52 * x, 0.07, 0.52 * z], [0.06 * x, 0.32, 0.06 * z], 0.075, '#6A4330');
  }),
  ...Array.from({ length: 9 }, (_, i) => {
    const turn = (i * 2 * Math.PI) / 9;
    return ball(
      [0.74 * Math.cos(turn), 0.05, 0.74 * Math.sin(turn)],
      [0.17, 0.13, 0.16],
      '#8C8687',
    );
  }),
  ...placed([-0.02, 0.1, 0], 0, [flame(1.25, '#FF8A2E')]),
  ...placed([0.02, 0.1, 0.3], 0, [flame(0.8, '#FFD45E')]),
];

/**
 * The top of the log is at 0.38, so hips at 0.4 rest on it. `as const` keeps hands and feet as
 * pairs, which `clayFigure` requires.
 */
const sitting = {
  hips: 0.4,
  hands: [
    [-0.2, 0.6, 0.42],
    [0.2, 0.62, 0.42],
  ],
  feet: [
    [-0.14, 0.08, 0.52],
    [0.14, 0.08, 0.55],
  ],
} as const;

const log = [rod([-0.75, 0.19, 0], [0.75, 0.19, 0], 0.19, '#7A5240')];

/** The ground is round. */
const RADIUS = 60;
/**
 * The height is 0 at the origin and falls outwards: at (5.8, -5.2) it is √(3600 - 60.68) - 60,
 * about -0.51. Further out than RADIUS the result is NaN.
 */
const groundAt = (x: number, z: number) => Math.sqrt(RADIUS ** 2 - x * x - z * z) - RADIUS;

const camp: Solid[] = [
  ball([0, -RADIUS, 0], RADIUS, { paint: '#6B5B45', gloss: 0 }),
  ...fire,
  ...placed([-1.75, 0, 0.1], 72, [
    ...log,
    ...clayFigure({
      ...sitting,
      skin: '#F0BF98',
      hair: '#6E3B26',
      top: '#C9574A',
      legs: '#4C5670',
    }),
  ]),
  ...placed([1.75, 0, -0.1], -68, [
    ...log,
    ...clayFigure({
      ...sitting,
      skin: '#B97C56',
      hair: '#2B2024',
      top: '#D9A441',
      legs: '#5A4A44',
    }),
  ]),
  ...(
    [
      [-3.6, -3, 3.6],
      [-1.9, -4.6, 4.3],
      [0.3, -5.4, 3.7],
      [2.3, -4.4, 4.5],
      [4, -2.8, 3.7],
      [-5.4, -5, 4.6],
      [5.8, -5.2, 4.8],
    ] as const
  ).flatMap(([x, z, height]) => placed([x, groundAt(x, z) - 0.05, z], 20 * x, pine(height))),
];

const mushrooms: Solid[] = (
  [
    [-2.9, 1.7],
    [2.7, 1.9],
    [-3.2, 0.4],
  ] as const
).flatMap(([x, z]) =>
  placed([x, 0, z], 0, [
    rod([0, 0, 0], [0, 0.22, 0], 0.055, '#E9DCC8'),
    ball([0, 0.27, 0], [0.17, 0.11, 0.17], '#B5483C'),
  ]),
);

export const campfire: SmallWorld = {
  things: [...camp, ...mushrooms],
  camera: { from: [0, 2, 5.9], to: [0, 1, 0], width: 0.9 },
  lamp: { at: [0, 1.15, 0.75], colour: '#FFB066', strength: 4.6, reach: 2.3 },
  air: { above: '#5468A8', below: '#2A2440', strength: 0.34 },
  back: ['#2A3360', '#10152E'],
  sight: 17,
};

/** The same scene from further away. The left is dark and calm, for text. */
export const clearing: SmallWorld = {
  ...campfire,
  things: camp,
  camera: { from: [-1.1, 2.05, 6.9], to: [-1.35, 1.15, 0], width: 1.32 },
};
