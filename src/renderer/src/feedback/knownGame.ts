export interface NamedGame {
  id: string;
  name: string;
  /** What else it is called, also in other languages. */
  aliases?: readonly string[];
  /** The companion watches it on the user's screen. */
  backseat?: boolean;
  /** It is made of many games, one of which can be looked up. */
  hasExperiences?: boolean;
}

export interface KnownGame {
  gameId: string;
  name: string;
  backseat: boolean;
  /** Which of the game's experiences the user wrote of. */
  query?: string;
}

/** A word of the user's: how it compares, and where it stands. */
interface Word {
  plain: string;
  /** In the text as it was typed. */
  start: number;
  end: number;
}

/** Where a name was found: its place among all letters, and its first and last word. */
interface Find {
  game: NamedGame;
  at: number;
  words?: { from: number; to: number };
}

/** Words that make another game of the name before them. */
const DIFFERENT_GAME_AFTER: Partial<Record<string, readonly string[]>> = {
  minecraft: ['dungeons', 'legends', 'story', 'earth', 'bedrock', 'pe', 'pocket', 'education'],
};

// biome-ignore format: a table
const FILLER = new Set([
  'a', 'an', 'and', 'by', 'experience', 'for', 'from', 'game', 'games',
  'in', 'of', 'on', 'play', 'playing', 'please', 'the', 'with',
]);
const MAX_QUERY_WORDS = 6;

const WORD = /[\p{L}\p{M}\p{N}'’]+/gu;
const WRITTEN_WITHOUT_SPACES = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u;

function wordsOf(text: string): Word[] {
  return [...text.matchAll(WORD)].flatMap(({ 0: typed, index: start }) => {
    const plain = typed
      .normalize('NFKD')
      .replace(/[\p{M}'’]/gu, '')
      .toLowerCase();
    return plain ? [{ plain, start, end: start + typed.length }] : [];
  });
}

const joined = (words: readonly Word[]) => words.map(({ plain }) => plain).join('');

/** The game that a text names, the first one if there are several. */
export function matchKnownGame(text: string, games: readonly NamedGame[]): KnownGame | null {
  const words = wordsOf(text);
  let best: Find | undefined;
  for (const game of games) {
    for (const name of [game.name, ...(game.aliases ?? [])]) {
      for (const find of findName(name, game, words)) {
        if (!best || isBetter(find, best)) best = find;
      }
    }
  }
  if (!best) return null;
  const { id: gameId, name, backseat = false, hasExperiences } = best.game;
  const query = hasExperiences && best.words && experienceQuery(text, words, best.words);
  return { gameId, name, backseat, ...(query && { query }) };
}

function findName(name: string, game: NamedGame, words: readonly Word[]): Find[] {
  const sought = joined(wordsOf(name));
  if (!sought) return [];
  if (WRITTEN_WITHOUT_SPACES.test(name)) {
    const at = joined(words).indexOf(sought);
    return at < 0 ? [] : [{ game, at }];
  }
  return words.flatMap((_, from) => {
    const to = endOf(sought, words, from);
    if (to === null) return [];
    const next = words[to + 1]?.plain ?? '';
    if (DIFFERENT_GAME_AFTER[game.id]?.includes(next)) return [];
    return [{ game, at: joined(words.slice(0, from)).length, words: { from, to } }];
  });
}

/** The last word of a name that begins with the word `from`, however it is divided into words. */
function endOf(sought: string, words: readonly Word[], from: number): number | null {
  let read = '';
  for (let to = from; to < words.length && sought.startsWith(read); to++) {
    read += words[to]?.plain;
    if (read === sought) return to;
  }
  return null;
}

const lengthOf = ({ words }: Find) => (words ? words.to - words.from : 0);

const isBetter = (one: Find, other: Find) =>
  one.at < other.at || (one.at === other.at && lengthOf(one) > lengthOf(other));

/** What the user wrote around the name, as they typed it. */
function experienceQuery(
  text: string,
  words: readonly Word[],
  { from, to }: { from: number; to: number },
): string | undefined {
  const before = words.slice(0, from);
  const after = words.slice(to + 1);
  const side = after.length >= before.length ? after : before;
  const isTelling = ({ plain }: Word) => !FILLER.has(plain);
  const kept = side.slice(side.findIndex(isTelling), side.findLastIndex(isTelling) + 1);
  if (kept.length > MAX_QUERY_WORDS) return undefined;
  return text.slice(kept[0]?.start, kept.at(-1)?.end ?? 0) || undefined;
}
