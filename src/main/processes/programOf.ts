import { codeOf } from '#shared/codedError';
import { outputOf } from './outputOf';

const TASKLIST_MS = 3000;

export function isAlive(pid: number): boolean {
  if (!Number.isInteger(pid) || pid <= 0) return false;
  try {
    return process.kill(pid, 0);
  } catch (error) {
    return codeOf(error) === 'EPERM';
  }
}

/**
 * Returns the file name of the program that runs as a Windows process. Windows reuses process ids,
 * so it may be another one than before. Returns '' if no such process exists, `null` if unknown.
 */
export async function programOf(pid: number): Promise<string | null> {
  const filter = ['/FI', `PID eq ${pid}`, '/FO', 'CSV', '/NH'];
  const list = await outputOf('tasklist.exe', filter, { ms: TASKLIST_MS }).catch(() => null);
  return list === null ? null : (/^"([^"]+)"/m.exec(list)?.[1] ?? '');
}
