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

/** A port that is silent may belong to a world that is busy, but not for ever. */
const CHANCES = 3;

export interface Sources {
  /** Rejects where the system's tool fails. */
  listPorts: () => Promise<ListeningPort[]>;
  ping: (port: number) => Promise<PingStatus>;
  fallback: Fallback | null;
}

export interface Found {
  status: PingStatus;
  candidate: Candidate;
  brokenStateSeen: boolean;
  beaconActive: boolean;
}

export interface NotFound {
  status: null;
  kind: 'closed' | 'unavailable';
  /** Why not, for analytics. */
  discovery: string;
  brokenStateSeen: boolean;
}

/** Looks for a world among all that listens on this computer. */
export function worldSearch({ listPorts, ping, fallback }: Sources) {
  /** Who was asked and is no world, and how often. A process that starts anew is asked anew. */
  const asked = new Map<string, number>();
  const keyOf = ({ pid, port }: Candidate) => `${pid}:${port}`;

  async function ask(candidate: Candidate): Promise<PingStatus> {
    try {
      return await ping(candidate.port);
    } catch (error) {
      const times = asked.get(keyOf(candidate)) ?? 0;
      asked.set(keyOf(candidate), (error as Error).message === LATE ? times + 1 : CHANCES);
      throw error;
    }
  }

  /**
   * `isAwaited` while the user wants to play: then whatever may be the game is asked again. `ignored`
   * are the ports of worlds that are known already.
   */
  return async function search(
    isAwaited: boolean,
    ignored: readonly number[] = [],
  ): Promise<Found | NotFound> {
    const isDue = (candidate: Candidate) =>
      !ignored.includes(candidate.port) &&
      ((asked.get(keyOf(candidate)) ?? 0) < CHANCES ||
        (isAwaited && (isJava(candidate) || !candidate.command)));
    const verify = (candidates: Candidate[]) =>
      verifyCandidates(pingTiers(candidates.filter(isDue)), ask);

    const ports = await listPorts().catch(() => null);
    const source = fallback ? 'netstat' : 'lsof';
    let candidates = mergeCandidates([{ source, ports: ports ?? [] }]);
    let found = await verify(candidates);

    const primaryFailed = ports === null;
    const more = found
      ? null
      : (fallback?.candidates({ primaryFailed, listed: candidates.length, isAwaited }) ?? null);
    if (more) {
      const known = new Set(candidates.map(({ port }) => port));
      const others = mergeCandidates(more.lists).filter(({ port }) => !known.has(port));
      candidates = [...candidates, ...others];
      found = await verify(others);
    }

    const present = new Set(candidates.map(keyOf));
    for (const key of asked.keys()) if (!present.has(key)) asked.delete(key);

    const { brokenStateSeen = false, beaconActive = false } = more ?? {};
    if (found) {
      const [first] = found.candidate.sources;
      if (first) fallback?.noteFound(first);
      return { ...found, brokenStateSeen, beaconActive };
    }
    return {
      status: null,
      kind: primaryFailed ? 'unavailable' : 'closed',
      discovery: diagnoseNoWorld({ primaryFailed, candidates, fallback: more }),
      brokenStateSeen,
    };
  };
}
