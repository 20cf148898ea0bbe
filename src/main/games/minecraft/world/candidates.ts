/** A port that a program on this computer listens on. */
export interface ListeningPort {
  port: number;
  pid: number | null;
  /** The name of the process, or an empty text if it is unknown. */
  command: string;
}

/** The sources of ports, the most reliable first. */
const SOURCES = ['netstat', 'lsof', 'stateless_enum', 'multicast'] as const;
export type Source = (typeof SOURCES)[number];

export interface SourceList {
  source: Source;
  ports: readonly ListeningPort[];
}

/** A port that may belong to a world, with its sources, the most reliable first. */
export interface Candidate extends ListeningPort {
  sources: Source[];
}

/** Merges the lists of several sources, with one entry for each port. */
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

/** Whether one of the sources only lists games. */
const isLikely = ({ sources }: Candidate): boolean =>
  sources.some((source) => source === 'stateless_enum' || source === 'multicast');

/** Groups ports in the order to ping them: Java, other likely games, the rest. */
export function pingTiers(candidates: readonly Candidate[]): Candidate[][] {
  const tierOf = (candidate: Candidate) => (isJava(candidate) ? 0 : isLikely(candidate) ? 1 : 2);
  return [0, 1, 2]
    .map((tier) => candidates.filter((candidate) => tierOf(candidate) === tier))
    .filter(({ length }) => length > 0);
}

/** Returns the first world that answers. Pings one tier after the other. */
export async function verifyCandidates<Status>(
  tiers: readonly (readonly Candidate[])[],
  ping: (candidate: Candidate) => Promise<Status>,
): Promise<{ status: Status; candidate: Candidate } | null> {
  for (const tier of tiers) {
    const pings = tier.map(async (candidate) => ({ status: await ping(candidate), candidate }));
    const found = await Promise.any(pings).catch(() => null);
    if (found) return found;
  }
  return null;
}

interface Search {
  primaryFailed: boolean;
  candidates: readonly Candidate[];
  /** The state of the Windows fallback, or `null` on other systems. */
  fallback: {
    java: 'unknown' | 'none' | 'running';
    pending: boolean;
    statelessFailed: boolean;
  } | null;
}

/** Returns the most likely reason why no world was found, for analytics. */
export function diagnoseNoWorld({ primaryFailed, candidates, fallback }: Search): string {
  if (primaryFailed && candidates.length === 0) return 'enum_failed';
  if (fallback?.java === 'none') return 'no_java';
  if (candidates.some((candidate) => isJava(candidate) || isLikely(candidate))) return 'unverified';
  if (fallback?.java === 'running' && fallback.statelessFailed) return 'stateless_failed';
  return fallback?.pending ? 'pending' : 'no_java_listener';
}
