import { mkdir } from 'node:fs/promises';
import { dirname } from 'node:path';
import { isDeepStrictEqual } from 'node:util';
import { type UserConfig, UserConfigSchema } from '#shared/config';
import { Listeners } from '../service/listeners';
import { logger } from '../service/log';
import { writeFileDurable } from '../storage/durable';
import { withFileLock } from '../storage/fileLock';
import { noteUsable } from '../storage/troubles';
import { backupPathOf, configPathOf, copyBeforeReset, moveAside, RESET_PREFIX } from './copies';
import { serializeConfig } from './format';
import { type ConfigRead, heldConfigs, readConfig } from './reading';
import { storeWebSearchKey, withoutWebSearchKey } from './webSearchKey';

type Mutate = (config: UserConfig) => UserConfig;

interface Change {
  mutate: Mutate;
  resolve: (written: UserConfig) => void;
  reject: (error: unknown) => void;
}

/**
 * The content of intact files, by path. Damaged files aren't cached, so that each read notices a
 * repair by hand. Other edits by hand are noticed by the next change.
 */
const cache = new Map<string, UserConfig>();

/** Changes that wait for the file's lock. They share one write. */
const waiting = new Map<string, Change[]>();

const changed = new Listeners<{ before: UserConfig; config: UserConfig }>('settings changed');

/** Calls `listener` when one of these settings changes in the open profile. */
export function onConfigChanged(
  keys: readonly (keyof UserConfig)[],
  listener: (config: UserConfig) => void,
): () => void {
  return changed.add(({ before, config }) => {
    if (!keys.every((key) => isDeepStrictEqual(before[key], config[key]))) listener(config);
  });
}

/**
 * Returns a profile's settings, by default of the open one. Also works if the file is damaged or
 * missing.
 */
export async function loadConfig({ scope }: { scope?: string } = {}): Promise<UserConfig> {
  const target = configPathOf(scope);
  const config =
    cache.get(target) ?? (await withFileLock(target, () => readFromDisk(target))).parsed.config;
  return structuredClone(config);
}

async function readFromDisk(target: string): Promise<ConfigRead> {
  const read = await readConfig(target);
  const sound = read.text !== undefined && read.parsed.salvaged.length === 0 && !read.unsettled;
  if (sound) cache.set(target, read.parsed.config);
  else cache.delete(target);
  return read;
}

/**
 * Changes a profile's settings, by default of the open one. Resolves once they are on disk. Changes
 * apply in the order of the calls, each to the previous result.
 */
export async function updateConfig(
  mutate: Mutate,
  { scope }: { scope?: string } = {},
): Promise<UserConfig> {
  const target = configPathOf(scope);
  return new Promise((resolve, reject) => {
    const change = { mutate, resolve, reject };
    const batch = waiting.get(target);
    if (batch) {
      batch.push(change);
      return;
    }
    const changes: Change[] = [change];
    waiting.set(target, changes);
    withFileLock(target, () => applyChanges(target, changes)).catch((error) => {
      for (const { reject } of changes) reject(error);
    });
  });
}

/** Replaces all settings of the open profile. */
export async function saveConfig(config: UserConfig): Promise<void> {
  const checked = UserConfigSchema.parse(config);
  await updateConfig(() => checked);
}

async function applyChanges(target: string, changes: Change[]): Promise<void> {
  waiting.delete(target);
  await mkdir(dirname(target), { recursive: true });
  const read = await readFromDisk(target);
  if (read.unreadable) throw read.unreadable;
  let config = read.parsed.config;
  const keyBefore = config.web_search_api_key;
  const applied: (() => void)[] = [];
  for (const { mutate, resolve, reject } of changes) {
    try {
      const next = UserConfigSchema.parse(mutate(structuredClone(config)));
      if (next.web_search_api_key !== config.web_search_api_key) {
        await storeWebSearchKey(target, next.web_search_api_key);
        read.parsed.keyOnlyInFile = undefined;
        cache.delete(target);
      }
      config = next;
      applied.push(() => resolve(next));
    } catch (error) {
      reject(error);
    }
  }
  try {
    if (applied.length > 0) await writeConfig(target, config, read);
  } catch (error) {
    // Undo the stored key too, so that a failed save leaves no trace.
    if (config.web_search_api_key !== keyBefore) await storeWebSearchKey(target, keyBefore);
    throw error;
  }
  notifyChange(target, read.parsed.config, config);
  for (const settle of applied) settle();
}

function notifyChange(target: string, before: UserConfig, config: UserConfig): void {
  if (target === configPathOf()) changed.notify({ before, config });
}

async function writeConfig(target: string, next: UserConfig, read: ConfigRead): Promise<void> {
  const text = serializeConfig(next, read.parsed);
  if (text === read.text) return;
  if (read.text !== undefined) {
    const backup = writeFileDurable(backupPathOf(target), withoutWebSearchKey(read.text));
    await backup.catch((error) => logger.warn(`config backup not written: ${error.message}`));
  }
  try {
    await replaceConfig(target, text);
  } catch (error) {
    if (!heldConfigs.has(target)) throw error;
    heldConfigs.set(target, { ...read.parsed, config: structuredClone(next) });
  }
}

async function replaceConfig(target: string, text: string): Promise<void> {
  const held = heldConfigs.has(target);
  if (held) await moveAside(target);
  await writeFileDurable(target, text);
  cache.delete(target);
  heldConfigs.delete(target);
  if (held) logger.info('config held in memory is saved again');
}

/**
 * A reset keeps the user's identity, their progress and belongings, and what must happen only once.
 */
const RESET_KEEP_KEYS = [
  'mc_username',
  'preferred_name',
  'profile_picture',
  'creation_times',
  'provider',
  'provider_config',
  'ui_language',
  'ai_backend_kind',
  'ai_backend_kind_source',
  'advanced_updates',
  'tutorial_state',
  'skin_setup_pending',
  'removed_default_ids',
  'added_default_ids',
  'added_defaults_backfilled',
  'defaults_to_world_migrated',
  'added_world_ids',
  'has_been_welcomed',
  'draw_intro_done',
  'total_playtime_ms',
  'total_playtime_backfilled',
  'user_profile',
  'dynamics_granted',
  'analytics_opt_out',
  'analytics_install_id',
] as const satisfies (keyof UserConfig)[];

/** Resets a profile's settings, except for `RESET_KEEP_KEYS`. */
export async function resetConfigKeepingIdentity({
  scope,
}: {
  scope?: string;
} = {}): Promise<void> {
  const target = configPathOf(scope);
  // Changes after this call must not join the batch from before the reset.
  waiting.delete(target);
  await withFileLock(target, async () => {
    await mkdir(dirname(target), { recursive: true });
    const { parsed, text, unreadable } = await readFromDisk(target);
    const keptEntries = RESET_KEEP_KEYS.map((key) => [key, parsed.config[key]]);
    const next = UserConfigSchema.parse(Object.fromEntries(keptEntries));
    if (text !== undefined) await copyBeforeReset(target, text);
    // An unreadable file can't be copied, but it can be renamed.
    if (unreadable) await moveAside(target, RESET_PREFIX);
    await replaceConfig(target, serializeConfig(next));
    noteUsable(target);
    if (!unreadable) await storeWebSearchKey(target, undefined);
    notifyChange(target, parsed.config, next);
  });
}
