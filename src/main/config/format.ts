import { isDeepStrictEqual } from 'node:util';
import { type UserConfig, UserConfigSchema } from '#shared/config';

type RawConfig = Record<string, unknown>;

export interface ParsedConfig {
  config: UserConfig;
  /** The file's own object, with what this build doesn't know or can't read. */
  raw: RawConfig;
  /** The keys whose value was bad, and is the default in `config`. */
  salvaged: (keyof UserConfig)[];
  /** The web search key, while no other place than the file has it. */
  keyOnlyInFile?: string;
}

const CONFIG_SCHEMA_VERSION = 1;

/** Each brings an older file up to its version. They run at every read. */
const CONFIG_MIGRATIONS: { version: number; migrate: (raw: RawConfig) => RawConfig }[] = [
  // Brought the version itself.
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

/** Takes every sound key; no rule spans two of them, so a bad one costs only itself. */
export function parseConfigLenient(input: RawConfig): ParsedConfig {
  const raw = migrateRawConfig(input);
  const whole = UserConfigSchema.safeParse(raw);
  if (whole.success) return { config: whole.data, raw, salvaged: [] };

  const bad = new Set(whole.error.issues.map(({ path }) => path[0]));
  const sound = Object.entries(raw).filter(([key]) => !bad.has(key));
  return {
    config: UserConfigSchema.parse(Object.fromEntries(sound)),
    raw,
    salvaged: KNOWN_KEYS.filter((key) => bad.has(key)),
  };
}

/**
 * The file's text for `next`. From `base`, the read that it follows, it carries over what this
 * build doesn't know, and what it can't read of a newer build's file unless that has changed.
 */
export function serializeConfig(next: UserConfig, base?: ParsedConfig): string {
  const { config, raw, salvaged, keyOnlyInFile } = base ?? { config: next, raw: {}, salvaged: [] };
  const version = Math.max(CONFIG_SCHEMA_VERSION, schemaVersionOf(raw));
  const unread =
    version > CONFIG_SCHEMA_VERSION
      ? salvaged.filter((key) => isDeepStrictEqual(next[key], config[key]))
      : [];
  const carried = Object.entries(raw).filter(
    ([key]) => !isKnown(key) || (unread as string[]).includes(key),
  );
  const out = {
    ...next,
    ...Object.fromEntries(carried),
    schema_version: version,
    // Lives in secret storage, as soon as there is one.
    web_search_api_key: keyOnlyInFile,
  };
  return `${JSON.stringify(out, null, 2)}\n`;
}
