/** Places whose name in the game would be wrong after "in the". */
const PHRASES: Readonly<Record<string, string>> = {
  AdventureGuild: "in the adventurers' guild",
  ArchaeologyHouse: 'in the museum',
  Beach: 'on the beach',
  BeachNightMarket: 'at the night market',
  Blacksmith: "at the blacksmith's",
  BusStop: 'at the bus stop',
  Club: 'in the casino',
  DesertFestival: 'at the desert festival',
  ElliottHouse: "in Elliott's house",
  Farm: 'on the farm',
  HaleyHouse: "in Haley's house",
  HarveyRoom: "in Harvey's room",
  IslandEast: 'in the east of the island',
  IslandNorth: 'in the north of the island',
  IslandSouth: 'in the south of the island',
  IslandSouthEast: 'in the southeast of the island',
  IslandWest: 'in the west of the island',
  JojaMart: 'in JojaMart',
  JoshHouse: "in Alex's house",
  LeahHouse: "in Leah's house",
  LeoTreeHouse: "in Leo's tree house",
  Mountain: 'on the mountain',
  Railroad: 'at the railroad',
  SamHouse: "in Sam's house",
  SandyHouse: "in Sandy's shop",
  ScienceHouse: "in the carpenter's house",
  SebastianRoom: "in Sebastian's room",
  Summit: 'on the summit',
  Town: 'in town',
  Trailer_Big: "in Pam's house",
  UndergroundMine77377: 'in the quarry mine',
};

/** The mine's levels below this one are those of the skull cavern. */
const MINE_DEPTH = 120;

/** Returns "on the farm" for "Farm". */
export function locationPhrase(map: string): string {
  const known = PHRASES[map];
  if (known) return known;
  const [, dungeon, digits] = /^(UndergroundMine|VolcanoDungeon)(\d+)$/.exec(map) ?? [];
  const level = Number(digits);
  if (dungeon === 'VolcanoDungeon') return `on level ${level} of the volcano`;
  if (level > MINE_DEPTH) return `on level ${level - MINE_DEPTH} of the skull cavern`;
  if (dungeon) return `on level ${level} of the mine`;
  const words = map.replace(/^Custom_/, '').replace(/([a-z])([A-Z])/g, '$1 $2');
  return `in the ${words.replaceAll('_', ' ').toLowerCase()}`;
}

/** Returns "the farm" for "Farm". */
export const placeName = (map: string): string => locationPhrase(map).replace(/^\w+ /, '');

/** Returns which of these maps has this name, with or without "the". */
export const mapCalled = (name: string, maps = Object.keys(PHRASES)): string | undefined =>
  maps.find((map) => bare(placeName(map)) === bare(name));

const bare = (name: string) => name.toLowerCase().replace('’', "'").replace(/^the /, '');
