import type {
  goals as Goals,
  Movements as MovementsOf,
  Move as MoveOf,
} from 'mineflayer-pathfinder';
import type { Block } from 'prismarine-block';
import type { Vec3 as Vector } from 'vec3';
import type { Arrival } from '../body';
import { jpegEncoder } from './eyes/jpeg';

// The types and values of the game's libraries. The values are set by `loadLibraries`, because they
// come with the game's pack.

export type Vec3 = Vector;
export let Vec3: typeof Vector;

export type Goal = Goals.Goal;
export let goals: typeof Goals;

export type Movements = MovementsOf;
export let Movements: typeof MovementsOf;

export type Move = MoveOf;
/** A step of a path: its end, how many blocks are left to build with, and its cost. */
export let Move: new (
  x: number,
  y: number,
  z: number,
  remainingBlocks: number,
  cost: number,
) => Move;

export let encodeJpeg: ReturnType<typeof jpegEncoder>;

export let itemsOf: typeof import('prismarine-item').default;

export function loadLibraries(load: Arrival['load']): void {
  ({ Vec3 } = load('vec3') as typeof import('vec3'));
  ({ goals, Movements } = load('mineflayer-pathfinder') as typeof import('mineflayer-pathfinder'));
  itemsOf = load('prismarine-item') as typeof itemsOf;
  Move = load('mineflayer-pathfinder/lib/move') as typeof Move;
  encodeJpeg = jpegEncoder(load);
}

// What the library has, but its types lack.
declare module 'mineflayer' {
  interface BotEvents {
    blockPlaced: (before: Block, after: Block) => void;
  }
}
