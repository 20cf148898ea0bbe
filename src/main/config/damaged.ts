import { parseObjectText } from '#shared/json';

const STRING = /"(?:[^"\\\r\n]|\\.)*"/;
const BOOLEAN = /(?:true|false)\b/;
/** Requires the character after the number, since a truncated number is wrong. */
const NUMBER = /\d{1,15}(?=\s*[,}\r\n])/;
const LIST = /\[[^\]]*\]/;

/** Settings that identify the user, their progress, and choices that no default can restore. */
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

/** Returns the identity keys that can still be read from a damaged text. */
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

/** Returns the top-level keys that are complete before the damage. */
export function keysBeforeDamage(text: string): Record<string, unknown> {
  const ends = endsOfKeys(text);
  let best: Record<string, unknown> = {};
  // Binary search: text that parses up to one key parses up to earlier ones.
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

/** Returns where each top-level key may end. Only valid before the damage. */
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
  // A number at the very end may be truncated.
  return /\d$/.test(text) ? ends : [...ends, text.length];
}
