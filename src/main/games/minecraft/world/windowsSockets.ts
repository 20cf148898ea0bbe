import { outputOf } from '../../../processes/outputOf';
import type { ListeningPort } from './candidates';
import { pidOf } from './listeningPorts';
import { nameOf } from './windowsProcesses';

/** Starting PowerShell alone may take seconds. */
const SCAN_MS = 10_000;
/** Proves that the scan came to its end. */
const SENTINEL = '#kez-done';

export interface SocketScan {
  ports: ListeningPort[];
  /** The system's table has sockets without a proper state, so that `netstat` may miss some. */
  brokenStateSeen: boolean;
}

/** The ports on which these processes may listen, also where the system has lost their state. */
export async function scanSockets(pids: readonly number[]): Promise<SocketScan> {
  if (pids.length === 0) return { ports: [], brokenStateSeen: false };
  // Neither an execution policy nor an encoded command: virus scanners look for those.
  const args = ['-NoProfile', '-NonInteractive', '-Command', scriptFor(pids)];
  return readScan(await outputOf('powershell.exe', args, { ms: SCAN_MS }), pids);
}

/** In one line and without double quotes, which each shell on the way would read differently. */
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
const KNOWN =
  /^([1-9]|1[0-2]|100|closed|listen|synsent|synreceived|established|finwait[12]|closewait|closing|lastack|timewait|deletetcb|bound)$/i;
const ANYWHERE = /^(0\.0\.0\.0|::|\[::\]|::ffff:0\.0\.0\.0)?$/i;
const HERE = /^(::1|127\..*)$/;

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
    const isAlone = !Number(peerPort) || ANYWHERE.test(peer);
    const isBroken = !KNOWN.test(state);
    if (isBroken && isAlone) brokenStateSeen = true;
    const isTheirs = pid !== null && pids.includes(pid);
    const mayListen = isAlone || isTheirs || ANYWHERE.test(address) || HERE.test(address);
    if (!LISTENING.test(state) && !(isBroken && mayListen)) continue;
    if (!ports.has(port)) ports.set(port, { port, pid, command: nameOf(pid) });
  }
  return { ports: [...ports.values()], brokenStateSeen };
}
