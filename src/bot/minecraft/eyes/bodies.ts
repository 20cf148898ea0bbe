import { coatOf, type Rgb } from './colours';
import type { Box } from './shapes';

// The shapes of creatures: a few boxes around their position, facing z.

export type Limb = readonly [Box, Rgb];

type Colours = readonly [skin: Rgb, shirt: Rgb, legs: Rgb];

const BLACK: Rgb = [20, 20, 24];
const WHITE: Rgb = [238, 238, 238];

/** The colours of those who walk on two legs. */
const PEOPLE: Readonly<Record<string, Colours>> = {
  player: [
    [224, 172, 132],
    [46, 160, 168],
    [62, 66, 150],
  ],
  zombie: [
    [92, 148, 74],
    [52, 134, 138],
    [70, 62, 128],
  ],
  husk: [
    [176, 156, 108],
    [142, 116, 76],
    [110, 88, 58],
  ],
  drowned: [
    [96, 168, 150],
    [70, 120, 104],
    [58, 92, 88],
  ],
  skeleton: [
    [206, 206, 202],
    [170, 170, 166],
    [196, 196, 192],
  ],
  stray: [
    [190, 204, 206],
    [98, 122, 126],
    [150, 164, 166],
  ],
  villager: [
    [196, 146, 114],
    [112, 78, 54],
    [92, 64, 44],
  ],
  wandering_trader: [
    [196, 146, 114],
    [52, 78, 140],
    [52, 78, 140],
  ],
  witch: [
    [176, 136, 112],
    [74, 46, 96],
    [56, 36, 72],
  ],
  pillager: [
    [150, 158, 158],
    [70, 72, 76],
    [54, 48, 44],
  ],
  vindicator: [
    [150, 158, 158],
    [56, 62, 70],
    [54, 48, 44],
  ],
  enderman: [
    [24, 20, 28],
    [24, 20, 28],
    [24, 20, 28],
  ],
  piglin: [
    [226, 152, 120],
    [122, 80, 44],
    [92, 62, 38],
  ],
  zombified_piglin: [
    [214, 150, 130],
    [104, 140, 74],
    [110, 78, 50],
  ],
  iron_golem: [
    [212, 204, 196],
    [204, 196, 188],
    [190, 182, 172],
  ],
};

/** The colours of those who walk on four legs. The head may have its own. */
const ANIMALS: Readonly<Record<string, readonly [body: Rgb, head?: Rgb]>> = {
  cow: [
    [86, 62, 46],
    [74, 52, 38],
  ],
  mooshroom: [[164, 26, 28]],
  pig: [[240, 166, 162]],
  sheep: [
    [236, 234, 228],
    [226, 188, 164],
  ],
  goat: [[214, 206, 192]],
  horse: [[132, 88, 50]],
  donkey: [[128, 112, 98]],
  mule: [[96, 66, 46]],
  llama: [[222, 200, 158]],
  camel: [[222, 170, 92]],
  wolf: [[214, 210, 206]],
  fox: [[224, 128, 50]],
  cat: [[232, 196, 120]],
  ocelot: [[236, 202, 100]],
  polar_bear: [[240, 240, 236]],
  panda: [
    [236, 236, 232],
    [244, 244, 240],
  ],
  rabbit: [[158, 126, 92]],
  creeper: [[82, 178, 72]],
};

const person = (kind: string, [skin, shirt, legs]: Colours): Limb[] => {
  const isBare = kind === 'skeleton' || kind === 'stray';
  const limb = isBare ? 0.06 : 0.12;
  return [
    [[-0.25, 0.75, -0.12, 0.25, 1.4, 0.12], shirt],
    [[-0.25, 1.4, -0.25, 0.25, 1.9, 0.25], skin],
    // The face shows where they look.
    [[-0.18, 1.6, 0.25, -0.06, 1.7, 0.26], BLACK],
    [[0.06, 1.6, 0.25, 0.18, 1.7, 0.26], BLACK],
    [[-0.5 + 0.12 - limb, 0.75, -limb, -0.5 + 0.12 + limb, 1.4, limb], skin],
    [[0.5 - 0.12 - limb, 0.75, -limb, 0.5 - 0.12 + limb, 1.4, limb], skin],
    [[-0.12 - limb, 0, -limb, -0.12 + limb, 0.75, limb], legs],
    [[0.12 - limb, 0, -limb, 0.12 + limb, 0.75, limb], legs],
  ];
};

