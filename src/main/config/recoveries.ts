import { basename, dirname } from 'node:path';
import type { UserConfig } from '#shared/config';
import { Listeners } from '../service/listeners';
import { logger } from '../service/log';

/** A repair of one settings file: of single keys, or of the whole file. */
type ConfigRecovery = { file: string; at: number } & (
  | { kind: 'salvaged'; keys: (keyof UserConfig)[] }
  | { kind: 'restored_backup' | 'restored_quarantine' }
  | { kind: 'reset_defaults'; keptIdentity: boolean }
);

const LOG_LENGTH = 20;
const log: ConfigRecovery[] = [];
const recovered = new Listeners<ConfigRecovery>('config recovered');
const salvageReported = new Set<string>();
const restored = new Set<string>();

/** Calls `listener` with each repair, including those from before this call. */
export const onConfigRecovered = (listener: (recovery: ConfigRecovery) => void) =>
  recovered.add(listener, log);

/** The latest repairs of this run, oldest first. */
export const configRecoveries = (): readonly ConfigRecovery[] => [...log];

/** Whether the whole file had to be repaired in this run. */
export const wasRestored = (file: string) => restored.has(file);

export function noteRecovery(recovery: ConfigRecovery): void {
  if (recovery.kind === 'salvaged') {
    // Report the same keys once: every read finds them until the next write.
    const reportKey = `${recovery.file}|${recovery.keys}`;
    if (salvageReported.has(reportKey)) return;
    salvageReported.add(reportKey);
  } else {
    restored.add(recovery.file);
  }
  log.push(recovery);
  if (log.length > LOG_LENGTH) log.shift();
  logger.warn(`config recovered (${recovery.kind}) ${nameOf(recovery.file)}${detail(recovery)}`);
  recovered.notify(recovery);
}

const nameOf = (file: string) => `${basename(dirname(file))}/${basename(file)}`;

function detail(recovery: ConfigRecovery): string {
  if (recovery.kind === 'salvaged') return ` keys=${recovery.keys}`;
  if (recovery.kind === 'reset_defaults') return ` kept_identity=${recovery.keptIdentity}`;
  return '';
}
