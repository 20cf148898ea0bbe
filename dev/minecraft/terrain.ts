import type { IndexedData } from 'minecraft-data';
import type { Block } from 'prismarine-block';
import type { Vec3 } from 'vec3';
import { load, Vector } from './squid';

/** The height of the ground in the middle, where all players arrive. */
export const GROUND = 64;
const SKY = 96;

export type Properties = Record<string, string | number | boolean>;
type BlockState = readonly [name: string, properties?: Properties];

/** Returns a number from 0 to 1 that is always the same for a place. */
function chance(x: number, z: number, salt = 0): number {
  let hash = (x * 374_761_393 + z * 668_265_263 + salt * 982_451_653) | 0;
  hash = (hash ^ (hash >>> 13)) * 1_274_126_177;
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

const within = (x: number, z: number, middleX: number, middleZ: number, radius: number) =>
  Math.hypot(x - middleX, z - middleZ) <= radius;

/** Returns the height of the land: a meadow with hills around it, and a mountain in the east. */
function heightAt(x: number, z: number): number {
  if (Math.abs(x) < 24 && Math.abs(z) < 24) return GROUND;
  const mountain = Math.max(0, Math.round((16 - Math.hypot(x - 45, z - 20)) * 0.8));
  const hills = Math.max(0, Math.round(1.6 * Math.sin(x / 13) + 1.6 * Math.cos(z / 17)));
  return GROUND + hills + mountain;
}

const isPond = (x: number, z: number) => within(x, z, -30, 10, 7);
const isRiver = (z: number) => z <= -40 && z >= -46;
const isLava = (x: number, z: number) => within(x, z, 30, -25, 3);
/** A shaft, nine blocks deep and too steep to climb. */
const isShaft = (x: number, z: number) => x >= 9 && x <= 11 && z >= -31 && z <= -29;
/** A tunnel from the west into the mountain, which leads to a hall. */
const isCave = (x: number, y: number, z: number) =>
  (x >= 26 && x <= 44 && Math.abs(z - 20) <= 1 && y > GROUND && y <= GROUND + 3) ||
  Math.hypot(x - 45, (y - GROUND - 1) * 1.4, z - 20) <= 5;

/**
 * Returns whether a tree grows here. Trees keep away from each other, from sights and from holes.
 */
function hasTree(x: number, z: number): boolean {
  if (Math.abs(x) < 15 && Math.abs(z) < 15) return false;
  if (within(x, z, 45, 20, 18) || within(x, z, -30, 10, 10) || within(x, z, 30, -25, 8))
    return false;
  if ((z <= -38 && z >= -48) || within(x, z, 10, -30, 4)) return false;
  const [column, row] = [Math.floor(x / 7), Math.floor(z / 7)];
  return (
    x === column * 7 + 1 + Math.floor(chance(column, row) * 5) &&
    z === row * 7 + 1 + Math.floor(chance(column, row, 1) * 5) &&
    chance(column, row, 2) < 0.55
  );
}

function ore(x: number, y: number, z: number): string {
  const luck = chance(x * 31 + y, z * 17 - y, 5);
  if (luck < 0.02) return 'coal_ore';
  if (luck < 0.032) return 'iron_ore';
  // Diamonds are deep in the ground, and never visible from outside.
  if (luck < 0.052 && y < 16) return 'diamond_ore';
  return 'stone';
}

/** Returns the natural block at a place, or `undefined` for air. */
function naturalBlock(x: number, y: number, z: number): BlockState | undefined {
  if (y === 0) return ['bedrock'];
  const height = heightAt(x, z);
  const depth = isPond(x, z) ? 4 : isRiver(z) ? 3 : isLava(x, z) ? 2 : 0;
  if (depth && y > GROUND) return;
  if (depth && y > GROUND - depth) return [isLava(x, z) ? 'lava' : 'water'];
  if (y > height || (isShaft(x, z) && y > height - 9) || isCave(x, y, z)) return;
  if (!within(x, z, 45, 20, 14)) {
    if (y === height) return ['grass_block', { snowy: false }];
    if (y > height - 4) return ['dirt'];
  }
  return [ore(x, y, z)];
}

/** Returns a function that finds the number of a block's state, and remembers it. */
export function stateIds(registry: IndexedData) {
  const { fromProperties } = load('prismarine-block')(registry) as typeof Block;
  const known = new Map<string, number>();
  return (name: string, properties?: Properties): number => {
    const key = name + JSON.stringify(properties);
    let id = known.get(key);
    if (id === undefined) {
      const kind = registry.blocksByName[name];
      if (!kind) throw new Error(`no block is called ${name}`);
      const state = properties && fromProperties(name, properties as Record<string, string>, 0);
      id = state?.stateId ?? kind.defaultState ?? 0;
      known.set(key, id);
    }
    return id;
  };
}

interface Chunk {
  getBlockStateId(position: Vec3): number;
  setBlockStateId(position: Vec3, id: number): void;
  setSkyLight(position: Vec3, light: number): void;
  setBiome(position: Vec3, biome: number): void;
}

/** Generates the land chunk by chunk, as flying-squid requests it. */
export function terrain({ registry }: { registry: IndexedData }) {
  const NewChunk = load('prismarine-chunk')(registry) as new () => Chunk;
  const plains = registry.biomesByName.plains?.id ?? 0;
  const stateId = stateIds(registry);

  return (chunkX: number, chunkZ: number): Chunk => {
    const chunk = new NewChunk();
    const [left, top] = [chunkX * 16, chunkZ * 16];
    for (let x = 0; x < 16; x++) {
      for (let z = 0; z < 16; z++) {
        const height = heightAt(left + x, top + z);
        for (let y = 0; y <= SKY; y++) {
          const position = new Vector(x, y, z);
          const made = naturalBlock(left + x, y, top + z);
          if (made) chunk.setBlockStateId(position, stateId(...made));
          if (y >= height) chunk.setSkyLight(position, 15);
          if (y % 4 === 0) chunk.setBiome(position, plains);
        }
      }
    }
    // Trees in the next chunk have leaves in this one.
    for (let x = -2; x < 18; x++) {
      for (let z = -2; z < 18; z++) {
        if (hasTree(left + x, top + z)) plant(chunk, x, z, left, top);
      }
    }
    return chunk;
  };

  function plant(chunk: Chunk, x: number, z: number, left: number, top: number) {
    const [worldX, worldZ] = [left + x, top + z];
    const kind = chance(worldX >> 5, worldZ >> 5, 7) < 0.7 ? 'oak' : 'birch';
    const foot = heightAt(worldX, worldZ) + 1;
    const crown = foot + 3 + Math.floor(chance(worldX, worldZ, 9) * 2);
    const put = (atX: number, y: number, atZ: number, name: string, properties: Properties) => {
      if (atX < 0 || atX > 15 || atZ < 0 || atZ > 15) return;
      const position = new Vector(atX, y, atZ);
      if (name.endsWith('leaves') && chunk.getBlockStateId(position) !== 0) return;
      chunk.setBlockStateId(position, stateId(name, properties));
    };
    for (let y = foot; y <= crown; y++) put(x, y, z, `${kind}_log`, { axis: 'y' });
    for (let y = crown - 2; y <= crown + 1; y++) {
      const reach = y < crown ? 2 : 1;
      for (let dx = -reach; dx <= reach; dx++) {
        for (let dz = -reach; dz <= reach; dz++) {
          if (reach === 2 && Math.abs(dx) === 2 && Math.abs(dz) === 2) continue;
          put(x + dx, y, z + dz, `${kind}_leaves`, { distance: '1', persistent: false });
        }
      }
    }
  }
}
