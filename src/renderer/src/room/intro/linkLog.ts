/** What has to be done before a companion can live on the desktop. */
const LINK_MILESTONES = [
  // Her look for the room, each step after the one before.
  'sent',
  'answered',
  'running',
  'baked',
  'installed',
  // The room itself, meanwhile.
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

/** When what happened, in milliseconds since the intro began. */
export interface LinkLog {
  readonly at: Readonly<Partial<Record<LinkMilestone, number>>>;
  readonly failed: { readonly at: number; readonly failure: LinkFailure } | null;
}

export const emptyLog = (): LinkLog => ({ at: {}, failed: null });

/** Everything was there from the start. */
export const instantLog = (): LinkLog => ({
  at: Object.fromEntries(LINK_MILESTONES.map((milestone) => [milestone, 0])),
  failed: null,
});

/** Whatever comes after a failure no longer counts. */
export function recordLink(log: LinkLog, event: LinkEvent, now: number): LinkLog {
  if (log.failed) return log;
  const at = Math.max(0, now);
  if (event.kind === 'failed') return { ...log, failed: { at, failure: event.failure } };
  return { ...log, at: { [event.milestone]: at, ...log.at } };
}
