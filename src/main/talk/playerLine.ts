import { cutAtWord, QUOTES } from './planLine';

const LINE_CHARS = 60;
const LINE_MAX_CHARS = 90;
const CLAUSE_MIN_CHARS = 8;

/** Removed from lines: they stay on the home screen for days, and would be wrong tomorrow. */
const DAY = String.raw`(?:tomorrow|tonight|tmrw?)\b(?!['’]s)(?:\s+(?:morning|night|evening))?`;
const DAY_WITHIN = new RegExp(String.raw`,?\s+(?:(?:by|for|until|on)\s+)?${DAY}`, 'gi');
const TIME = 'next time|later today|later|today|this (?:morning|afternoon|evening|weekend)';
const TIME_AT_END = new RegExp(String.raw`,?\s+(?:${TIME})\s*$`, 'i');
const TIME_AT_START = new RegExp(String.raw`^(?:${TIME}|${DAY})\s*[,:]?\s+`, 'i');

const clean = (line: string) =>
  line
    .replace(QUOTES, '')
    .replace(DAY_WITHIN, '')
    .replace(TIME_AT_END, '')
    .replace(TIME_AT_START, '')
    .replace(/\s+(?=[,.!?])/g, '')
    .replace(/\s+/g, ' ')
    .replace(/^[\s,;:-]+|[\s,;:.。-]+$/g, '');

/** Returns a next step as the home screen shows it, or `null` if it is empty. */
export function normalizePlayerLine(raw: unknown): string | null {
  if (typeof raw !== 'string') return null;
  let line = raw.replace(/\s+/g, ' ').trim();
  for (let pass = 0; pass < 4; pass++) line = clean(line);
  if (line.length > LINE_CHARS) line = firstClause(line);
  if (line.length > LINE_MAX_CHARS) {
    line = `${cutAtWord(line, LINE_MAX_CHARS - 1)
      .replace(/[\s,;:-]+$/, '')
      .replace(/ (?:and|or|with|to|the|a|an|of|for)$/i, '')}…`;
  }
  return line ? line.replace(/^[a-z]/, (letter) => letter.toUpperCase()) : null;
}

function firstClause(line: string): string {
  for (const { index } of line.matchAll(/\s*;\s|,?\s(?:and )?then\s|\s[-–—]\s/g)) {
    const head = line.slice(0, index).replace(/[\s,]+$/, '');
    if (head.length >= CLAUSE_MIN_CHARS) return head;
  }
  return line;
}

export interface LineNames {
  character: string | null;
  /** All names of the player. */
  players: readonly string[];
}

const SELF_NOTE =
  /^(?:ask|remember|remind|find out|follow up|don['’]?t forget|check (?:in|if|whether|how)|see (?:how|if|whether))\b/i;

/** Returns the line, or `null` if it isn't fit for the player to read. */
export function acceptPlayerLine(raw: unknown, { character, players }: LineNames): string | null {
  const line = normalizePlayerLine(raw);
  if (!line) return null;
  const ownName = character?.trim().toLowerCase() ?? '';
  const others = players.filter((name) => name.trim() && name.trim().toLowerCase() !== ownName);
  const isRefused =
    ['the player', ...others].some((name) => holdsWord(line, name)) ||
    /\b(?:I|me|my|myself|we|us|our|ours)\b/i.test(line) ||
    (SELF_NOTE.test(line) &&
      !(ownName && holdsWord(line.split(' ').slice(0, 5).join(' '), ownName)));
  return isRefused ? null : line;
}

function holdsWord(text: string, word: string): boolean {
  const escaped = word.trim().replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  return new RegExp(`(?<![\\p{L}\\p{N}_])${escaped}(?![\\p{L}\\p{N}_])`, 'iu').test(text);
}