/** Returns a four-legged body of this size. */
function animal(width: number, height: number, [body, head = body]: readonly [Rgb, Rgb?]) {
  const half = width / 2;
  const belly = height * 0.4;
  const leg = (x: number, z: number): Limb => [
    [x - width * 0.1, 0, z - width * 0.1, x + width * 0.1, belly, z + width * 0.1],
    head,
  ];
  const [low, high, front] = [height * 0.6, height, half + width * 0.45];
  const eye = (x: number): Limb => [
    [
      x - width * 0.06,
      high - height * 0.18,
      front,
      x + width * 0.06,
      high - height * 0.1,
      front + 0.02,
    ],
    BLACK,
  ];
  return [
    [[-half * 0.7, belly, -half * 1.2, half * 0.7, height * 0.85, half], body],
    [[-half * 0.5, low, half, half * 0.5, high, front], head],
    eye(-half * 0.3),
    eye(half * 0.3),
    ...[
      leg(-half * 0.5, -half),
      leg(half * 0.5, -half),
      leg(-half * 0.5, half * 0.8),
      leg(half * 0.5, half * 0.8),
    ],
  ] as Limb[];
}

/** Returns a flat body with four legs on each side and red eyes. */
const spider = (scale: number, body: Rgb): Limb[] => {
  const legs = [-0.3, -0.1, 0.1, 0.3].map(
    (z): Limb => [[-0.95, 0.1, z, 0.95, 0.35, z + 0.08], body],
  );
  const parts: Limb[] = [
    [[-0.35, 0.2, -0.85, 0.35, 0.75, -0.1], body],
    [[-0.25, 0.25, -0.1, 0.25, 0.65, 0.55], body],
    [
      [-0.18, 0.45, 0.55, -0.04, 0.55, 0.57],
      [214, 30, 24],
    ],
    [
      [0.04, 0.45, 0.55, 0.18, 0.55, 0.57],
      [214, 30, 24],
    ],
    ...legs,
  ];
  return parts.map(([box, colour]) => [scaled(box, scale), colour]);
};

const SPIDERS: Readonly<Record<string, Rgb>> = { spider: [52, 44, 40], cave_spider: [22, 66, 76] };

const scaled = (box: Box, by: number) => box.map((side) => side * by) as unknown as Box;

const bird = (): Limb[] => [
  [[-0.18, 0.25, -0.25, 0.18, 0.6, 0.2], WHITE],
  [[-0.1, 0.5, 0.15, 0.1, 0.85, 0.35], WHITE],
  [
    [-0.08, 0.62, 0.35, 0.08, 0.7, 0.48],
    [236, 160, 40],
  ],
  [
    [-0.04, 0.5, 0.35, 0.04, 0.62, 0.42],
    [208, 40, 32],
  ],
  [
    [-0.12, 0, -0.04, -0.05, 0.25, 0.04],
    [236, 160, 40],
  ],
  [
    [0.05, 0, -0.04, 0.12, 0.25, 0.04],
    [236, 160, 40],
  ],
];

const lump = (width: number, height: number, colour: Rgb): Limb[] => [
  [[-width / 2, 0, -width / 2, width / 2, height, width / 2], colour],
];

/** Returns the boxes of a creature. `height` and `width` are the game's. */
export function limbsOf(kind: string, width: number, height: number): Limb[] {
  const people = PEOPLE[kind];
  if (people)
    return person(kind, people).map(([box, colour]) => [scaled(box, height / 1.9), colour]);
  const beast = ANIMALS[kind];
  if (beast) return animal(width, height, beast);
  if (kind === 'chicken') return bird();
  if (kind.endsWith('spider')) return spider(width / 1.4, SPIDERS[kind] ?? BLACK);
  return lump(width, height, coatOf(kind).side);
}
