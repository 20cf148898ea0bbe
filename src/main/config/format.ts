import { isDeepStrictEqual } from 'node:util';
import { type UserConfig, UserConfigSchema } from '#shared/config';

type RawConfig = Record<string, unknown>;

export interface ParsedConfig {
  config: UserConfig;
  /** The object in the file, including keys that this build doesn't know or can't read. */
  raw: RawConfig;
  /** Keys with an invalid value. `config` has their default instead. */
  salvaged: (keyof UserConfig)[];
  /** The web search key, if it is stored only in this file. */
  keyOnlyInFile?: string;
}

const CONFIG_SCHEMA_VERSION = 1;

/** Each converts an older file to its version. They run at every read. */
const CONFIG_MIGRATIONS: { version: number; migrate: (raw: RawConfig) => RawConfig }[] = [
  // Version 1 introduced the version number.
  { version: 1, migrate: (raw) => raw },
];

export const DEFAULT_CONFIG: Readonly<UserConfig> = UserConfigSchema.parse({});
const KNOWN_KEYS = UserConfigSchema.keyof().options;
const isKnown = (key: string) => Object.hasOwn(UserConfigSchema.shape, key);

function schemaVersionOf({ schema_version: version }: RawConfig): number {
  return Number.isInteger(version) && Number(version) >= 0 ? Number(version) : 0;
}

function migrateRawConfig(raw: RawConfig): RawConfig {
  const from = schemaVersionOf(raw);
  const migrated = CONFIG_MIGRATIONS.filter(({ version }) => version > from).reduce(
    (config, { migrate }) => migrate(config),
    raw,
  );
  return { ...migrated, schema_version: Math.max(from, CONFIG_SCHEMA_VERSION) };
}

/** Parses the settings, and replaces only invalid ones by their defaults. */
export function parseConfigLenient(input: RawConfig): ParsedConfig {
  const raw = migrateRawConfig(input);
  const parsed = UserConfigSchema.safeParse(raw);
  if (parsed.success) return { config: parsed.data, raw, salvaged: [] };

  const bad = new Set(parsed.error.issues.map(({ path }) => path[0]));
  const sound = Object.entries(raw).filter(([key]) => !bad.has(key));
  return {
    config: UserConfigSchema.parse(Object.fromEntries(sound)),
    raw,
    salvaged: KNOWN_KEYS.filter((key) => bad.has(key)),
  };
}

/**
 * Returns the file's text for `next`. `base` is the previous read: its unknown keys are kept. So
 * are unreadable keys from a newer build, unless their value has changed.
 */
export function serializeConfig(next: UserConfig, base?: ParsedConfig): string {
  const { config, raw, salvaged, keyOnlyInFile } = base ?? { config: next, raw: {}, salvaged: [] };
  const version = Math.max(CONFIG_SCHEMA_VERSION, schemaVersionOf(raw));
  const unread =
    version > CONFIG_SCHEMA_VERSION
      ? salvaged.filter((key) => isDeepStrictEqual(next[key], config[key]))
      : [];
  const keptEntries = Object.entries(raw).filter(
    ([key]) => !isKnown(key) || (unread as string[]).includes(key),
  );
  const stored = {
    ...next,
    ...Object.fromEntries(keptEntries),
    schema_version: version,
    // Written here only if the secret storage has refused it.
    web_search_api_key: keyOnlyInFile,
  };
  return `${JSON.stringify(stored, null, 2)}\n`;
}
