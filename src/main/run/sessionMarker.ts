import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { z } from 'zod';
import { atomicWriteSync } from '../storage/durable';
import type { BuildChannel } from './buildChannel';

export const SESSION_MARKER_FILE = 'session.json';

/** How a run ended, by the last state that it saved. */
const PREV_EXIT = {
  open: 'unclean',
  closing: 'quit_hang',
  start_failed: 'start_failed',
  closed: 'clean',
  os_shutdown: 'os_shutdown',
} as const;

type State = keyof typeof PREV_EXIT;
type FinalState = Exclude<State, 'open' | 'closing'>;
type PrevExit = (typeof PREV_EXIT)[State] | 'none';

export const isBadExit = (prevExit: PrevExit): boolean =>
  prevExit === 'unclean' || prevExit === 'quit_hang' || prevExit === 'start_failed';

/** The record of one run, which keeps its last state even after a crash. */
interface SessionMarker {
  v: 1;
  state: State;
  session_id: string;
  version: string;
  channel: BuildChannel;
  packaged: boolean;
  started_at: number;
  last_beat_at: number;
  surface: string | null;
  renderer_unresponsive?: boolean;
  crash_kind?: 'main_uncaught' | 'renderer_gone' | 'child_gone';
  closing_at?: number;
  ended_at?: number;
}

type Run = { sessionId: string; version: string; channel: BuildChannel; packaged: boolean };
type Patch = Partial<Pick<SessionMarker, 'surface' | 'renderer_unresponsive' | 'crash_kind'>>;

/** Only the required fields: older versions wrote fewer. */
const StoredSchema = z.looseObject({
  v: z.literal(1),
  state: z.enum(Object.keys(PREV_EXIT) as State[]),
  session_id: z.string(),
  version: z.string(),
  started_at: z.number(),
  last_beat_at: z.number(),
});
type StoredMarker = z.infer<typeof StoredSchema>;

export function readPreviousSession(file: string): {
  prevExit: PrevExit;
  marker: StoredMarker | null;
} {
  try {
    const marker = StoredSchema.parse(JSON.parse(readFileSync(file, 'utf8')));
    return { prevExit: PREV_EXIT[marker.state], marker };
  } catch {
    return { prevExit: 'none', marker: null };
  }
}

/**
 * Never throws, because the program must also run without a marker. Returns whether it was written.
 */
function writeMarker(file: string, marker: SessionMarker): boolean {
  const text = JSON.stringify(marker);
  try {
    mkdirSync(dirname(file), { recursive: true });
    atomicWriteSync(file, text);
    return true;
  } catch {}
  try {
    writeFileSync(file, text);
    return true;
  } catch {
    return false;
  }
}

const newMarker = (state: State, run: Run, startedAt: number): SessionMarker => ({
  v: 1,
  state,
  session_id: run.sessionId,
  version: run.version,
  channel: run.channel,
  packaged: run.packaged,
  started_at: startedAt,
  last_beat_at: startedAt,
  surface: null,
});

/** Creates this run's marker. Nothing is written before `open` or after `close`. */
export function createSessionMarker(file: string, init: Run & { now?: number }) {
  const marker = newMarker('open', init, init.now ?? Date.now());
  const write = (change: Partial<SessionMarker>, now: number) => {
    if (marker.ended_at !== undefined) return;
    Object.assign(marker, change, { last_beat_at: Math.max(marker.last_beat_at, now) });
    writeMarker(file, marker);
  };
  return {
    open: () => void writeMarker(file, marker),
    update: (patch: Patch = {}, now = Date.now()) => write(patch, now),
    closing(now = Date.now()) {
      if (marker.state === 'open') write({ state: 'closing', closing_at: now }, now);
    },
    close: (state: FinalState, now = Date.now()) => write({ state, ended_at: now }, now),
    current: (): SessionMarker => ({ ...marker }),
  };
}

/**
 * Records a start that failed before it had a marker. Keeps a later marker, and a bad exit that
 * isn't reported yet.
 */
export function recordFailedStart(
  file: string,
  init: Run & { startedAt: number; now?: number },
): boolean {
  const { prevExit, marker } = readPreviousSession(file);
  if (marker && marker.started_at >= init.startedAt) return false;
  if (isBadExit(prevExit)) return false;
  return writeMarker(file, {
    ...newMarker('start_failed', init, init.startedAt),
    ended_at: Math.max(init.now ?? Date.now(), init.startedAt),
  });
}

/** Returns the properties of the event that reports how the previous run ended. */
export function uncleanExitProps(marker: StoredMarker) {
  const { started_at, last_beat_at, closing_at } = marker;
  const text = (value: unknown) => (typeof value === 'string' ? value : null);
  const span = (from: number) => Math.max(0, Math.round(last_beat_at - from));
  const startedAt = new Date(started_at);
  return {
    prev_exit: PREV_EXIT[marker.state],
    prev_session_id: marker.session_id,
    prev_version: marker.version,
    prev_channel: text(marker.channel),
    prev_packaged: marker.packaged === true,
    prev_uptime_ms: span(started_at),
    prev_surface: text(marker.surface) ?? 'none',
    prev_renderer_unresponsive: marker.renderer_unresponsive === true,
    prev_crash_kind: text(marker.crash_kind),
    prev_started_at: Number.isNaN(startedAt.getTime()) ? null : startedAt.toISOString(),
    ...(marker.state === 'closing' &&
      typeof closing_at === 'number' && { prev_quit_wait_ms: span(closing_at) }),
  };
}
