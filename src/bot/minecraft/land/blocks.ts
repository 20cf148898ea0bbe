// Recognises blocks by the names of all versions of the game.

const NATURAL = new RegExp(
  `^(${[
    'air|cave_air|void_air|water|flowing_water|lava|flowing_lava|bedrock|fire|bubble_column',
    'grass_block|dirt|coarse_dirt|rooted_dirt|podzol|mycelium|mud|clay|gravel|(suspicious_)?(red_)?sand|(suspicious_)?gravel',
    'stone|granite|diorite|andesite|deepslate|tuff|calcite|(red_)?sandstone|.*terracotta|hardened_clay|stained_hardened_clay',
    'obsidian|magma_block|.*_ore|infested_.*|monster_egg|amethyst_cluster|.*amethyst_bud|budding_amethyst|amethyst_block|smooth_basalt|dripstone_block|pointed_dripstone|sculk.*|raw_(iron|copper)_block',
    'snow|snow_layer|snow_block|powder_snow|ice|packed_ice|blue_ice|frosted_ice',
    'netherrack|soul_sand|soul_soil|basalt|blackstone|.*_nylium|glowstone|shroomlight|nether_wart_block|warped_wart_block|end_stone|chorus_.*',
    '.*leaves2?|grass|short_grass|tall_grass|tallgrass|short_dry_grass|tall_dry_grass|fern|large_fern|double_plant|bush|firefly_bush|leaf_litter|dead_?bush|vine|cave_vines.*|glow_lichen|hanging_roots|spore_blossom|.*dripleaf.*|pale_hanging_moss|(pale_)?moss_(block|carpet)|azalea|flowering_azalea',
    'lily_pad|waterlily|seagrass|tall_seagrass|kelp|kelp_plant|sea_pickle|.*coral.*|sugar_cane|reeds|cactus|cactus_flower|bamboo|bamboo_sapling|sweet_berry_bush|cocoa',
    'dandelion|golden_dandelion|poppy|blue_orchid|allium|azure_bluet|.*_tulip|oxeye_daisy|cornflower|lily_of_the_valley|sunflower|lilac|rose_bush|peony|pink_petals|wildflowers|yellow_flower|red_flower|(open|closed)_eyeblossom',
    '.*mushroom.*|mushroom_stem|.*_fungus|.*_roots|nether_sprouts|(weeping|twisting)_vines.*|pumpkin|melon|cobweb|web|bee_nest|sapling|.*_sapling|mangrove_propagule|turtle_egg|sniffer_egg|frogspawn',
  ].join('|')})$`,
);

/** Blocks that are everywhere. Their places aren't kept. */
const COMMON =
  /^(air|cave_air|void_air|stone|deepslate|dirt|grass_block|granite|diorite|andesite|tuff|(red_)?sand|(red_)?sandstone|gravel|bedrock|water|flowing_water|netherrack|.*leaves2?|grass|short_grass|tall_?grass|fern|snow|snow_layer|seagrass|tall_seagrass|kelp.*|basalt|blackstone|end_stone|calcite|.*terracotta)$/;

/** Blocks that people build but that one can walk through. */
const SMALL_BUILT =
  /torch|rail|carpet|sign|wire|lever|button|plate|banner|repeater|comparator|tripwire|string|farmland|flower_pot|candle|^(wheat|carrots|potatoes|beetroots|nether_wart|melon_stem|pumpkin_stem|attached_.*_stem|torchflower_crop|pitcher_crop)$/;

const LOG = /(_log|^log2?|(crimson|warped)_stem)$/;
const LEAVES = /leaves2?$/;
const AIR = /^(air|cave_air|void_air)$/;
const DOOR = /(_door|^wooden_door|fence_gate)$/;

export const isNatural = (name: string): boolean => NATURAL.test(name);
export const isCommon = (name: string): boolean => COMMON.test(name);
export const isLog = (name: string): boolean => LOG.test(name) && !name.startsWith('stripped');
export const isLeaves = (name: string): boolean => LEAVES.test(name);
export const isAir = (name: string): boolean => AIR.test(name);
/** Whether it opens by hand, unlike iron doors. */
export const isDoor = (name: string): boolean => DOOR.test(name) && !name.startsWith('iron');
export const isBed = (name: string): boolean => /(^|_)bed$/.test(name);

/** Whether people have made it, trees aside. `boundingBox` is "empty" if one can walk through. */
export const isMade = ({ name, boundingBox }: { name: string; boundingBox: string }): boolean =>
  !isNatural(name) && !isLog(name) && (boundingBox === 'block' || SMALL_BUILT.test(name));

/** Returns "oak log" for "oak_log". */
export const plain = (name: string): string => name.replaceAll('_', ' ');
