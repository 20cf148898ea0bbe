import { type Message, msg } from '../i18n/message';

/** The places of Stardew Valley, by the game's names for their maps. */
const PLACES: Readonly<Record<string, Message>> = {
  AbandonedJojaMart: msg('In the abandoned JojaMart'),
  AdventureGuild: msg("In the adventurers' guild"),
  AnimalShop: msg("At Marnie's ranch"),
  ArchaeologyHouse: msg('In the museum'),
  Backwoods: msg('In the backwoods'),
  Barn: msg('In the barn'),
  BathHouse_Entry: msg('In the bathhouse'),
  BathHouse_MensLocker: msg('In the bathhouse'),
  BathHouse_Pool: msg('In the bathhouse'),
  BathHouse_WomensLocker: msg('In the bathhouse'),
  Beach: msg('On the beach'),
  BeachNightMarket: msg('At the night market'),
  Blacksmith: msg("At the blacksmith's"),
  BoatTunnel: msg("At Willy's boat"),
  BugLand: msg('In the mutant bug lair'),
  BusStop: msg('At the bus stop'),
  Cabin: msg('In the cabin'),
  Caldera: msg("In the volcano's crater"),
  CaptainRoom: msg('In the shipwreck'),
  Cellar: msg('In the cellar'),
  Club: msg('In the casino'),
  CommunityCenter: msg('In the community center'),
  Coop: msg('In the coop'),
  Desert: msg('In the desert'),
  DesertFestival: msg('At the desert festival'),
  ElliottHouse: msg("In Elliott's house"),
  Farm: msg('On the farm'),
  FarmCave: msg('In the farm cave'),
  FarmHouse: msg('In the farmhouse'),
  FishShop: msg('In the fish shop'),
  Forest: msg('In the forest'),
  Greenhouse: msg('In the greenhouse'),
  HaleyHouse: msg("In Haley's house"),
  HarveyRoom: msg("In Harvey's room"),
  Hospital: msg('In the clinic'),
  IslandEast: msg('In the east of the island'),
  IslandFarmCave: msg('In a cave on the island'),
  IslandFarmHouse: msg('In the island farmhouse'),
  IslandFieldOffice: msg('In the island field office'),
  IslandHut: msg("In Leo's hut"),
  IslandNorth: msg('In the north of the island'),
  IslandNorthCave1: msg('In a cave on the island'),
  IslandShrine: msg('At the island shrine'),
  IslandSouth: msg('In the south of the island'),
  IslandSouthEast: msg('In the southeast of the island'),
  IslandSouthEastCave: msg('In a cave on the island'),
  IslandWest: msg('In the west of the island'),
  IslandWestCave1: msg('In a cave on the island'),
  JojaMart: msg('In JojaMart'),
  JoshHouse: msg("In Alex's house"),
  LeahHouse: msg("In Leah's house"),
  LeoTreeHouse: msg("In Leo's tree house"),
  LewisBasement: msg("In the mayor's basement"),
  ManorHouse: msg("In the mayor's house"),
  MasteryCave: msg('In the mastery cave'),
  MermaidHouse: msg('On the mermaid boat'),
  Mine: msg('In the mine'),
  Mountain: msg('On the mountain'),
  MovieTheater: msg('In the movie theater'),
  QiNutRoom: msg("In Mr. Qi's walnut room"),
  Railroad: msg('At the railroad'),
  Saloon: msg('In the saloon'),
  SamHouse: msg("In Sam's house"),
  SandyHouse: msg("In Sandy's shop"),
  ScienceHouse: msg("In the carpenter's house"),
  SebastianRoom: msg("In Sebastian's room"),
  SeedShop: msg("In Pierre's shop"),
  Sewer: msg('In the sewers'),
  Shed: msg('In the shed'),
  SkullCave: msg('In the skull cavern'),
  'Slime Hutch': msg('In the slime hutch'),
  Submarine: msg('In the submarine'),
  Summit: msg('On the summit'),
  Sunroom: msg("In Caroline's sunroom"),
  // Festivals and scenes have a map of their own.
  Temp: msg('At an event'),
  Tent: msg("In Linus's tent"),
  Town: msg('In town'),
  Trailer: msg("In Pam's trailer"),
  Trailer_Big: msg("In Pam's house"),
  Tunnel: msg('In the tunnel'),
  UndergroundMine77377: msg('In the quarry mine'),
  WitchHut: msg("In the witch's hut"),
  WitchSwamp: msg("In the witch's swamp"),
  WitchWarpCave: msg("In the cave to the witch's swamp"),
  WizardHouse: msg("In the wizard's tower"),
  WizardHouseBasement: msg("In the wizard's tower"),
  Woods: msg('In the secret woods'),
};

/** The mine's levels below this one are those of the skull cavern. */
const MINE_DEPTH = 120;

interface Place {
  /** The text, such as "On the farm". */
  copy: Message;
  /** The values of the text's placeholders. */
  values: { level?: number; place?: string };
}

/** Returns where somebody is who is on this map. */
export function placeOf(map: string): Place {
  // The size of a building is part of its name, and the cellars of cabins have numbers.
  const copy = PLACES[map] ?? PLACES[map.replace(/^(Big|Deluxe|Log|Plank|Stone) |\d+$/g, '')];
  if (copy) return { copy, values: {} };
  const [, dungeon, digits] = /^(UndergroundMine|VolcanoDungeon)(\d+)$/.exec(map) ?? [];
  const level = Number(digits);
  if (dungeon === 'VolcanoDungeon')
    return { copy: msg('On level {level} of the volcano'), values: { level } };
  if (level > MINE_DEPTH)
    return {
      copy: msg('On level {level} of the skull cavern'),
      values: { level: level - MINE_DEPTH },
    };
  if (dungeon) return { copy: msg('On level {level} of the mine'), values: { level } };
  return { copy: msg('In the {place}'), values: { place: wordsOf(map) } };
}

/** Returns "ridge village" for "Custom_RidgeVillage", a place of a mod. */
export const wordsOf = (map: string): string =>
  map
    .replace(/^Custom_/, '')
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .replaceAll('_', ' ')
    .toLowerCase();

export const MAPS: readonly string[] = Object.keys(PLACES);
