/** Items whose name differs from their id in Don't Starve Together. */
const NAMES: Readonly<Record<string, string>> = {
  cutgrass: 'Cut Grass',
  goldnugget: 'Gold Nugget',
  berries_cooked: 'Roasted Berries',
  carrot_cooked: 'Roasted Carrot',
  seeds_cooked: 'Toasted Seeds',
  smallmeat: 'Morsel',
  cookedsmallmeat: 'Cooked Morsel',
  cookedmeat: 'Cooked Meat',
  monstermeat: 'Monster Meat',
  cookedmonstermeat: 'Cooked Monster Meat',
  redcap: 'Red Cap',
  greencap: 'Green Cap',
  bluecap: 'Blue Cap',
  spidergland: 'Spider Gland',
  pigskin: 'Pig Skin',
  beefalowool: 'Beefalo Wool',
  cutstone: 'Cut Stone',
  hambat: 'Ham Bat',
  birdtrap: 'Bird Trap',
  fishingrod: 'Fishing Rod',
  strawhat: 'Straw Hat',
  footballhat: 'Football Helmet',
  armorwood: 'Log Suit',
  armorgrass: 'Grass Suit',
  bedroll_straw: 'Straw Roll',
  bedroll_furry: 'Fur Roll',
  firepit: 'Fire Pit',
  researchlab: 'Science Machine',
  treasurechest: 'Chest',
  butterflywings: 'Butterfly Wings',
  lightbulb: 'Light Bulb',
  poop: 'Manure',
  ash: 'Ashes',
  bandage: 'Honey Poultice',
  healingsalve: 'Healing Salve',
  books: 'Book',
  book_birds: 'Birds of the World',
  book_horticulture: 'Applied Horticulture',
  book_sleep: 'Sleepytime Stories',
  book_brimstone: 'The End is Nigh',
  book_tentacles: 'On Tentacles',
  cane: 'Walking Cane',
  featherhat: 'Feather Hat',
  feather_crow: 'Jet Feather',
  feather_robin: 'Crimson Feather',
  houndstooth: "Hound's Tooth",
  boneshard: 'Bone Shards',
  redgem: 'Red Gem',
  bluegem: 'Blue Gem',
  purplegem: 'Purple Gem',
  livinglog: 'Living Log',
  pinecone: 'Pine Cone',
  acorn: 'Birchnut',
  dug_grass: 'Grass Tuft',
  dug_sapling: 'Sapling',
  dug_berrybush: 'Berry Bush',
};

/** Returns the name of an item, such as "Cut Grass" for "cutgrass". */
export function dstItemLabel(id = ''): string {
  const known = id.toLowerCase();
  return (
    NAMES[known] ?? known.replaceAll('_', ' ').replace(/\b[a-z]/g, (first) => first.toUpperCase())
  );
}

/** Returns the id of the item with this name. */
export const dstItemWithLabel = (label: string): string | undefined =>
  Object.keys(NAMES).find((id) => NAMES[id]?.toLowerCase() === label.toLowerCase());
