import { type UserConfig } from '#shared/config';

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
export declare const DEFAULT_CONFIG: Readonly<UserConfig>;
/** Takes every sound key; no rule spans two of them, so a bad one costs only itself. */
export declare function parseConfigLenient(input: RawConfig): ParsedConfig;
/**
 * The file's text for `next`. From `base`, the read that it follows, it carries over what this
 * build doesn't know, and what it can't read of a newer build's file unless that has changed.
 */
export declare function serializeConfig(next: UserConfig, base?: ParsedConfig): string;
