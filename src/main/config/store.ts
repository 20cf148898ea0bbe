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
 * What sound files hold, by path, so that reading them costs no disk access. While something is
 * wrong with a file each read looks again, and sees a repair by hand. Other edits by hand are seen
 * by the next change, which always starts from the file.
 */
const known = new Map<string, UserConfig>();

/** Changes that wait for their turn at a file; they will share one write. */
const waiting = new Map<string, Change[]>();

const changed = new Listeners<{ before: UserConfig; config: UserConfig }>('settings changed');

/** Told of each change of the active profile's settings that concerns one of these keys. */
export function onConfigChanged(
  keys: readonly (keyof UserConfig)[],
  listener: (config: UserConfig) => void,
): () => void {
  return changed.add(({ before, config }) => {
    if (!keys.every((key) => isDeepStrictEqual(before[key], config[key]))) listener(config);
  });
}

/** A profile's settings, the active one's by default, whatever has become of the file. */
export async function loadConfig({ scope }: { scope?: string } = {}): Promise<UserConfig> {
  const target = configPathOf(scope);
  const config =
    known.get(target) ?? (await withFileLock(target, () => readFromDisk(target))).parsed.config;
  return structuredClone(config);
}

async function readFromDisk(target: string): Promise<ConfigRead> {
  const read = await readConfig(target);
  const sound = read.text !== undefined && read.parsed.salvaged.length === 0 && !read.unsettled;
  if (sound) known.set(target, read.parsed.config);
  else known.delete(target);
  return read;
}

/**
 * Changes the settings of a profile, the active one by default, and resolves once they are on disk.
 * Changes apply in the order of the calls, each to the outcome of the one before.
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

/** Replaces the active profile's settings whole. */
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
        known.delete(target);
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
    // Nothing of a save that fails may stay.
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
  known.delete(target);
  heldConfigs.delete(target);
  if (held) logger.info('config held in memory is saved again');
}

/** Beside who the user is: what they did and own, and what must not happen to them twice. */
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

/** Gives a profile the default settings again, except for its identity. */
export async function resetConfigKeepingIdentity({
  scope,
}: {
  scope?: string;
} = {}): Promise<void> {
  const target = configPathOf(scope);
  // A change that is asked for after the reset must not join those before it.
  waiting.delete(target);
  await withFileLock(target, async () => {
    await mkdir(dirname(target), { recursive: true });
    const { parsed, text, unreadable } = await readFromDisk(target);
    const kept = RESET_KEEP_KEYS.map((key) => [key, parsed.config[key]]);
    const next = UserConfigSchema.parse(Object.fromEntries(kept));
    if (text !== undefined) await copyBeforeReset(target, text);
    // Renaming needs no right to read.
    if (unreadable) await moveAside(target, RESET_PREFIX);
    await replaceConfig(target, serializeConfig(next));
    noteUsable(target);
    if (!unreadable) await storeWebSearchKey(target, undefined);
    notifyChange(target, parsed.config, next);
  });
}
