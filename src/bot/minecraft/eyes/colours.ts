// The colours of blocks and things, found by the words in their names. They are our own choice.

export type Rgb = readonly [red: number, green: number, blue: number];

/** The pattern by which people recognise a material. */
type Grain = 'planks' | 'bricks' | 'bark' | 'ore' | 'turf' | 'door' | 'lid' | 'mouth';

export interface Coat {
  side: Rgb;
  top: Rgb;
  grain?: Grain | undefined;
  /** The colour of the pattern. */
  spots?: Rgb | undefined;
}

const rgb = (hex: string): Rgb => {
  const number = Number.parseInt(hex, 16);
  return [number >> 16, (number >> 8) & 255, number & 255];
};

type Entry = readonly [words: string, colour: string];
type Table = readonly (readonly [RegExp, Rgb])[];

const table = (entries: readonly Entry[]): Table =>
  entries.map(([words, colour]) => [new RegExp(`(^|_)(${words})(_|$)`), rgb(colour)]);

const find = (colours: Table, name: string): Rgb | undefined =>
  colours.find(([words]) => words.test(name))?.[1];

const DYES = table([
  ['light_blue', '5cb8e6'],
  ['light_gray|silver', '9c9c96'],
  ['white', 'eef0f0'],
  ['gray', '4a4f54'],
  ['black', '1d1d21'],
  ['brown', '7a4c2c'],
  ['red', 'b02e28'],
  ['orange', 'ee7f1c'],
  ['yellow', 'f4cb35'],
  ['lime', '7cc424'],
  ['green', '56752a'],
  ['cyan', '1c9098'],
  ['blue', '3a42a4'],
  ['purple', '7d35ae'],
  ['magenta', 'c050b8'],
  ['pink', 'ee93b4'],
]);
/** Blocks that come in every dye. */
const DYED =
  /(wool|carpet|bed|concrete|concrete_powder|terracotta|glazed_terracotta|stained_hardened_clay|stained_glass|stained_glass_pane|shulker_box|banner|wall_banner|candle)$/;

const WOODS = table([
  ['dark_oak', '4c3420'],
  ['pale_oak', 'ddd4cc'],
  ['oak', 'b8925a'],
  ['spruce', '7c5a36'],
  ['birch', 'd8c892'],
  ['jungle', 'b07a58'],
  ['acacia', 'b8623a'],
  ['mangrove', '7c3838'],
  ['cherry', 'e4b4ac'],
  ['bamboo', 'd4be5a'],
  ['crimson', '7c3a58'],
  ['warped', '30827a'],
]);
const BARKS = table([
  ['birch', 'e0ded6'],
  ['dark_oak', '3c2c1a'],
  ['spruce', '42301c'],
  ['cherry', '503040'],
  ['pale_oak', '8c827c'],
  ['acacia', '6c645a'],
  ['crimson', '8c2a44'],
  ['warped', '2a7272'],
  ['bamboo', '98a846'],
]);
const OAK = rgb('b8925a');
const OAK_BARK = rgb('6a5232');
const IS_LOG = /(_log|_wood|_stem|_hyphae|^log2?)$/;
const IS_WOODEN =
  /(planks|_slab|_stairs|_fence|_fence_gate|_door|_trapdoor|_sign|_button|_pressure_plate|^fence|^wooden_.*|^ladder)$/;

const ORES = table([
  ['coal', '202024'],
  ['iron', 'd8a888'],
  ['copper', 'd0744c'],
  ['gold', 'f6d24a'],
  ['redstone', 'd81c1c'],
  ['lapis', '2c50c4'],
  ['diamond', '52e4e0'],
  ['emerald', '24c85a'],
  ['quartz', 'e8e0d8'],
]);

const TOPS = table([
  ['grass_block', '6ea844'],
  ['podzol', '6a4a24'],
  ['mycelium', '7c6c74'],
  ['crafting_table', '9a6a3c'],
  ['bookshelf', 'b8925a'],
  ['pumpkin', 'd8841c'],
]);

