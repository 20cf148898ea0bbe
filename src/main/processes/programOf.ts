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
 * The file name of a Windows process's program, since the system gives the number of a process to
 * others once it has ended. Empty when there is no such process, and null where nobody can tell.
 */
export async function programOf(pid: number): Promise<string | null> {
  const filter = ['/FI', `PID eq ${pid}`, '/FO', 'CSV', '/NH'];
  const list = await outputOf('tasklist.exe', filter, { ms: TASKLIST_MS }).catch(() => null);
  return list === null ? null : (/^"([^"]+)"/m.exec(list)?.[1] ?? '');
}
