import { outputOf } from '../../../processes/outputOf';
import { isJava, type ListeningPort } from './candidates';

/** The names of Windows processes by id, from the last listing. */
let names = new Map<number, string>();

async function listProcesses(): Promise<Map<number, string>> {
  names = parseTasklist(await outputOf('tasklist', ['/fo', 'csv', '/nh']));
  return names;
}

export const parseTasklist = (output: string): Map<number, string> =>
  new Map(
    [...output.matchAll(/^"([^"]*)","(\d+)"/gm)].map(([, name = '', id]) => [Number(id), name]),
  );

export const nameOf = (pid: number | null): string => (pid && names.get(pid)) || '';

/** Adds the names of the processes. Listing them is slow, so only do it for new ids. */
export async function nameProcesses(ports: readonly ListeningPort[]): Promise<ListeningPort[]> {
  const pids = ports.flatMap(({ pid }) => pid ?? []);
  if (pids.some((pid) => !names.has(pid))) {
    await listProcesses().catch(() => {});
    // Remember unnamed processes too, so that they don't trigger another listing.
    for (const pid of pids) if (!names.has(pid)) names.set(pid, '');
  }
  return ports.map((entry) => ({ ...entry, command: nameOf(entry.pid) }));
}

/** Returns the sorted ids of Java processes. Rejects if the listing fails. */
export async function javaProcesses(): Promise<number[]> {
  const all = [...(await listProcesses())];
  return all.flatMap(([pid, command]) => (isJava({ command }) ? pid : [])).sort((a, b) => a - b);
}
