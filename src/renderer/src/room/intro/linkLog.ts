/** The steps that are needed before a companion can live on the desktop. */
const LINK_MILESTONES = [
  // The companion's figure for the room, in this order.
  'sent',
  'answered',
  'running',
  'baked',
  'installed',
  // The room itself, in parallel.
  'host',
] as const;
export type LinkMilestone = (typeof LINK_MILESTONES)[number];

export type LinkFailure =
  | 'offline'
  | 'network'
  | 'timeout'
  | 'bake_failed'
  | 'install'
  | 'http'
  | 'auth'
  | 'host'
  | 'error';

export type LinkEvent =
  { kind: 'milestone'; milestone: LinkMilestone } | { kind: 'failed'; failure: LinkFailure };

/** When each step happened, in milliseconds since the start of the film. */
export interface LinkLog {
  readonly at: Readonly<Partial<Record<LinkMilestone, number>>>;
  readonly failed: { readonly at: number; readonly failure: LinkFailure } | null;
}

export const emptyLog = (): LinkLog => ({ at: {}, failed: null });

/** Returns a log in which everything was ready from the start. */
export const instantLog = (): LinkLog => ({
  at: Object.fromEntries(LINK_MILESTONES.map((milestone) => [milestone, 0])),
  failed: null,
});

/** Adds an event to the log. Events after a failure are ignored. */
export function recordLink(log: LinkLog, event: LinkEvent, now: number): LinkLog {
  if (log.failed) return log;
  const at = Math.max(0, now);
  if (event.kind === 'failed') return { ...log, failed: { at, failure: event.failure } };
  return { ...log, at: { [event.milestone]: at, ...log.at } };
}
