import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { parseObjectText } from '#shared/json';
import { logger } from '../service/log';
import { writeFileDurable } from '../storage/durable';
import { readIfThere } from '../storage/files';
import { noteTrouble, noteUsable } from '../storage/troubles';
import { backupPathOf, copiesOf, moveAside, QUARANTINE_PREFIX } from './copies';
import { extractIdentityKeys, keysBeforeDamage } from './damaged';
import { DEFAULT_CONFIG, type ParsedConfig, parseConfigLenient, serializeConfig } from './format';
import { noteRecovery } from './recoveries';
import { readWebSearchKey, withoutWebSearchKey } from './webSearchKey';

/** Repaired settings that couldn't be written yet, by path. Reads return them until then. */
export const heldConfigs = new Map<string, ParsedConfig>();

export interface ConfigRead {
  parsed: ParsedConfig;
  /** The file's text, or undefined if it is missing or damaged. */
  text?: string;
  /** The error if the file exists but can't be read. `parsed` then comes from its copies. */
  unreadable?: unknown;
  /** Whether another read may find more, although the file is unchanged. */
  unsettled?: boolean;
}

/** Reads the settings, and repairs a damaged or lost file. The caller must hold the file's lock. */
export async function readConfig(target: string): Promise<ConfigRead> {
  const held = heldConfigs.get(target);
  let text: string | undefined;
  try {
    text = await readIfThere(target);
    noteUsable(target);
  } catch (error) {
    if (held) return { parsed: held };
    noteTrouble(target, error);
    const { parsed } = await findRepair(target);
    return { ...(await withWebSearchKey(target, parsed)), unreadable: error };
  }
  const object = text === undefined ? undefined : parseObjectText(text);
  if (object) {
    heldConfigs.delete(target);
    const parsed = parseConfigLenient(object);
    if (parsed.salvaged.length > 0) {
      noteRecovery({ kind: 'salvaged', file: target, keys: parsed.salvaged, at: Date.now() });
    }
    return { ...(await withWebSearchKey(target, parsed)), text };
  }
  if (held) return { parsed: held };
  if (text === undefined && !(await hasCopies(target))) {
    return withWebSearchKey(target, { config: DEFAULT_CONFIG, raw: {}, salvaged: [] });
  }
  return { parsed: await recoverConfig(target, text) };
}

const hasCopies = async (target: string) =>
  existsSync(backupPathOf(target)) || (await copiesOf(target, QUARANTINE_PREFIX)).length > 0;

async function withWebSearchKey(target: string, parsed: ParsedConfig): Promise<ConfigRead> {
  const { config } = parsed;
  const { key, onlyInFile, locked } = await readWebSearchKey(target, config.web_search_api_key);
  return {
    parsed: {
      ...parsed,
      config: { ...config, web_search_api_key: key },
      keyOnlyInFile: onlyInFile ? key : undefined,
    },
    unsettled: locked,
  };
}

async function recoverConfig(target: string, damagedText?: string): Promise<ParsedConfig> {
  const { text, outcome, ...repair } = await findRepair(target, damagedText);
  const { parsed } = await withWebSearchKey(target, repair.parsed);
  heldConfigs.set(target, parsed);
  try {
    if (damagedText !== undefined) await moveAside(target);
    if (text !== undefined) {
      const repaired = parsed.keyOnlyInFile
        ? serializeConfig(parsed.config, parsed)
        : withoutWebSearchKey(text);
      await writeFileDurable(target, repaired);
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

/** Returns the newest intact copy, or otherwise what can be read from the damaged texts. */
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
  const readable = damaged.map((text, i) =>
    soundKeys({ ...identities[i], ...keysBeforeDamage(text) }),
  );
  const merged = Object.assign({}, ...readable.reverse());
  const parsed = parseConfigLenient(merged);
  const keptIdentity = identities.some((keys) => Object.keys(keys).length > 0);
  return {
    parsed,
    text: Object.keys(merged).length > 0 ? serializeConfig(parsed.config, parsed) : undefined,
    outcome: { kind: 'reset_defaults', keptIdentity },
  } as const;
}

/** Drops invalid values, which would replace valid ones from an older text. */
function soundKeys(keys: Record<string, unknown>): Record<string, unknown> {
  const { salvaged } = parseConfigLenient(keys);
  const bad: string[] = salvaged;
  return Object.fromEntries(Object.entries(keys).filter(([key]) => !bad.includes(key)));
}
