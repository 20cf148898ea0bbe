/*
 * Describes an evening room where two people sit behind one desk, facing the viewer. Books, plant,
 * mugs and figures are built with their foot at y = 0, then `placed` sets them on the floor, the
 * desk or the shelf. The plant is used twice, at different sizes. Heights are written out as
 * numbers, so moving a piece of furniture means moving what stands on it too.
 */
import { clayFigure } from './clayFigure';
import type { SmallWorld } from './picture';
import { ball, box, merged, placed, rod, type Solid, turned } from './solids';

const BOOKS = ['#B5574A', '#4E7A8C', '#D9A441', '#6E8F5E', '#8A6A9C', '#C98A5A'];

/**
 * Centre and half height are the same number, so each book stands on y = 0 whatever its size. The
 * full heights repeat as 0.6, 0.66 and 0.72. A step of 0.19 with books 0.16 wide leaves gaps of
 * 0.03.
 */
const books: Solid[] = BOOKS.map((paint, i) =>
  box([i * 0.19, 0.3 + (i % 3) * 0.03, 0], [0.08, 0.3 + (i % 3) * 0.03, 0.2], paint),
);

const plant: Solid[] = [
  turned(
    [0, 0, 0],
    [
      [0.2, 0],
      [0.27, 0.34],
      [0.24, 0.36],
    ],
    '#C77B58',
  ),
  ...Array.from({ length: 9 }, (_, i) => {
    // A step of 2.4 radians is about 137.5 degrees, so the nine leaves spread around the pot and
    // none stands straight above another.
    const [x, z] = [Math.cos(i * 2.4), Math.sin(i * 2.4)];
    const high = 0.75 + (i % 4) * 0.12;
    return merged(
      0.05,
      rod([0, 0.3, 0], [0.22 * x, high, 0.22 * z], 0.025, '#5E8A52'),
      ball([0.36 * x, high + 0.04, 0.36 * z], [0.17, 0.07, 0.17], '#5E8A52'),
    );
  }),
];

/** One of two people who work at the same desk. */
const atWork = (skin: string, hair: string, top: string) =>
  clayFigure({
    skin,
    hair,
    top,
    legs: '#4B5068',
    hips: 0.75,
    hands: [
      [-0.22, 1.02, 0.46],
      [0.22, 1.02, 0.46],
    ],
    feet: [
      [-0.12, 0.2, 0.3],
      [0.12, 0.2, 0.3],
    ],
  });

const mug = (paint: string) => [
  turned(
    [0, 0, 0],
    [
      [0.12, 0],
      [0.13, 0.24],
      [0.11, 0.25],
    ],
    { paint, gloss: 0.4 },
  ),
];

/**
 * The desk's top is at 0.88 + 0.06 = 0.94, the height at which the things on it are placed. The
 * shelf's top is at 2.75 + 0.05 = 2.8 in the same way. The light itself hangs in front of the
 * lampshade, at z = 0.1, so it reaches the sides that face the camera.
 */
export const desk: SmallWorld = {
  things: [
    box([0, 2, -2.2], [8, 4, 0.1], '#D8B89A'),
    box([0, -0.1, 0], [8, 0.1, 8], '#8A6248'),
    box([0, 0.88, -0.2], [2.5, 0.06, 0.75], { paint: '#B98258', gloss: 0.2 }),
    ...[-2.3, 2.3].flatMap((x) =>
      [-0.8, 0.4].map((z) => rod([x, 0, z], [x, 0.85, z], 0.06, '#8F5F40')),
    ),
    ...placed([-0.95, 0, -1.15], 8, atWork('#F2C39B', '#7A4528', '#7FA8D8')),
    ...placed([1, 0, -1.15], -8, atWork('#9A6444', '#2B2024', '#D98C5F')),
    ...placed([-0.9, 0.94, -0.2], 8, [
      box([0, 0.03, 0], [0.4, 0.03, 0.27], '#C9CCD4'),
      box([0, 0.28, 0.3], [0.4, 0.27, 0.025], '#C9CCD4', { tilt: -12 }),
    ]),
    ...placed([1, 0.94, -0.25], -8, [
      box([-0.2, 0.03, 0], [0.21, 0.03, 0.28], '#F5EEDF'),
      box([0.23, 0.03, 0], [0.21, 0.03, 0.28], '#F5EEDF'),
    ]),
    ...placed([-0.2, 0.94, 0.1], 0, mug('#D9574A')),
    ...placed([1.75, 0.94, 0.1], 0, mug('#5B8FB0')),
    // The lamp between them.
    turned(
      [0.1, 0.94, -0.55],
      [
        [0.2, 0],
        [0.19, 0.05],
        [0.03, 0.07],
      ],
      '#4A4550',
    ),
    rod([0.1, 1, -0.55], [0.1, 1.85, -0.55], 0.03, '#4A4550'),
    turned(
      [0.1, 1.8, -0.55],
      [
        [0.34, 0],
        [0.33, 0.02],
        [0.2, 0.36],
      ],
      { paint: '#FFE2A0', glows: true },
    ),
    box([-1.5, 2.75, -2], [1.1, 0.05, 0.24], '#9C6A48'),
    ...placed([-2.4, 2.8, -1.95], 0, books),
    ...placed([-0.85, 2.8, -1.95], 0, plant, 0.6),
    // A window with the evening sky.
    box([1.75, 2.75, -2.12], [0.85, 0.8, 0.08], '#F0E4D2'),
    box([1.75, 2.75, -2.06], [0.75, 0.7, 0.06], {
      // `y` is the height in the scene, as the pane isn't moved by `placed`. The colours meet at
      // 2.8, just above the crossbar, which ends at 2.78.
      paint: (_, y) => (y > 2.8 ? '#4A5C92' : '#7E78A6'),
      glows: true,
    }),
    box([1.75, 2.75, -2], [0.03, 0.72, 0.04], '#F0E4D2'),
    box([1.75, 2.75, -2], [0.77, 0.03, 0.04], '#F0E4D2'),
    ...placed([-2.9, 0, -1.3], 0, plant, 1.3),
  ],
  camera: { from: [0.2, 2.3, 4.6], to: [0, 1.78, -0.6], width: 0.92 },
  lamp: { at: [0.1, 2.1, 0.1], colour: '#FFC27A', strength: 3.4, reach: 1.9 },
  air: { above: '#8C8FC0', below: '#7A5A50', strength: 0.5 },
  back: ['#3A2E38', '#3A2E38'],
};
