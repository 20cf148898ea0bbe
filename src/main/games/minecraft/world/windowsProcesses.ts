import { outputOf } from '../../../processes/outputOf';
import { isJava, type ListeningPort } from './candidates';

/** What the processes of Windows are called, by their ids, as far as anybody asked. */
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

/** Adds the names of who listens. The list takes a while, so it is read for newcomers only. */
export async function nameProcesses(ports: readonly ListeningPort[]): Promise<ListeningPort[]> {
  const pids = ports.flatMap(({ pid }) => pid ?? []);
  if (pids.some((pid) => !names.has(pid))) {
    await listProcesses().catch(() => {});
    // Whoever stays without a name is no newcomer the next time.
    for (const pid of pids) if (!names.has(pid)) names.set(pid, '');
  }
  return ports.map((entry) => ({ ...entry, command: nameOf(entry.pid) }));
}

/** The ids of whatever runs Java, in order; rejects where nobody can tell. */
export async function javaProcesses(): Promise<number[]> {
  const all = [...(await listProcesses())];
  return all.flatMap(([pid, command]) => (isJava({ command }) ? pid : [])).sort((a, b) => a - b);
}
