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
  // A number at the very end may lack digits.
  let end = /\d$/.test(text) ? text.lastIndexOf(',') : text.length;
  while (end > 0) {
    const object = parseObjectText(`${text.slice(0, end)}}`);
    if (object) return object;
    end = text.lastIndexOf(',', end - 1);
  }
  return {};
}
