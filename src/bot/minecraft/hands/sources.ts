import type { Registry } from 'prismarine-registry';

// Where items come from that can't be crafted.

/** The blocks that drop an item of another name. */
const BLOCKS: Record<string, readonly string[]> = {
  cobblestone: ['stone', 'cobblestone'],
  cobbled_deepslate: ['deepslate', 'cobbled_deepslate'],
  dirt: ['dirt', 'grass_block', 'grass'],
  clay_ball: ['clay'],
  flint: ['gravel'],
  melon_slice: ['melon'],
  snowball: ['snow', 'snow_block'],
  sweet_berries: ['sweet_berry_bush'],
  wheat_seeds: ['short_grass', 'grass', 'tall_grass', 'tallgrass'],
  coal: ['coal_ore', 'deepslate_coal_ore'],
  raw_iron: ['iron_ore', 'deepslate_iron_ore'],
  raw_copper: ['copper_ore', 'deepslate_copper_ore'],
  raw_gold: ['gold_ore', 'deepslate_gold_ore'],
  diamond: ['diamond_ore', 'deepslate_diamond_ore'],
  emerald: ['emerald_ore', 'deepslate_emerald_ore'],
  redstone: ['redstone_ore', 'lit_redstone_ore', 'deepslate_redstone_ore'],
  lapis_lazuli: ['lapis_ore', 'deepslate_lapis_ore'],
  quartz: ['nether_quartz_ore'],
  glowstone_dust: ['glowstone'],
};

/** Matches blocks that drop themselves. */
const ITSELF =
  /(^|_)(log2?|stem)$|^(red_)?sand$|^gravel$|^(red_)?sandstone$|^(granite|diorite|andesite|tuff|calcite|basalt|blackstone|netherrack|obsidian|pumpkin|cactus|sugar_cane|reeds|bamboo|soul_sand|poppy|dandelion|cornflower|allium|blue_orchid|azure_bluet|oxeye_daisy|lily_of_the_valley|(brown|red)_mushroom|(iron|gold)_ore)$|_tulip$/;

const ANIMALS: Record<string, readonly string[]> = {
  beef: ['cow'],
  leather: ['cow'],
  porkchop: ['pig'],
  mutton: ['sheep'],
  chicken: ['chicken'],
  feather: ['chicken'],
  rabbit: ['rabbit'],
  rabbit_hide: ['rabbit'],
  string: ['spider', 'cave_spider'],
  bone: ['skeleton'],
  arrow: ['skeleton'],
  gunpowder: ['creeper'],
  rotten_flesh: ['zombie'],
  slime_ball: ['slime'],
  ink_sac: ['squid'],
  ender_pearl: ['enderman'],
};

/** Advice for items that she doesn't search for. */
const ADVICE: [RegExp, string][] = [
  [/^(wheat|carrot|potato|beetroot)$/, 'it grows on fields: use farm'],
  [/^(cod|salmon|fish|pufferfish|tropical_fish)$/, 'use fish'],
  [/^(apple|.*_sapling)$/, 'it falls from leaves now and then, when trees are felled'],
];

export interface Source {
  kind: 'block' | 'animal';
  names: string[];
  /** Whether only some of the blocks drop it. */
  isLucky?: boolean;
}

/** Returns what yields an item in this version of the game. */
export function sourceOf(registry: Registry, item: string): Source | undefined {
  const animals = item.endsWith('wool') ? ['sheep'] : ANIMALS[item];
  if (animals) return { kind: 'animal', names: [...animals] };
  // Since versions with raw ore, an ore block doesn't drop itself.
  if (registry.itemsByName.raw_iron && /_ore$/.test(item)) return undefined;
  const names = (BLOCKS[item] ?? (ITSELF.test(item) ? [item] : [])).filter(
    (name) => registry.blocksByName[name],
  );
  if (names.length === 0) return undefined;
  return { kind: 'block', names, isLucky: item === 'flint' || item === 'wheat_seeds' };
}

export const adviceFor = (item: string) => ADVICE.find(([items]) => items.test(item))?.[1];

/** Ore is hidden in stone, so digging finds some in the end. */
export const isOre = (block: string) => block.endsWith('_ore');

/** Whether it is too deep to be found soon. */
export const liesDeep = (item: string) =>
  /^(diamond|emerald|redstone|lapis_lazuli|(raw_)?gold(_ore)?)$/.test(item);

/** What a furnace makes, and from which items. */
export const SMELTED: Record<string, readonly string[]> = {
  iron_ingot: ['raw_iron', 'iron_ore'],
  gold_ingot: ['raw_gold', 'gold_ore'],
  copper_ingot: ['raw_copper'],
  glass: ['sand'],
  stone: ['cobblestone'],
  smooth_stone: ['stone'],
  deepslate: ['cobbled_deepslate'],
  brick: ['clay_ball'],
  charcoal: ['oak_log', 'birch_log', 'spruce_log', 'jungle_log', 'acacia_log', 'dark_oak_log'],
  cooked_beef: ['beef'],
  cooked_porkchop: ['porkchop'],
  cooked_mutton: ['mutton'],
  cooked_chicken: ['chicken'],
  cooked_rabbit: ['rabbit'],
  cooked_cod: ['cod'],
  cooked_salmon: ['salmon'],
  baked_potato: ['potato'],
  dried_kelp: ['kelp'],
};

/** Returns how many items one piece of fuel smelts. */
export function itemsSmeltedBy(item: string): number {
  if (item === 'coal' || item === 'charcoal') return 8;
  if (/(^|_)(planks|log2?)$/.test(item)) return 1.5;
  return item === 'stick' ? 0.5 : 0;
}
