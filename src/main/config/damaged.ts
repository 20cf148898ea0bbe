import { parseObjectText } from '#shared/json';

const STRING = /"(?:[^"\\\r\n]|\\.)*"/;
const BOOLEAN = /(?:true|false)\b/;
/** One that is cut off could be any number, so what ends it has to be there too. */
const NUMBER = /\d{1,15}(?=\s*[,}\r\n])/;
const LIST = /\[[^\]]*\]/;

/** What tells whose profile this is, how far they came, and what a default could not bring back. */
const IDENTITY_KEYS: [value: RegExp, keys: string[]][] = [
  [
    STRING,
    [
      'preferred_name',
      'mc_username',
      'ai_backend_kind',
      'ai_backend_kind_source',
      'ui_language',
      'analytics_install_id',
      'provider',
    ],
  ],
  [
    BOOLEAN,
    [
      'analytics_opt_out',
      'advanced_updates',
      'has_been_welcomed',
      'added_defaults_backfilled',
      'defaults_to_world_migrated',
      'total_playtime_backfilled',
    ],
  ],
  [NUMBER, ['total_playtime_ms']],
  [LIST, ['added_world_ids', 'added_default_ids', 'removed_default_ids']],
];

/** The identity keys that a text still shows, however damaged it is. */
export function extractIdentityKeys(text: string): Record<string, unknown> {
  const found: Record<string, unknown> = {};
  for (const [value, keys] of IDENTITY_KEYS) {
    for (const key of keys) {
      const [member] = new RegExp(`"${key}"\\s*:\\s*${value.source}`).exec(text) ?? [];
      const read = parseObjectText(`{${member}}`)?.[key];
      const mixed = Array.isArray(read) && read.some((entry) => typeof entry !== 'string');
      if (read !== undefined && !mixed) found[key] = read;
    }
  }
  return found;
}

/** The keys that come whole before the place where a text breaks off or stops making sense. */
export function keysBeforeDamage(text: string): Record<string, unknown> {
  const ends = endsOfKeys(text);
  let best: Record<string, unknown> = {};
  // If a text makes sense up to one end, it does up to all before.
  let [first, last] = [0, ends.length - 1];
  while (first <= last) {
    const middle = (first + last) >> 1;
    const object = parseObjectText(`${text.slice(0, ends[middle])}}`);
    if (object) best = object;
    if (object) first = middle + 1;
    else last = middle - 1;
  }
  return best;
}

/** The places where a top-level key may have ended, as long as the text makes sense. */
function endsOfKeys(text: string): number[] {
  const ends: number[] = [];
  let depth = 0;
  let quoted = false;
  for (let i = 0; i < text.length; i++) {
    const char = text[i];
    if (char === '"') quoted = !quoted;
    else if (quoted) i += char === '\\' ? 1 : 0;
    else if (char === '{' || char === '[') depth++;
    else if (char === '}' || char === ']') depth--;
    else if (char === ',' && depth === 1) ends.push(i);
  }
  // A number at the very end may lack digits.
  return /\d$/.test(text) ? ends : [...ends, text.length];
}
