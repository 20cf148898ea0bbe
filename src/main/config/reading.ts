import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { parseObjectText } from '#shared/json';
import { logger } from '../service/log';
import { writeFileDurable } from '../storage/durable';
import { backupPathOf, copiesOf, moveDamagedAside, QUARANTINE_PREFIX } from './copies';
import { extractIdentityKeys, keysBeforeDamage } from './damaged';
import { DEFAULT_CONFIG, type ParsedConfig, parseConfigLenient, serializeConfig } from './format';
import { noteRecovery } from './recoveries';
import { readWebSearchKey, withoutWebSearchKey } from './webSearchKey';

/** Repaired configurations that couldn't be written yet, by path: what every read gives meanwhile. */
export const heldConfigs = new Map<string, ParsedConfig>();

export interface ConfigRead {
  parsed: ParsedConfig;
  /** The file's text, unless there was no sound one. */
  text?: string;
}

/**
 * Reads a configuration and repairs a damaged or lost one, under the file's lock. Rejects when there
 * is a file that can't be read, since that is no reason to replace it.
 */
export async function readConfig(target: string): Promise<ConfigRead> {
  const held = heldConfigs.get(target);
  const text = await readFile(target, 'utf8').catch((error: NodeJS.ErrnoException) => {
    if (held || error.code === 'ENOENT') return undefined;
    throw error;
  });
  const object = text === undefined ? undefined : parseObjectText(text);
  if (object) {
    heldConfigs.delete(target);
    const parsed = await withWebSearchKey(target, parseConfigLenient(object));
    if (parsed.salvaged.length > 0) {
      noteRecovery({ kind: 'salvaged', file: target, keys: parsed.salvaged, at: Date.now() });
    }
    return { parsed, text };
  }
  if (held) return { parsed: held };
  if (text === undefined && !(await hasCopies(target))) {
    const parsed = { config: DEFAULT_CONFIG, raw: {}, salvaged: [] };
    return { parsed: await withWebSearchKey(target, parsed) };
  }
  return { parsed: await recoverConfig(target, text) };
}

const hasCopies = async (target: string) =>
  existsSync(backupPathOf(target)) || (await copiesOf(target, QUARANTINE_PREFIX)).length > 0;

async function withWebSearchKey(target: string, parsed: ParsedConfig): Promise<ParsedConfig> {
  const { config, salvaged } = parsed;
  try {
    const key = await readWebSearchKey(target, config.web_search_api_key);
    return key ? { ...parsed, config: { ...config, web_search_api_key: key } } : parsed;
  } catch {
    return { ...parsed, salvaged: [...salvaged, 'web_search_api_key'] };
  }
}

async function recoverConfig(target: string, damagedText?: string): Promise<ParsedConfig> {
  const { text, outcome, ...repair } = await findRepair(target, damagedText);
  const parsed = await withWebSearchKey(target, repair.parsed);
  heldConfigs.set(target, parsed);
  try {
    if (damagedText !== undefined) await moveDamagedAside(target);
    if (text !== undefined) {
      await writeFileDurable(target, withoutWebSearchKey(text));
      heldConfigs.delete(target);
    }
  } catch {
    logger.warn(
      'config recovery could not be saved (folder not writable or disk full?); serving it from memory',
    );
  }
  noteRecovery({ ...outcome, file: target, at: Date.now() });
  return parsed;
}

/** The newest whole copy, or else what the damaged texts still show. */
async function findRepair(target: string, damagedText?: string) {
  const damaged = damagedText === undefined ? [] : [damagedText];
  const backup = backupPathOf(target);
  for (const path of [backup, ...(await copiesOf(target, QUARANTINE_PREFIX))]) {
    const text = await readFile(path, 'utf8').catch(() => '');
    const object = parseObjectText(text);
    if (object) {
      const kind = path === backup ? 'restored_backup' : 'restored_quarantine';
      return { parsed: parseConfigLenient(object), text, outcome: { kind } } as const;
    }
    damaged.push(text);
  }

  const identities = damaged.map(extractIdentityKeys);
  const found = damaged.map((text, i) => ({ ...identities[i], ...keysBeforeDamage(text) }));
  const kept = Object.assign({}, ...found.reverse());
  const parsed = parseConfigLenient(kept);
  const keptIdentity = identities.some((keys) => Object.keys(keys).length > 0);
  return {
    parsed,
    text: Object.keys(kept).length > 0 ? serializeConfig(parsed.config, parsed) : undefined,
    outcome: { kind: 'reset_defaults', keptIdentity },
  } as const;
}
