import { EventEmitter, once } from 'node:events';
import type { CallReport, CutOff } from '#shared/calls';
import { IpcChannel } from '#shared/ipc/contract';
import { Listeners } from '../service/listeners';
import { pushTo } from '../windows/push';

/** For this long after a call, what a companion says still belongs to it. */
const RECENT_CALL_GRACE_MS = 8000;
/** How long a page may take to report the end of a call. */
const REPORT_MS = 60_000;

interface Call {
  /** When the call was connected, or `null` while it rings. */
  since: number | null;
  /**
   * When the call ended, and who ended it. Later reports of a call that `main` ended are ignored.
   */
  over?: { at: number; by: 'page' | 'companion' | 'main' };
}

/** The latest call of each companion. */
const calls = new Map<string, Call>();

let unheard: readonly CutOff[] = [];

/** Saves how much of each interrupted line was heard, in case the calls end now. */
export function noteUnheard(cuts: readonly CutOff[]): void {
  unheard = cuts;
}

/** Emits a companion's id when her call is connected. */
const connections = new EventEmitter();

const changes = new Listeners<{ characterId: string; onCall: boolean }>('calls');
/** Calls a listener when a companion's call starts or ends. */
export const onCallChange = changes.add.bind(changes);

function end(characterId: string, call: Call, over: Call['over']): void {
  const wasOpen = !call.over;
  call.over = over;
  if (wasOpen) changes.notify({ characterId, onCall: false });
}

const isRecent = (since: number, ms: number): boolean => Date.now() - since <= ms;

const connectedMs = ({ since, over }: Call): number | null =>
  since === null ? null : Math.max(0, (over?.at ?? Date.now()) - since);

export function isCallActive(characterId: string): boolean {
  const call = calls.get(characterId);
  return call !== undefined && !call.over;
}

export const isAnyoneOnCall = (): boolean => [...calls.keys()].some(isCallActive);

/** Whether the companion is on a call, or was a moment ago. */
export function wasCallRecentlyActive(characterId: string): boolean {
  const call = calls.get(characterId);
  return call !== undefined && (!call.over || isRecent(call.over.at, RECENT_CALL_GRACE_MS));
}

/** Resolves when the companion's call is connected. Rejects when `signal` aborts. */
export async function whenConnected(characterId: string, signal: AbortSignal): Promise<void> {
  if (!calls.get(characterId)?.since) await once(connections, characterId, { signal });
}

/** A call that this process ended. */
interface ClosedCall {
  characterId: string;
  /** `null` if the call never connected. */
  connectedMs: number | null;
  /** What the user heard of an interrupted companion's last line; empty if nothing. */
  heard?: string | undefined;
}

/** Returns the connected calls. */
export const liveCallsNow = (): ClosedCall[] =>
  [...calls].flatMap(([characterId, call]) =>
    call.over || call.since === null ? [] : [{ characterId, connectedMs: connectedMs(call) }],
  );

/** What a report has changed. */
interface CallChange {
  onCall: boolean;
  /** How long an ended call was connected, or `null` if it never was. */
  connectedMs: number | null;
}

/** Updates a call from its page's report. Returns `null` if the report changes nothing. */
export function applyCallReport(report: CallReport): CallChange | null {
  const { characterId, live = false } = report;
  const call = calls.get(characterId);
  const isAlreadyClosed = call?.over?.by === 'main' && isRecent(call.over.at, REPORT_MS);
  if (!report.active) {
    if (call) end(characterId, call, { at: call.over?.at ?? Date.now(), by: 'page' });
    return isAlreadyClosed ? null : { onCall: false, connectedMs: report.connectedMs || null };
  }
  if (live && isAlreadyClosed) return null;
  // Resume a call that the companion has ended if the user said more.
  const isNew = !live || !call || (call.over !== undefined && call.over.by !== 'companion');
  const since = isNew ? null : call.since;
  calls.set(characterId, { since: live ? (since ?? Date.now()) : null });
  if (live) connections.emit(characterId);
  if (!call || call.over) changes.notify({ characterId, onCall: true });
  return isNew ? { onCall: true, connectedMs: null } : null;
}

/** Ends the call for the companion. The page lets her finish her goodbye, then reports the end. */
export function endCallFromCompanion(characterId: string): void {
  const call = calls.get(characterId);
  if (call && !call.over) end(characterId, call, { at: Date.now(), by: 'companion' });
  pushTo('main', IpcChannel.voice.callEnded, { characterId });
}

/** Ends every call, including those whose end the page hasn't reported yet. */
export function closeAllCalls(): ClosedCall[] {
  const open = [...calls].filter(
    ([, { over }]) => !over || (over.by === 'companion' && isRecent(over.at, REPORT_MS)),
  );
  return open.map(([characterId, call]) => {
    const heard = unheard.find((cut) => cut.characterId === characterId)?.heard;
    const closed = { characterId, connectedMs: connectedMs(call), heard };
    end(characterId, call, { at: Date.now(), by: 'main' });
    return closed;
  });
}

/** Settles the closed calls of a page that is gone, since it reports nothing more. */
export function stopAwaitingReports(): void {
  for (const { over } of calls.values()) if (over) over.by = 'page';
}