const SIDES = table([
  ['water|bubble_column', '3f74dc'],
  ['lava', 'f06a14'],
  ['fire|campfire|torch|wall_torch', 'ffb428'],
  ['lantern|glowstone|shroomlight|sea_lantern|redstone_lamp', 'ffe08a'],
  ['grass_block', '86603c'],
  ['farmland', '5c3c20'],
  ['dirt_path|grass_path', 'a48a50'],
  ['leaves|leaves2|vine', '3f7a2c'],
  ['wheat', 'd4b848'],
  ['carrots|potatoes|beetroots|crops', '5c9a34'],
  ['dandelion|sunflower|yellow_flower', 'f4d838'],
  ['poppy|rose_bush|tulip|red_flower', 'd83430'],
  ['allium|lilac|peony', 'c88ad8'],
  ['cornflower|blue_orchid', '5a86e0'],
  ['azure_bluet|oxeye_daisy|lily_of_the_valley', 'ecece4'],
  ['shrub|deadbush|dead_bush', '8a6a3a'],
  ['cactus', '4a8034'],
  ['sugar_cane|reeds|bamboo', '8cc058'],
  [
    'grass|fern|tallgrass|double_plant|azalea|dripleaf|propagule|roots|lichen|pitcher|bush|sapling|kelp|seagrass|lily_pad|waterlily|moss',
    '5c9a38',
  ],
  ['melon', '78a428'],
  ['pumpkin|jack_o_lantern', 'dc8a20'],
  ['hay_block', 'd4ac28'],
  ['mushroom', 'b04838'],
  ['snow|powder_snow', 'f4f8fa'],
  ['ice', 'a4c8f4'],
  ['sandstone|sand', 'dcd09c'],
  ['gravel', '88807c'],
  ['clay', 'a0a6b2'],
  ['mud', '3e3a40'],
  ['dirt|podzol|mycelium', '7c5a3c'],
  ['deepslate', '4c4c52'],
  ['cobblestone|mossy_cobblestone', '7e7e7c'],
  ['stone_bricks|stonebrick', '868684'],
  ['bricks|brick_block|brick', '9a5444'],
  ['blackstone|basalt', '38343a'],
  ['obsidian', '1c142a'],
  ['bedrock', '3a3a3a'],
  ['granite', '986c5a'],
  ['diorite|calcite|quartz_block|quartz', 'd4d2cc'],
  ['prismarine', '62a498'],
  ['netherrack|nether_bricks|nether_wart_block', '6a2828'],
  ['soul_sand|soul_soil', '50403a'],
  ['end_stone', 'dcdea0'],
  ['purpur', 'a87aa8'],
  ['amethyst', '8a64c0'],
  ['iron_block|iron_bars|iron_door|iron_trapdoor|cauldron|anvil|hopper|rail', 'b0b0b0'],
  ['gold_block', 'f6d440'],
  ['diamond_block', '62e2dc'],
  ['emerald_block', '30c45c'],
  ['coal_block', '1a1a1c'],
  ['copper_block|cut_copper', 'c06c4c'],
  ['lapis_block', '2448a0'],
  ['redstone_block|redstone_wire', 'b01808'],
  ['tnt', 'd03c2c'],
  ['furnace|smoker|blast_furnace|stonecutter|dispenser|dropper|observer', '646464'],
  ['chest|trapped_chest', 'a8702c'],
  ['ender_chest', '243a3c'],
  ['barrel|crafting_table|bookshelf|lectern|composter|loom|beehive', '94683a'],
  ['bee_nest|honeycomb_block|honey_block', 'e0a02c'],
  ['glass', 'c8e4ec'],
  ['terracotta|hardened_clay', '98603f'],
  ['cobweb|web', 'e4e8ea'],
  ['stone|andesite|tuff', '8a8a8a'],
  ['oxidized', '5ea48a'],
  ['weathered', '74a07c'],
  ['exposed', 'a4826a'],
  ['copper|lightning_rod', 'c06c4c'],
  ['warped|twisting', '2a7e74'],
  ['crimson|weeping|wart|enchanting_table', '8a2430'],
  ['bed', 'b02e28'],
  [
    'piston|piston_head|note_block|noteblock|jukebox|cartography_table|fletching_table|scaffolding|trapdoor|double_wooden_slab|standing_sign|wall_sign|lever',
    'a07c4c',
  ],
  ['portal|end_gateway', '6a2cc0'],
  ['magma', 'a04418'],
  ['slime', '78c464'],
  ['sculk', '0f3c44'],
  ['sponge|froglight', 'd8c858'],
  ['tube', '3058d0'],
  ['brain|petals', 'd860a0'],
  ['bubble', 'a428a8'],
  ['horn', 'd8c83c'],
  ['pot|potted', '8a5038'],
  ['cake|bone_block', 'e4dcc4'],
  ['spawner|mob_spawner|vault', '24404c'],
  ['beacon|conduit', '8cdcdc'],
  ['dripstone', '886a58'],
  ['netherite_block|debris|lodestone|respawn_anchor', '4a4244'],
  ['resin', 'f07020'],
  ['chorus', 'a080a0'],
]);
const PLAIN = rgb('96908a');

/** Blocks with a pattern of their own. */
const MARKS: readonly (readonly [RegExp, Grain, Rgb?])[] = [
  [/^(grass_block|mycelium|podzol)$/, 'turf'],
  [/door$/, 'door', rgb('4a3018')],
  [/chest$|^barrel$/, 'lid', rgb('3a2410')],
  [/furnace|^smoker$|^dispenser$|^dropper$/, 'mouth', rgb('1e1a18')],
  [/^crafting_table$/, 'door', rgb('5a3418')],
];

function woodOf(name: string): Coat | undefined {
  if (IS_LOG.test(name)) {
    const wood = find(WOODS, name) ?? OAK;
    const isStripped = name.startsWith('stripped');
    return { side: isStripped ? wood : (find(BARKS, name) ?? OAK_BARK), top: wood, grain: 'bark' };
  }
  const wood = find(WOODS, name) ?? OAK;
  const isWooden =
    IS_WOODEN.test(name) && (find(WOODS, name) || /^(planks|fence|wood|ladder)/.test(name));
  return isWooden ? { side: wood, top: wood, grain: 'planks' } : undefined;
}

/** Returns a block's colours. It knows the names of all versions of the game. */
export function coatOf(name: string): Coat {
  const dye = DYED.test(name) && find(DYES, name);
  if (dye) return { side: dye, top: dye };
  if (/_ore$/.test(name)) {
    const ground = name.startsWith('deepslate')
      ? '4c4c52'
      : name.startsWith('nether')
        ? '6a2828'
        : '8a8a8a';
    const stone = rgb(ground);
    return { side: stone, top: stone, grain: 'ore', spots: find(ORES, name) ?? PLAIN };
  }
  const wood = /leaves|sapling/.test(name) ? undefined : woodOf(name);
  const marks = MARKS.find(([words]) => words.test(name));
  if (marks) {
    const side = wood?.side ?? find(SIDES, name) ?? PLAIN;
    const top = find(TOPS, name) ?? side;
    return { side, top, grain: marks[1], spots: marks[2] ?? top };
  }
  if (wood) return wood;
  const side = find(SIDES, name) ?? PLAIN;
  const grain = /brick|cobble/.test(name) ? 'bricks' : undefined;
  return { side, top: find(TOPS, name) ?? side, grain };
}
