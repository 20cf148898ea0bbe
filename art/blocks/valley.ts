/*
 * Builds the valley in three steps that must keep their order. First `groundAt` gives each column
 * its height, and the column is filled with ground, a top and water up to the lake. Then the house
 * replaces part of the meadow, and last come the trees, which look at the finished world to find
 * free places.
 */
import { chanceOf } from '../kit/chance';
import { noise } from '../rooms/noise';
import { type Block, lightOf, type Spot, World } from './world';

const block = (colour: string, more: Omit<Block, 'colour'> = {}): Block => ({
  colour: lightOf(colour),
  grain: 0.2,
  ...more,
});

/**
 * `World` tells kinds apart by identity and stores their number in a byte. Each kind is therefore
 * made once and shared; new objects for every block would soon use up the 255 numbers.
 */
const EARTH = block('#7c5638');
const GRASS = block('#6f9a45', { sides: EARTH.colour });
const STONE = block('#8d8589');
const PEAK = block('#c9a79c');
const SAND = block('#c4aa7a');
const WATER = block('#3c5a80', { isWater: true });
const TRUNK = block('#5d4330');
const LEAVES = [block('#4f7a35'), block('#c9772c'), block('#d99a35'), block('#5d8a3d')];
const BEAM = block('#6b4a30');
const WALL = block('#c79a62', { grain: 0.12 });
const ROOF = block('#8a3f30');
const FOOT = block('#9b9088');
const PANE = block('#ffc469', { glow: 2.6, grain: 0.05 });

/** The heights of the lake and of the meadow, where the house is. */
const LAKE = 9;
const MEADOW = 12;

/** The near left corner of the house. */
const HOUSE: Spot = [58, MEADOW + 1, 31];

/** Returns the height of the ground. */
function groundAt(x: number, z: number): number {
  // The meadow reaches into the lake towards the viewer.
  const wave = 2.6 * noise(x / 6, z / 6) + 1.2 * noise(x / 2.5, 40 + z / 2.5);
  // An oval around x 72 and z 29, half as wide again along x, with a shore made uneven by the
  // wave.
  const fromMiddle = Math.hypot((x - 72) / 1.5, z - 29) + wave;
  // Flat up to 13 from the middle, then one block lower for every 1.3, down to 6. At 16 it is 3 /
  // 1.3, rounded up to 3 steps, which gives 9, the level of the lake.
  const meadow = MEADOW - Math.max(0, Math.min(6, Math.ceil((fromMiddle - 13) / 1.3)));
  // Behind the lake the land rises in terraces to the mountains.
  const far = z - 50 - 5 * noise(x / 15, 7) - 0.35 * Math.max(0, 22 - Math.abs(x - 34));
  if (far < 0) return meadow;
  const rise = far * (0.2 + 0.08 * noise(x / 11, z / 30)) + 1.5 * noise(x / 6, z / 6);
  // Mountains are added only from 20 behind the foot of the slope, so the terraces in front stay
  // gentle.
  const peak = Math.max(0, far - 20) * (0.16 + 0.5 * Math.max(0, noise(x / 15 + 3, z / 50) + 0.2));
  return Math.max(meadow, Math.round(LAKE + 1 + rise + peak));
}

function plant(world: World, [x, y, z]: Spot, height: number, leaves: Block): void {
  const top = y + height;
  for (const [up, reach] of [
    [-2, 2],
    [-1, 2],
    [0, 1],
    [1, 1],
  ] as const) {
    for (let dz = -reach; dz <= reach; dz++) {
      for (let dx = -reach; dx <= reach; dx++) {
        const isCorner = Math.abs(dx) === reach && Math.abs(dz) === reach;
        if (!isCorner || (up === -1 && noise(x + dx, z + dz) > 0)) {
          world.set(x + dx, top + up, z + dz, leaves);
        }
      }
    }
  }
  // Comes after the leaves, because it replaces those in the middle of the two lower layers.
  world.fill([x, y, z], [x, top - 1, z], TRUNK);
}

function build(world: World, [x, y, z]: Spot): void {
  const [wide, high, deep] = [10, 4, 8];
  const [right, back] = [x + wide, z + deep];
  world.fill([x, y - 3, z], [right, y - 1, back], FOOT);
  world.fill([x, y, z], [right, y, back], FOOT);
  // Fills the whole box, so the house is solid. Beams and panes then replace parts of its surface.
  world.fill([x, y + 1, z], [right, y + high, back], WALL);
  for (const [cornerX, cornerZ] of [
    [x, z],
    [right, z],
    [x, back],
    [right, back],
  ] as const) {
    world.fill([cornerX, y, cornerZ], [cornerX, y + high, cornerZ], BEAM);
  }
  world.fill([x + 3, y + 2, z], [x + 4, y + 3, z], PANE);
  world.fill([x + 6, y + 2, z], [x + 7, y + 3, z], PANE);
  world.fill([x, y + 2, z + 3], [x, y + 3, z + 4], PANE);
  for (let step = 0; step < 5; step++) {
    const level = y + high + 1 + step;
    // Each layer is one block shorter at the front and at the back, from 11 deep at the eaves to 3
    // at the top, while the width stays the same.
    world.fill([x - 1, level, z - 1 + step], [right + 1, level, back + 1 - step], ROOF);
  }
  world.fill([right - 2, y + high + 3, z + 5], [right - 2, y + high + 7, z + 5], FOOT);
}

/** A valley at dusk, with a lake and a lit house. */
export function buildValley(): World {
  const world = new World(150, 64, 130);
  const chance = chanceOf('valley');
  for (let z = 0; z < world.depth; z++) {
    for (let x = 0; x < world.width; x++) {
      const height = groundAt(x, z);
      const isPeak = height > 25 + 3 * noise(x / 5, z / 5);
      const top = isPeak ? PEAK : height <= LAKE ? SAND : height > 22 ? STONE : GRASS;
      world.fill([x, 0, z], [x, height - 1, z], isPeak ? PEAK : height > 20 ? STONE : EARTH);
      world.set(x, height, z, top);
      // Fills nothing where the ground reaches the lake's level. Ground at 6 gets water at 7, 8
      // and 9.
      world.fill([x, height + 1, z], [x, LAKE, z], WATER);
    }
  }
  build(world, HOUSE);
  for (let left = 190; left > 0; left--) {
    // All random values are drawn before the place is tested, so a refused tree uses up as many as
    // a planted one, and a change to the test leaves the other places as they are.
    const [x, z] = [Math.floor(chance.from(2, 148)), Math.floor(chance.from(20, 100))];
    const ground = groundAt(x, z);
    const leaves = chance.pick(LEAVES);
    const height = Math.floor(chance.from(4, 7));
    const isFree = ground > LAKE && ground < 23 && (z > 46 || x > 86 || x < 40);
    // Two above the ground is inside the trunk of any tree that already stands here. Crowns may
    // still overlap.
    if (isFree && !world.at(x, ground + 2, z)) plant(world, [x, ground + 1, z], height, leaves);
  }
  return world;
}
