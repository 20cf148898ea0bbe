import { outputOf } from '../../../processes/outputOf';
import type { ListeningPort } from './candidates';
import { pidOf } from './listeningPorts';
import { nameOf } from './windowsProcesses';

/** The last line of a complete scan. */
const SENTINEL = '#kez-done';

export interface SocketScan {
  ports: ListeningPort[];
  /** Whether sockets have an invalid state, so that `netstat` may miss some. */
  brokenStateSeen: boolean;
}

/** Returns the ports of these processes, also if the system has lost a socket's state. */
export async function scanSockets(pids: readonly number[]): Promise<SocketScan> {
  if (pids.length === 0) return { ports: [], brokenStateSeen: false };
  // Don't set an execution policy or encode the command: virus scanners react to both.
  const args = ['-NoProfile', '-NonInteractive', '-Command', scriptFor(pids)];
  return readScan(await outputOf('powershell.exe', args), pids);
}

/** One line without double quotes, because shells treat those differently. */
const scriptFor = (pids: readonly number[]) =>
  [
    `$ErrorActionPreference = 'SilentlyContinue'`,
    `Get-NetTCPConnection -OwningProcess ${pids.join(',')} | ForEach-Object { ${[
      `$state = $_.CimInstanceProperties['State'].Value`,
      'if ($null -eq $state) { $state = [int]$_.State }',
      'if ($null -eq $state) { $state = [string]$_.State }',
      `'{0}|{1}|{2}|{3}|{4}|{5}' -f $_.LocalAddress, $_.LocalPort, $_.RemoteAddress, $_.RemotePort, $state, $_.OwningProcess`,
    ].join('; ')} }`,
    `'${SENTINEL}'`,
  ].join('; ');

const LISTENING = /^(2|listen)$/i;
const VALID_STATE =
  /^([1-9]|1[0-2]|100|closed|listen|synsent|synreceived|established|finwait[12]|closewait|closing|lastack|timewait|deletetcb|bound)$/i;
const ANY_ADDRESS = /^(0\.0\.0\.0|::|\[::\]|::ffff:0\.0\.0\.0)?$/i;
const LOCALHOST = /^(::1|127\..*)$/;

export function readScan(output: string, pids: readonly number[]): SocketScan {
  const rows = output.split('\n').map((line) => line.split('|').map((field) => field.trim()));
  if (!rows.some(([word]) => word === SENTINEL)) throw new Error('GET_NETTCPCONNECTION_INCOMPLETE');
  const ports = new Map<number, ListeningPort>();
  let brokenStateSeen = false;
  for (const row of rows) {
    const [address = '', local, peer = '', peerPort = '', state = '', owner] = row;
    const port = Number(local);
    if (row.length !== 6 || !(port >= 1 && port <= 65_535)) continue;
    const pid = pidOf(owner);
    const hasNoPeer = !Number(peerPort) || ANY_ADDRESS.test(peer);
    const isBroken = !VALID_STATE.test(state);
    if (isBroken && hasNoPeer) brokenStateSeen = true;
    const isRequested = pid !== null && pids.includes(pid);
    const mayListen =
      hasNoPeer || isRequested || ANY_ADDRESS.test(address) || LOCALHOST.test(address);
    if (!LISTENING.test(state) && !(isBroken && mayListen)) continue;
    if (!ports.has(port)) ports.set(port, { port, pid, command: nameOf(pid) });
  }
  return { ports: [...ports.values()], brokenStateSeen };
}
