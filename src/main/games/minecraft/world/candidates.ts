/** Something that listens on this computer. */
export interface ListeningPort {
  port: number;
  pid: number | null;
  /** The name of its process; empty where nobody knows it. */
  command: string;
}

/** Who can tell of ports, the most reliable first. */
const SOURCES = ['netstat', 'lsof', 'stateless_enum', 'multicast'] as const;
export type Source = (typeof SOURCES)[number];

export interface SourceList {
  source: Source;
  ports: readonly ListeningPort[];
}

/** A port that may be a world's, with all that told of it, the most reliable first. */
export interface Candidate extends ListeningPort {
  sources: Source[];
}

/** Joins what several sources tell, so that each port is there once. */
export function mergeCandidates(lists: readonly SourceList[]): Candidate[] {
  const candidates = new Map<number, Candidate>();
  const inOrder = lists.toSorted((a, b) => SOURCES.indexOf(a.source) - SOURCES.indexOf(b.source));
  for (const { source, ports } of inOrder) {
    for (const entry of ports) {
      const known = candidates.get(entry.port);
      candidates.set(entry.port, {
        port: entry.port,
        pid: known?.pid ?? entry.pid,
        command: known?.command || entry.command,
        sources: [...new Set([...(known?.sources ?? []), source])],
      });
    }
  }
  return [...candidates.values()];
}

export const isJava = ({ command }: Pick<ListeningPort, 'command'>): boolean =>
  /java/i.test(command);

/** Told of by a source that knows of games only. */
const isHinted = ({ sources }: Candidate): boolean =>
  sources.some((source) => source === 'stateless_enum' || source === 'multicast');

/** Whom to ask first, whom next, and whom last. */
export function pingTiers(candidates: readonly Candidate[]): Candidate[][] {
  const tierOf = (candidate: Candidate) => (isJava(candidate) ? 0 : isHinted(candidate) ? 1 : 2);
  return [0, 1, 2]
    .map((tier) => candidates.filter((candidate) => tierOf(candidate) === tier))
    .filter(({ length }) => length > 0);
}

/** The first that answers, of the first tier in which anybody does. */
export async function verifyCandidates<Status>(
  tiers: readonly (readonly Candidate[])[],
  ping: (candidate: Candidate) => Promise<Status>,
): Promise<{ status: Status; candidate: Candidate } | null> {
  for (const tier of tiers) {
    const asked = tier.map(async (candidate) => ({ status: await ping(candidate), candidate }));
    const found = await Promise.any(asked).catch(() => null);
    if (found) return found;
  }
  return null;
}

interface Search {
  primaryFailed: boolean;
  candidates: readonly Candidate[];
  /** Of Windows only. */
  fallback: {
    java: 'unknown' | 'none' | 'running';
    pending: boolean;
    statelessFailed: boolean;
  } | null;
}

/** Why no world was found, as far as anybody can tell. */
export function diagnoseNoWorld({ primaryFailed, candidates, fallback }: Search): string {
  if (primaryFailed && candidates.length === 0) return 'enum_failed';
  if (fallback?.java === 'none') return 'no_java';
  if (candidates.some((candidate) => isJava(candidate) || isHinted(candidate))) return 'unverified';
  if (fallback?.java === 'running' && fallback.statelessFailed) return 'stateless_failed';
  return fallback?.pending ? 'pending' : 'no_java_listener';
}
