/** A wiki that is searched directly, and read through its API. */
export interface Wiki {
  name: string;
  host: string;
  /** The part of a page's path before the title. */
  articlePath: string;
  apiPath: string;
  /** Matches queries about this wiki's game. */
  match?: RegExp;
}

const wiki = (
  name: string,
  host: string,
  match?: RegExp,
  { articlePath = '/wiki/', apiPath = '/api.php' } = {},
): Wiki => ({ name, host, articlePath, apiPath, match });

const AT_W = { articlePath: '/w/' };

/** Only the first two matches are asked, so games within a platform come before it. */
const GAME_WIKIS: readonly Wiki[] = [
  wiki(
    'Minecraft Wiki',
    'minecraft.wiki',
    /\b(minecraft|mc|nether|netherite|redstone|creeper|ender|enderman|ender dragon)\b/i,
    AT_W,
  ),
  wiki(
    'VALORANT Wiki',
    'valorant.fandom.com',
    /\b(valorant|vandal|phantom|radiant)\b|\bagents?\b(?=.*\b(riot|valorant)\b)/i,
  ),
  wiki(
    'League of Legends Wiki',
    'wiki.leagueoflegends.com',
    /\b(league of legends|lol|summoner'?s rift)\b/i,
    { articlePath: '/en-us/', apiPath: '/en-us/api.php' },
  ),
  wiki('Terraria Wiki', 'terraria.wiki.gg', /\bterraria\b/i),
  wiki('Stardew Valley Wiki', 'stardewvalleywiki.com', /\bstardew\b/i, {
    articlePath: '/',
    apiPath: '/mediawiki/api.php',
  }),
  wiki("Don't Starve Wiki", 'dontstarve.wiki.gg', /\b(don'?t starve|dst)\b/i),
  wiki(
    'Old School RuneScape Wiki',
    'oldschool.runescape.wiki',
    /\b(osrs|old ?school runescape)\b/i,
    AT_W,
  ),
  wiki('RuneScape Wiki', 'runescape.wiki', /\brunescape\b(?!.*\bold ?school\b)/i, AT_W),
  wiki('Fortnite Wiki', 'fortnite.fandom.com', /\bfortnite\b/i),
  wiki('Genshin Impact Wiki', 'genshin-impact.fandom.com', /\bgenshin\b/i),
  wiki('Honkai: Star Rail Wiki', 'honkai-star-rail.fandom.com', /\b(star rail|hsr)\b/i),
  wiki('Hollow Knight Wiki', 'hollowknight.wiki', /\b(hollow knight|silksong)\b/i, AT_W),
  wiki('Bulbapedia', 'bulbapedia.bulbagarden.net', /\bpok[eé]mon\b/i, { apiPath: '/w/api.php' }),
  wiki('Zelda Wiki', 'zelda.fandom.com', /\b(zelda|tears of the kingdom|breath of the wild)\b/i),
  wiki('Factorio Wiki', 'wiki.factorio.com', /\bfactorio\b/i, { articlePath: '/' }),
  wiki('Blox Fruits Wiki', 'blox-fruits.fandom.com', /\bblox ?fruits?\b/i),
  wiki('Grow a Garden Wiki', 'growagarden.fandom.com', /\bgrow a garden\b/i),
  wiki('Adopt Me! Wiki', 'adoptme.fandom.com', /\badopt me\b/i),
  wiki('Brookhaven Wiki', 'official-brookhaven.fandom.com', /\bbrookhaven\b/i),
  wiki('Roblox Wiki', 'roblox.fandom.com', /\broblox\b/i),
  wiki('Counter-Strike Wiki', 'counterstrike.fandom.com', /\b(counter-?strike|cs2|csgo|cs:go)\b/i),
  wiki('Overwatch Wiki', 'overwatch.fandom.com', /\boverwatch\b/i),
  wiki('Apex Legends Wiki', 'apexlegends.wiki.gg', /\bapex legends\b|\bapex\b(?=.*\blegend)/i),
  wiki('Deep Rock Galactic Wiki', 'deeprockgalactic.wiki.gg', /\bdeep rock\b/i),
];

export const WIKIPEDIA = wiki('Wikipedia', 'en.wikipedia.org', undefined, {
  apiPath: '/w/api.php',
});

export function wikiFor(host: string): Wiki | undefined {
  const bare = host.toLowerCase().replace(/^www\./, '');
  return [...GAME_WIKIS, WIKIPEDIA].find((wiki) => wiki.host === bare);
}

export const wikisForQuery = (query: string): Wiki[] =>
  GAME_WIKIS.filter(({ match }) => match?.test(query));

const TIME_WORDS = /\b(most recent|latest|recent|currently|current|newest|new|now|today)\b/gi;

/** Removes the game's name, which is on every page, and words such as "latest". */
export function wikiQuery({ match }: Wiki, query: string): string {
  const rest = (match ? query.replace(match, ' ') : query)
    .replace(TIME_WORDS, ' ')
    .replace(/\s+/g, ' ')
    .trim();
  return rest.length >= 3 ? rest : query;
}

export const wikiArticleUrl = ({ host, articlePath }: Wiki, title: string): string =>
  `https://${host}${articlePath}${encodeURIComponent(title.replaceAll(' ', '_'))
    .replaceAll('%3A', ':')
    .replaceAll('%2F', '/')}`;

/** Returns the title of the article at an address. Without a `wiki`, tries the usual paths. */
export function wikiTitleFromUrl(address: string, wiki?: Wiki): string | undefined {
  if (!URL.canParse(address)) return undefined;
  const path = new URL(address).pathname;
  for (const articlePath of wiki ? [wiki.articlePath] : ['/wiki/', '/w/']) {
    const rest = path.startsWith(articlePath) ? path.slice(articlePath.length) : '';
    const isArticle = articlePath === '/' ? !rest.includes('/') : !rest.startsWith('Special:');
    if (rest.endsWith('.php')) return undefined;
    if (rest && isArticle) return safeDecode(rest).replaceAll('_', ' ');
  }
  return undefined;
}

export function safeDecode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
