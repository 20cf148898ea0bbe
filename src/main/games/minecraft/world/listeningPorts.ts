import { outputOf } from '../../../processes/outputOf';
import type { ListeningPort } from './candidates';
import { nameProcesses } from './windowsProcesses';

/** Lists the listening ports of this computer. Rejects if the system's tool fails. */
export const listeningPorts = async (): Promise<ListeningPort[]> =>
  process.platform === 'win32'
    ? nameProcesses(parseNetstat(await outputOf('netstat', ['-ano'])))
    : parseLsof(await outputOf('lsof', ['-nP', '-iTCP', '-sTCP:LISTEN']));

/** Returns the port at the end of an address, or `null`. */
function portOf(address = ''): number | null {
  const port = Number(/:(\d+)$/.exec(address)?.[1]);
  return port >= 1 && port <= 65_535 ? port : null;
}

export const pidOf = (text = ''): number | null => (/^[1-9]\d*$/.test(text) ? Number(text) : null);

const rowsOf = (output: string) => output.split('\n').map((line) => line.trim().split(/\s+/));

/** Keeps one entry for each port, although a process may listen on several addresses. */
export function parseLsof(output: string): ListeningPort[] {
  const ports = new Map<number, ListeningPort>();
  for (const [command = '', pid, , , , , , , address] of rowsOf(output)) {
    const port = portOf(address);
    if (port && !ports.has(port)) ports.set(port, { port, pid: pidOf(pid), command });
  }
  return [...ports.values()];
}

/**
 * Recognises listening sockets by their missing peer: the state's name depends on the system's
 * language.
 */
export function parseNetstat(output: string): ListeningPort[] {
  const ports = new Map<number, ListeningPort>();
  for (const row of rowsOf(output)) {
    const [protocol = '', address, peer = ''] = row;
    const port = portOf(address);
    if (!/^tcp/i.test(protocol) || !peer.endsWith(':0') || !port || row.length < 4) continue;
    if (!ports.get(port)?.pid) ports.set(port, { port, pid: pidOf(row.at(-1)), command: '' });
  }
  return [...ports.values()];
}
