import { appendFileSync, mkdirSync, renameSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { paths } from '../../profile/paths';

const VELOPACK_LOG_MAX_BYTES = 1024 * 1024;

/** Writes a line synchronously, as the program may be about to end. Ignores failures. */
export function velopackLog(line: string): void {
  try {
    const folder = paths.logsDir();
    const file = join(folder, 'velopack.log');
    mkdirSync(folder, { recursive: true });
    const size = statSync(file, { throwIfNoEntry: false })?.size ?? 0;
    if (size > VELOPACK_LOG_MAX_BYTES) renameSync(file, join(folder, 'velopack.old.log'));
    appendFileSync(file, `${new Date().toISOString()} ${line}\n`);
  } catch {}
}

export const log = (line: string): void => velopackLog(`[kez] ${line}`);
