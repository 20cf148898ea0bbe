import type { EventEmitter } from 'node:events';
import { createRequire } from 'node:module';
import { join } from 'node:path';
import type { IndexedData } from 'minecraft-data';
import type { Block } from 'prismarine-block';
import type { Item } from 'prismarine-item';
import type { Vec3 } from 'vec3';

/** Loads a library of the game's pack, or one that only tests need. */
export const load = createRequire(join(import.meta.dirname, '../../packs/minecraft/package.json'));

export const { Vec3: Vector } = load('vec3') as typeof import('vec3');

// The parts of flying-squid that this world uses. The library has no types.

export interface Client extends EventEmitter {
  username: string;
  write(packet: string, fields: object): void;
}

export interface SquidEntity extends EventEmitter {
  id: number;
  type: 'player' | 'mob' | 'object';
  position: Vec3;
  health: number;
  size: Vec3 | null;
  sendPosition(position: Vec3, onGround: boolean): Promise<unknown>;
  teleport(position: Vec3): Promise<void>;
  destroy(): void;
  _writeOthersNearby(packet: string, fields: object): void;
}

export interface SquidObject extends SquidEntity {
  itemId: number;
  itemCount: number;
}

export interface SquidPlayer extends SquidEntity {
  _client: Client;
  username: string;
  uuid: string;
  gameMode: number;
  /** The direction, as one of 256 steps in a circle. */
  yaw: number;
  pitch: number;
  food: number;
  heldItemSlot: number;
  inventory: { slots: (Item | null)[]; updateSlot(slot: number, item: Item | null): void };
  spawnPoint: Vec3;
  nearbyEntities: SquidEntity[];
  loadedChunks: object;
  findSpawnPoint(): Promise<void>;
  collect(object: SquidObject): void;
  updateHealth(health: number): void;
  updateFood(food: number): void;
  updateAndSpawn(): void;
  sendBlock(position: Vec3, stateId: number): void;
  sendSelfPosition(position?: Vec3): void;
  worldSendInitialChunks(): Promise<void>;
  worldSendRestOfChunks(): void;
  _sendRespawn(): void;
  _unloadAllChunks(hasLeft: boolean): void;
}

export interface SquidServer extends EventEmitter {
  /** Its network connections. */
  _server: EventEmitter;
  registry: IndexedData;
  overworld: { getBlock(position: Vec3): Promise<Block> };
  players: SquidPlayer[];
  entities: Record<number, SquidEntity>;
  time: number;
  listeningPort: number;
  commands: { add(command: object): void };
  waitForReady(timeout: number): Promise<unknown>;
  quit(): Promise<void>;
  setTime(time: number): void;
  setBlock(world: object, position: Vec3, stateId: number): Promise<void>;
  spawnMob(type: number, world: object, position: Vec3): SquidEntity;
  spawnObject(type: number, world: object, position: Vec3, options: object): SquidObject;
  onBlockInteraction(
    name: string,
    answer: (event: { block: Block; player: SquidPlayer }) => boolean | Promise<boolean>,
  ): void;
  onItemPlace(
    name: string,
    answer: (event: {
      player: SquidPlayer;
      placedPosition: Vec3;
      /** The face of the block that was clicked. */
      direction: number;
    }) => { id: number; data: number },
    warns: boolean,
  ): void;
  warn(text: string): void;
  broadcast(text: string): void;
  _writeAll(packet: string, fields: object): void;
  _sendPlayerList(to: SquidPlayer): void;
}

export interface Squid {
  createMCServer(options: object): SquidServer;
  generations: Record<string, unknown>;
}
