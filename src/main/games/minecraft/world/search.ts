import {
  type Candidate,
  diagnoseNoWorld,
  isJava,
  type ListeningPort,
  mergeCandidates,
  pingTiers,
  verifyCandidates,
} from './candidates';
import { LATE, type PingStatus } from './ping';
import type { Fallback } from './windowsFallback';

/** A silent port may be a busy world, so ping it this many times. */
export const MAX_PINGS = 3;

export interface Sources {
  /** Rejects if the system's tool fails. */
  listPorts: () => Promise<ListeningPort[]>;
  ping: (port: number) => Promise<PingStatus>;
  fallback: Fallback | null;
}

export interface FoundWorld {
  status: PingStatus;
  candidate: Candidate;
  brokenStateSeen: boolean;
  beaconActive: boolean;
}

export interface NoWorld {
  status: null;
  kind: 'closed' | 'unavailable';
  /** Why no world was found, for analytics. */
  discovery: string;
  brokenStateSeen: boolean;
}

/** Returns a function that searches all listening ports for a world. */
export function worldSearch({ listPorts, ping, fallback }: Sources) {
  /** Failed pings by process and port. A restarted process has a new key. */
  const failedPings = new Map<string, number>();
  const keyOf = ({ pid, port }: Candidate) => `${pid}:${port}`;

  async function pingCandidate(candidate: Candidate): Promise<PingStatus> {
    try {
      const status = await ping(candidate.port);
      failedPings.delete(keyOf(candidate));
      return status;
    } catch (error) {
      const times = failedPings.get(keyOf(candidate)) ?? 0;
      failedPings.set(keyOf(candidate), (error as Error).message === LATE ? times + 1 : MAX_PINGS);
      throw error;
    }
  }

  /**
   * `isAwaited`: the user waits for a world, so ping possible ports again. `ignored`: the ports of
   * known worlds.
   */
  return async function search(
    isAwaited: boolean,
    ignored: readonly number[] = [],
  ): Promise<FoundWorld | NoWorld> {
    const isDue = (candidate: Candidate) =>
      !ignored.includes(candidate.port) &&
      ((failedPings.get(keyOf(candidate)) ?? 0) < MAX_PINGS ||
        (isAwaited && (isJava(candidate) || !candidate.command)));
    const verify = (candidates: Candidate[]) =>
      verifyCandidates(pingTiers(candidates.filter(isDue)), pingCandidate);

    const ports = await listPorts().catch(() => null);
    const source = fallback ? 'netstat' : 'lsof';
    let candidates = mergeCandidates([{ source, ports: ports ?? [] }]);
    let found = await verify(candidates);

    const primaryFailed = ports === null;
    const fromFallback = found
      ? null
      : (fallback?.candidates({ primaryFailed, listed: candidates.length, isAwaited }) ?? null);
    if (fromFallback) {
      const known = new Set(candidates.map(({ port }) => port));
      const others = mergeCandidates(fromFallback.lists).filter(({ port }) => !known.has(port));
      candidates = [...candidates, ...others];
      found = await verify(others);
    }

    const present = new Set(candidates.map(keyOf));
    for (const key of failedPings.keys()) if (!present.has(key)) failedPings.delete(key);

    const { brokenStateSeen = false, beaconActive = false } = fromFallback ?? {};
    if (found) {
      const [first] = found.candidate.sources;
      if (first) fallback?.noteFound(first);
      return { ...found, brokenStateSeen, beaconActive };
    }
    return {
      status: null,
      kind: primaryFailed ? 'unavailable' : 'closed',
      discovery: diagnoseNoWorld({ primaryFailed, candidates, fallback: fromFallback }),
      brokenStateSeen,
    };
  };
}
