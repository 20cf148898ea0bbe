import { type Announcements, listenForAnnouncements } from './announcements';
import type { ListeningPort, Source, SourceList } from './candidates';
import { javaProcesses } from './windowsProcesses';
import { type SocketScan, scanSockets } from './windowsSockets';

const SCAN_EVERY_MS = 10_000;
const SLOW_SCAN_EVERY_MS = 30_000;
/** After this many scans without a port, scan less often. */
const EMPTY_SCANS = 6;

interface Search {
  /** Whether `netstat` failed. */
  primaryFailed: boolean;
  /** How many ports `netstat` listed. */
  listed: number;
  /** Whether the user waits for a world. */
  isAwaited: boolean;
}

export interface Fallback {
  /** Returns the current results at once. Starts a scan for a later call if necessary. */
  candidates(search: Search): {
    lists: SourceList[];
    java: 'unknown' | 'none' | 'running';
    pending: boolean;
    statelessFailed: boolean;
    brokenStateSeen: boolean;
    beaconActive: boolean;
  };
  noteFound(source: Source): void;
  /** Whether a game has announced this port recently. The first call starts to listen. */
  isAnnounced(port: number): boolean;
  stop(): void;
}

interface Deps {
  listJava?: () => Promise<number[]>;
  scan?: (pids: readonly number[]) => Promise<SocketScan>;
  hear?: () => Announcements;
}

/**
 * Finds worlds on Windows that `netstat` misses. Scans the sockets of Java processes, and listens
 * for the game's announcements.
 */
export function windowsFallback({
  listJava = javaProcesses,
  scan = scanSockets,
  hear = listenForAnnouncements,
}: Deps = {}): Fallback {
  let java: 'unknown' | 'none' | 'running' = 'unknown';
  let running = '';
  let scanned = '';
  let ports: ListeningPort[] = [];
  let emptyScans = 0;
  let foundByScan = false;
  let statelessFailed = false;
  let brokenStateSeen = false;
  let netstatWorks = false;
  let announcements: Announcements | null = null;
  let refreshedAt = Number.NEGATIVE_INFINITY;
  let isRefreshing = false;
  let stopped = false;

  const listen = () => {
    if (!stopped) announcements ??= hear();
  };

  async function refresh({ primaryFailed, listed }: Search): Promise<void> {
    let pids: number[];
    try {
      pids = await listJava();
    } catch {
      java = 'unknown';
      statelessFailed = true;
      return listen();
    }
    const pidList = pids.join();
    if (pidList !== running) {
      emptyScans = 0;
      foundByScan = false;
    }
    running = pidList;
    java = pidList ? 'running' : 'none';
    if (!pidList) {
      ports = [];
      return;
    }
    if (primaryFailed || listed === 0) listen();
    try {
      const found = await scan(pids);
      ports = found.ports;
      statelessFailed = false;
      brokenStateSeen ||= found.brokenStateSeen;
      emptyScans = ports.length === 0 ? emptyScans + 1 : 0;
    } catch {
      ports = [];
      statelessFailed = true;
    }
    scanned = pidList;
    if (brokenStateSeen || statelessFailed) listen();
  }

  return {
    candidates(search) {
      const hasNetstatPorts = !search.primaryFailed && search.listed > 0;
      const isNeeded = !hasNetstatPorts || (search.isAwaited && !netstatWorks);
      const isSlow = java === 'running' && (emptyScans >= EMPTY_SCANS || foundByScan);
      const isDue = Date.now() - refreshedAt >= (isSlow ? SLOW_SCAN_EVERY_MS : SCAN_EVERY_MS);
      if (isNeeded && isDue && !isRefreshing && !stopped) {
        refreshedAt = Date.now();
        isRefreshing = true;
        void refresh(search).finally(() => {
          isRefreshing = false;
        });
      }
      const lists: SourceList[] = [];
      if (isNeeded && java === 'running') lists.push({ source: 'stateless_enum', ports });
      if (announcements) lists.push({ source: 'multicast', ports: announcements.ports() });
      return {
        lists,
        java,
        pending:
          (java === 'running' && scanned !== running) ||
          (java === 'unknown' && !statelessFailed && isNeeded),
        statelessFailed,
        brokenStateSeen,
        beaconActive: announcements !== null,
      };
    },

    noteFound(source) {
      if (source === 'netstat') netstatWorks = true;
      if (source === 'stateless_enum') foundByScan = true;
    },

    isAnnounced(port) {
      listen();
      return announcements?.ports().some((announced) => announced.port === port) ?? false;
    },

    stop() {
      stopped = true;
      announcements?.stop();
    },
  };
}
