import { appendFileSync, mkdirSync, statSync, truncateSync } from 'node:fs';
import { join } from 'node:path';

const LOG_MAX_BYTES = 1024 * 1024;

export interface HostLog {
  info: (line: string) => void;
  /** Also sent to the main process. */
  warn: (line: string) => void;
}

/** Opens the host's own log. It is emptied if it has grown too long. */
export function openHostLog(userData: string, onWarning: (line: string) => void): HostLog {
  const path = join(userData, 'host.log');
  mkdirSync(userData, { recursive: true });
  const size = statSync(path, { throwIfNoEntry: false })?.size ?? 0;
  if (size > LOG_MAX_BYTES) truncateSync(path);
  const info = (line: string) => {
    const seconds = process.uptime().toFixed(2);
    try {
      appendFileSync(path, `[kezlink-host ${process.pid} +${seconds}s] ${line}\n`);
    } catch {
      // A full disk must not end the room.
    }
  };
  return {
    info,
    warn: (line) => {
      info(line);
      onWarning(line);
    },
  };
}
