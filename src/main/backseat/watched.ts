/** What the user watches, guessed from the window's title. The title itself is never sent. */
export type Watched =
  { kind: 'game'; game: string } | { kind: 'video' | 'browser' | 'other' | 'unknown' };

const SCREEN = /^(?:entire screen|(?:screen|display) \d+|built-in.*display|整个屏幕|屏幕 ?\d+)$/;
const VIDEO =
  /(?<!\w)(?:youtube|netflix|twitch|disney\+|prime video|crunchyroll|plex|hulu|hbo max|vlc media player|bilibili)(?!\w)/;
const BROWSER = /\b(?:chrome|chromium|safari|firefox|edge|opera|brave|arc|vivaldi)\b/;

/** The first match counts. */
const GAMES: Readonly<Record<string, RegExp>> = {
  minecraft_dungeons: /\bminecraft dungeons\b/,
  minecraft: /^minecraft\b|\bminecraft(?:\* ?\d| (?:java|bedrock|launcher)\b)/,
  roblox: /^roblox\b/,
  fortnite: /^fortnite\b/,
  valorant: /^valorant\b/,
  league_of_legends: /\bleague of legends\b/,
  counter_strike: /\bcounter-strike\b|^cs2$/,
  dota_2: /^dota 2\b/,
  apex_legends: /^apex legends\b/,
  overwatch: /^overwatch\b/,
  marvel_rivals: /^marvel rivals\b/,
  genshin_impact: /^genshin impact\b|^原神$/,
  honkai_star_rail: /^honkai: star rail\b|^崩坏：星穹铁道$/,
  zenless_zone_zero: /^zenless zone zero\b|^绝区零$/,
  wuthering_waves: /^wuthering waves\b|^鸣潮$/,
  rocket_league: /^rocket league\b/,
  pubg: /^pubg\b|\bplayerunknown's battlegrounds\b/,
  call_of_duty: /^call of duty\b/,
  rainbow_six_siege: /\brainbow six\b/,
  destiny_2: /^destiny 2\b/,
  the_finals: /^the finals\b/,
  deadlock: /^deadlock$/,
  helldivers_2: /^helldivers 2\b/,
  elden_ring: /^elden ring\b/,
  baldurs_gate_3: /^baldur's gate 3\b/,
  cyberpunk_2077: /^cyberpunk 2077\b/,
  gta_v: /^grand theft auto v\b/,
  red_dead_redemption_2: /^red dead redemption 2\b/,
  the_sims_4: /^the sims 4\b/,
  stardew_valley: /^stardew valley\b/,
  dont_starve_together: /^don't starve together\b/,
  terraria: /^terraria\b/,
  valheim: /^valheim\b/,
  palworld: /^palworld\b/,
  rust: /^rust$/,
  ark: /^ark: survival (?:ascended|evolved)\b/,
  satisfactory: /^satisfactory\b/,
  factorio: /^factorio\b/,
  rimworld: /^rimworld\b/,
  subnautica: /^subnautica\b/,
  lethal_company: /^lethal company\b/,
  repo: /^r\.e\.p\.o\.?$/,
  phasmophobia: /^phasmophobia\b/,
  content_warning: /^content warning\b/,
  among_us: /^among us\b/,
  dead_by_daylight: /^dead ?by ?daylight\b/,
  fall_guys: /^fall guys\b/,
  sea_of_thieves: /^sea of thieves\b/,
  warframe: /^warframe\b/,
  escape_from_tarkov: /^escape ?from ?tarkov\b/,
  world_of_warcraft: /^world of warcraft\b/,
  final_fantasy_xiv: /^final fantasy xiv\b/,
  path_of_exile: /^path of exile\b/,
  diablo: /^diablo (?:iv|iii|immortal)\b/,
  hearthstone: /^hearthstone\b/,
  monster_hunter: /^monster hunter\b/,
  hollow_knight: /^hollow knight\b/,
  hades: /^hades(?: ii)?$/,
  hogwarts_legacy: /^hogwarts legacy\b/,
  black_myth_wukong: /^black myth: wukong\b/,
  geometry_dash: /^geometry dash\b/,
  osu: /^osu!/,
  the_binding_of_isaac: /\bbinding of isaac\b/,
  cult_of_the_lamb: /^cult of the lamb\b/,
  slay_the_spire: /^slay the spire\b/,
  balatro: /^balatro\b/,
  euro_truck_simulator_2: /^euro truck simulator 2\b/,
  pokemon: /\bpok[eé]mon\b/,
};

const normalizeTitle = (title: string): string =>
  title.replace(/[™®©]/g, '').replace(/\s+/g, ' ').trim().toLowerCase();

export function classifyWatched(title = ''): Watched {
  const name = normalizeTitle(title);
  if (!name || SCREEN.test(name)) return { kind: 'unknown' };
  if (VIDEO.test(name)) return { kind: 'video' };
  if (BROWSER.test(name)) return { kind: 'browser' };
  const game = Object.keys(GAMES).find((id) => GAMES[id]?.test(name));
  return game ? { kind: 'game', game } : { kind: 'other' };
}

/** Counts what the user watched during a share. */
export class WatchedTally {
  private readonly seen = new Map<string, { watched: Watched; times: number }>();

  note(title: string | undefined): void {
    const watched = classifyWatched(title);
    if (watched.kind === 'unknown') return;
    const key = watched.kind === 'game' ? `game:${watched.game}` : watched.kind;
    const entry = this.seen.get(key) ?? { watched, times: 0 };
    entry.times++;
    this.seen.set(key, entry);
  }

  /** Returns what was seen most. In a tie, a game wins, otherwise what came first. */
  top(): Watched {
    const weight = ({ watched, times }: { watched: Watched; times: number }) =>
      times + (watched.kind === 'game' ? 0.5 : 0);
    const [most] = [...this.seen.values()].sort((a, b) => weight(b) - weight(a));
    return most?.watched ?? { kind: 'unknown' };
  }
}

/** Describes it for analytics. A game that the user picked counts more than any title. */
export function watchedProps(picked: string | undefined, watched: Watched) {
  if (picked) return { game: picked, game_source: 'tile', watched_kind: 'game' };
  if (watched.kind !== 'game') return { watched_kind: watched.kind };
  return { game: watched.game, game_source: 'title', watched_kind: 'game' };
}
