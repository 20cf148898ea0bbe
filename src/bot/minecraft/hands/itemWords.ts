import type { Registry } from 'prismarine-registry';
import { countIn } from '../../count';
import { plain } from '../land/blocks';

// Understands the names that people and models use for items.

/** Words that aren't the name of an item, or that name a rarer one. */
const SYNONYMS: Record<string, readonly string[]> = {
  wood: ['log'],
  stone: ['cobblestone'],
  cobble: ['cobblestone'],
  iron: ['iron_ingot'],
  gold: ['gold_ingot'],
  copper: ['copper_ingot'],
  lapis: ['lapis_lazuli'],
  redstone_dust: ['redstone'],
  clay: ['clay_ball'],
  pick: ['pickaxe'],
  armor: ['chestplate'],
  armour: ['chestplate'],
  workbench: ['crafting_table'],
  crafting_bench: ['crafting_table'],
  oven: ['furnace'],
  rod: ['fishing_rod'],
  seed: ['wheat_seeds'],
  berry: ['sweet_berries'],
  flower: ['poppy', 'dandelion', 'cornflower', 'oxeye_daisy', 'azure_bluet', 'red_tulip'],
  mushroom: ['brown_mushroom', 'red_mushroom'],
  pork: ['porkchop'],
  steak: ['cooked_beef'],
  fish: ['cod', 'salmon', 'fish'],
  meat: ['beef', 'porkchop', 'mutton', 'chicken', 'rabbit'],
  cooked_meat: ['cooked_beef', 'cooked_porkchop', 'cooked_mutton', 'cooked_chicken'],
  food: ['bread', 'cooked_beef', 'cooked_porkchop', 'cooked_mutton', 'cooked_chicken'],
};

/** Rare kinds, which only their full name means. */
const RARE = /stripped|crimson|warped|netherite|golden|^iron_(trap)?door|lava|infested|potted/;

/** Returns an amount such as "3 torch". The model finds the right form itself. */
export const amount = (count: number, name: string) => `${count} ${plain(name)}`;

/** Returns amounts such as "3 torch, 2 bread". */
export const amounts = (counts: ReadonlyMap<string, number>) =>
  [...counts].map(([name, count]) => amount(count, name)).join(', ');

export const total = (counts: ReadonlyMap<string, number>): number =>
  [...counts.values()].reduce((sum, count) => sum + count, 0);

const singular = (word: string) => [
  word,
  word.replace(/s$/, ''),
  word.replace(/es$/, ''),
  word.replace(/ies$/, 'y'),
  `${word}s`,
];

/** Returns the items that a word may mean, the likeliest first. */
export function itemsNamed(registry: Registry, words: unknown): string[] {
  const items = registry.itemsByName;
  const word = String(words ?? '')
    .toLowerCase()
    .replace(/^minecraft:/, '')
    .replace(/^\W*(\d+x?|a|an|the|some|any|more|few|of|my|your)\b ?/g, '')
    .trim()
    .replaceAll(/[^a-z0-9]+/g, '_')
    .replaceAll(/^_|_$/g, '');
  if (!word) return [];
  const endingIn = (end: string) =>
    Object.keys(items).filter((name) => name.endsWith(`_${end}`) && !RARE.test(name));
  const named = (name: string) => (items[name] ? [name] : endingIn(name));

  for (const form of singular(word)) {
    const synonyms = SYNONYMS[form]?.flatMap(named);
    if (synonyms?.length) return synonyms;
  }
  const name = word
    // People mean the log, not the block of bark with this name.
    .replace(/_wood$/, '_log')
    .replace(/^wood_/, 'wooden_')
    .replace(/^gold_/, 'golden_')
    .replace(/_pick$/, '_pickaxe')
    .replace(/^([a-z]+)_armou?r$/, '$1_chestplate');
  const kind = word.replace(/^(wood|wooden|raw|fresh|normal)_/, '');
  for (const spelling of [name, word, kind, `${word}_log`]) {
    for (const form of singular(spelling)) {
      const found = named(form);
      if (found.length) return found;
    }
  }
  return [];
}

/** Returns how many "some" is. */
function usualAmount(name: string): number {
  if (/(^|_)log$|planks$|cobblestone$|dirt$|sand$|gravel$/.test(name)) return 12;
  if (/torch$|coal$|wool$|seeds$|bread$|beef$|porkchop$|mutton$|chicken$|stick$/.test(name)) {
    return 4;
  }
  return 1;
}

/** The maximum for one request: two stacks. */
const MAX_AMOUNT = 128;

export const countFor = (input: Record<string, unknown>, name: string) =>
  Math.min(countIn(input) ?? usualAmount(name), MAX_AMOUNT);
