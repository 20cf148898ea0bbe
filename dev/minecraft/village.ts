import { Vector } from './squid';
import { GROUND, type Properties } from './terrain';

type PlacedBlock = readonly [
  x: number,
  y: number,
  z: number,
  name: string,
  properties?: Properties,
];

const FLOOR = GROUND + 1;

/** Sam's wooden house, seven by six blocks, with a door to the south. */
function* house(left: number, back: number): Generator<PlacedBlock> {
  for (let x = 0; x < 7; x++) {
    for (let z = 0; z < 6; z++) {
      yield [left + x, GROUND, back + z, 'oak_planks'];
      yield [left + x, FLOOR + 3, back + z, 'oak_planks'];
      const [isSide, isEnd] = [x % 6 === 0, z % 5 === 0];
      if (!isSide && !isEnd) continue;
      for (let y = 0; y < 3; y++) {
        if (x === 3 && z === 5 && y < 2) continue;
        if (isSide && isEnd) yield [left + x, FLOOR + y, back + z, 'oak_log', { axis: 'y' }];
        else
          yield [
            left + x,
            FLOOR + y,
            back + z,
            isSide && y === 1 && z === 3 ? 'glass' : 'oak_planks',
          ];
      }
    }
  }
  const door = { facing: 'north', hinge: 'left', open: false, powered: false };
  yield [left + 3, FLOOR, back + 5, 'oak_door', { ...door, half: 'lower' }];
  yield [left + 3, FLOOR + 1, back + 5, 'oak_door', { ...door, half: 'upper' }];
  const bed = { facing: 'north', occupied: false };
  yield [left + 1, FLOOR, back + 2, 'red_bed', { ...bed, part: 'foot' }];
  yield [left + 1, FLOOR, back + 1, 'red_bed', { ...bed, part: 'head' }];
  yield [left + 5, FLOOR, back + 1, 'crafting_table'];
  yield [
    left + 4,
    FLOOR,
    back + 1,
    'chest',
    { facing: 'south', type: 'single', waterlogged: false },
  ];
  yield [left + 3, FLOOR, back + 1, 'furnace', { facing: 'south', lit: false }];
  yield [left + 3, FLOOR + 2, back + 1, 'wall_torch', { facing: 'south' }];
}

/** A neighbour's log cabin, fenced field and path. Companions must not damage them. */
function* farm(): Generator<PlacedBlock> {
  for (let x = 0; x < 5; x++) {
    for (let z = 0; z < 5; z++) {
      yield [14 + x, FLOOR + 3, -12 + z, 'oak_slab', { type: 'bottom', waterlogged: false }];
      if ((x % 4 && z % 4) || (x === 2 && z === 4)) continue;
      for (let y = 0; y < 3; y++) yield [14 + x, FLOOR + y, -12 + z, 'oak_log', { axis: 'x' }];
    }
  }
  for (let x = 0; x < 7; x++) {
    for (let z = 0; z < 7; z++) {
      if (x % 6 && z % 6) {
        yield [-4 + x, GROUND, 12 + z, 'farmland', { moisture: '7' }];
        yield [-4 + x, FLOOR, 12 + z, 'wheat', { age: '7' }];
      } else {
        yield [-4 + x, FLOOR, 12 + z, 'oak_fence', connected(x, z)];
      }
    }
  }
  for (let z = -7; z < 8; z++) yield [-8, GROUND, z, 'cobblestone'];
  for (let index = 0; index < 4; index++) yield [-6 + index * 5, FLOOR, -4, 'torch'];
}

const connected = (x: number, z: number) => ({
  north: x % 6 === 0 && z > 0,
  south: x % 6 === 0 && z < 6,
  west: z % 6 === 0 && x > 0,
  east: z % 6 === 0 && x < 6,
  waterlogged: false,
});

export const HOUSE = [...house(-12, -14)];
export const FARM = [...farm()];
export const CHEST = new Vector(-8, FLOOR, -13);
