import type { Bot } from 'mineflayer';
import type { Vec3 } from '../libraries';
import { seesBlock } from '../sight';
import { isBed, isDoor, isLog } from './blocks';
import type { Claims } from './claims';
import { dimensionOf } from './dimension';
import type { Land } from './land';

const SIGHT = 32;
const FRESH_MS = 5000;

const TREES = 'trees';
const WATER = 'water';
export const A_BED = 'a bed';
const MAX_LOOKS = 12;

/** What she mentions when it is near, and its blocks. */
const KINDS: readonly [words: string, fits: (name: string) => boolean][] = [
  [TREES, isLog],
  ['coal', (name) => name.endsWith('coal_ore')],
  ['iron ore', (name) => name.endsWith('iron_ore')],
  ['copper ore', (name) => name.endsWith('copper_ore')],
  ['gold ore', (name) => name.endsWith('gold_ore')],
  ['diamonds', (name) => name.endsWith('diamond_ore')],
  [WATER, (name) => name === 'water'],
  ['LAVA', (name) => name === 'lava'],
  ['a crafting table', (name) => name === 'crafting_table'],
  ['a furnace', (name) => name === 'furnace'],
  ['a chest', (name) => name === 'chest' || name === 'barrel'],
  [A_BED, isBed],
  ['a door', isDoor],
  ['a portal (closed to you)', (name) => /portal$/.test(name)],
  ['a village bell', (name) => name === 'bell'],
];

/** The landmarks around her that she sees or has seen. */
export class Landmarks {
  private readonly kinds: { words: string; types: number[] }[];
  private seen: { at: number; all: [words: string, place: Vec3][] } | undefined;
  private readonly known = new Set<string>();
  /** Where she last saw each kind. */
  private readonly latest = new Map<string, Vec3>();

  constructor(
    private readonly bot: Bot,
    private readonly land: Land,
    private readonly claims: Claims,
  ) {
    this.kinds = KINDS.map(([words, fits]) => ({ words, types: land.types(fits) }));
    bot.on('spawn', () => {
      this.seen = undefined;
    });
  }

  get all(): readonly [words: string, place: Vec3][] {
    if (this.seen && Date.now() - this.seen.at < FRESH_MS) return this.seen.all;
    const { land, claims } = this;
    const isOpen = (place: Vec3) => land.isOpen(place);
    const isSeen = (place: Vec3) => this.known.has(`${place}`) || seesBlock(this.bot, place);
    const all = this.kinds.flatMap(({ words, types }) => {
      const fits = (place: Vec3) =>
        isSeen(place) && (words !== TREES || claims.treeAt(place) !== undefined);
      const place =
        words === WATER
          ? land.glimpse(types, SIGHT)
          : land.find(types, SIGHT, MAX_LOOKS, isOpen).find(fits);
      if (!place) return [];
      this.known.add(`${place}`);
      // She can walk to the foot of a tree, but not to its crown.
      const foot = claims.treeAt(place)?.[0] ?? place;
      this.latest.set(words, foot);
      return [[words, foot] satisfies [string, Vec3]];
    });
    this.seen = { at: Date.now(), all };
    return all;
  }

  /** Where the world begins, and where players without a bed come back to life. */
  get spawn(): Vec3 | undefined {
    const { game, spawnPoint } = this.bot;
    return dimensionOf(String(game.dimension)) === 'overworld' ? spawnPoint : undefined;
  }

  /** Forgets everything, because she is in another dimension. */
  forget(): void {
    this.seen = undefined;
    this.known.clear();
    this.latest.clear();
  }

  /** Returns the nearest landmark of this name, or where she last saw one. */
  find(name: string): Vec3 | undefined {
    const thing = name
      .replace(/^(a|an|the|some|my|your|our) /, '')
      .replace(/s$/, '')
      .replace(/^(river|lake|pond|sea|ocean)$/, WATER)
      .replace(/^(forest|wood)$/, 'tree');
    const known = [...this.all, ...this.latest];
    return known.find(([words]) => words.toLowerCase().includes(thing))?.[1];
  }
}
