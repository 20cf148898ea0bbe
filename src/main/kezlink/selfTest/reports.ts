import { setTimeout as sleep } from 'node:timers/promises';
import type { FromHost } from '../pipe';
import { type Happening, onHappening } from '../session/happenings';
import type { SupervisorEvent } from '../session/supervisor';

const POLL_MS = 100;

/** The supervisor's events, with names that no message of the host has. */
type Supervised = {
  [T in SupervisorEvent['type']]: Omit<Extract<SupervisorEvent, { type: T }>, 'type'> & {
    type: `sup:${T}`;
  };
}[SupervisorEvent['type']];
type Report = FromHost | Supervised;
export type ReportOf<T extends Report['type']> = Extract<Report, { type: T }>;

/** Calls `ask` until it returns something. Returns `null` if the time is up. */
export async function waitFor<T>(
  ask: () => T | undefined | null | false,
  limitMs: number,
): Promise<T | null> {
  const end = performance.now() + limitMs;
  for (;;) {
    const answer = ask();
    if (answer) return answer;
    if (performance.now() > end) return null;
    await sleep(POLL_MS);
  }
}

/** Records everything that is reported about the room on the desktop, with times. */
export class Reports {
  readonly events: { at: number; report: Report }[] = [];
  readonly beats: { at: number; fps: number }[] = [];
  private readonly analytics: { at: number; event: string; props: object }[] = [];
  /** The process that currently shows the room. */
  hostPid: number | null = null;

  constructor(private readonly log: (line: string) => void) {
    onHappening((happening) => this.record(happening));
  }

  private record(happening: Happening): void {
    const at = performance.now();
    const brief = (it: object) => JSON.stringify(it).slice(0, 300);
    if (happening.from === 'analytics') {
      const { event, props } = happening;
      this.analytics.push({ at, event, props });
      this.log(`analytics ${event} ${brief(props)}`);
    } else if (happening.from === 'supervisor') {
      const { event } = happening;
      if (event.type === 'spawn') this.hostPid = event.pid;
      if (event.type === 'exit') this.hostPid = null;
      this.events.push({ at, report: { ...event, type: `sup:${event.type}` } as Supervised });
      this.log(`supervisor ${event.type} ${JSON.stringify(event)}`);
    } else if (happening.message.type === 'heartbeat') {
      this.beats.push({ at, fps: happening.message.effectiveFps });
    } else {
      this.events.push({ at, report: happening.message });
      this.log(`host: ${brief(happening.message)}`);
    }
  }

  /** Returns the first report of a type since a time. */
  since<T extends Report['type']>(
    at: number,
    type: T,
    fits: (report: ReportOf<T>) => boolean = () => true,
  ): { at: number; report: ReportOf<T> } | undefined {
    return this.events.find(
      (it): it is { at: number; report: ReportOf<T> } =>
        it.at >= at && it.report.type === type && fits(it.report as ReportOf<T>),
    );
  }

  /** Waits for such a report. Returns `null` if it doesn't come in time. */
  next = <T extends Report['type']>(
    at: number,
    type: T,
    limitMs: number,
    fits?: (report: ReportOf<T>) => boolean,
  ) => waitFor(() => this.since(at, type, fits), limitMs);

  /** Returns the last report of a type. */
  last<T extends Report['type']>(
    type: T,
    fits: (report: ReportOf<T>) => boolean = () => true,
  ): ReportOf<T> | undefined {
    return this.events.findLast(({ report }) => report.type === type && fits(report as ReportOf<T>))
      ?.report as ReportOf<T> | undefined;
  }

  analyticsSince = (at: number, event: string, fits: (props: object) => boolean = () => true) =>
    this.analytics.find((it) => it.at >= at && it.event === event && fits(it.props));

  /** Waits until two heartbeats in a row have a wanted frame rate, and returns it. */
  async fpsSince(at: number, isWanted: (fps: number) => boolean, limitMs: number) {
    const settled = () => {
      const beats = this.beats.filter((beat) => beat.at >= at).slice(-2);
      return beats.length === 2 && beats.every(({ fps }) => isWanted(fps)) && beats[1];
    };
    return (await waitFor(settled, limitMs))?.fps ?? null;
  }
}

export const isDrawing = (fps: number): boolean => fps > 0;
export const isResting = (fps: number): boolean => fps === 0;
