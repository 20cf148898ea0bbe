import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';

/** The living processes whose environment or command line names the folder. */
function processesOn(folder: string): number[] {
  if (!existsSync('/proc/self/environ')) return [];
  const names = (pid: number, file: string) => {
    try {
      return readFileSync(`/proc/${pid}/${file}`, 'utf8').includes(folder);
    } catch {
      return false; // ended meanwhile, or another user's
    }
  };
  return readdirSync('/proc')
    .map(Number)
    .filter((pid) => pid && (names(pid, 'environ') || names(pid, 'cmdline')));
}

/** Waits until none is left; gives those that stay longer than `ms`. Each look takes some 10 ms. */
export async function lastingOn(folder: string, ms: number, pauseMs = 20): Promise<number[]> {
  const end = performance.now() + ms;
  for (;;) {
    const pids = processesOn(folder);
    if (pids.length === 0 || performance.now() > end) return pids;
    await sleep(pauseMs);
  }
}

/** Ends every one of them. */
export async function killAllOn(folder: string): Promise<void> {
  for (let pids = processesOn(folder); pids.length; pids = processesOn(folder)) {
    for (const pid of pids) {
      try {
        process.kill(pid, 'SIGKILL');
      } catch (error) {
        if ((error as NodeJS.ErrnoException).code !== 'ESRCH') throw error;
      }
    }
    await sleep(20);
  }
}
