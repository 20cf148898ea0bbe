import { EventEmitter, once } from 'node:events';
import type { CallReport, CutOff } from '#shared/calls';
import { IpcChannel } from '#shared/ipc/contract';
import { Listeners } from '../service/listeners';
import { pushTo } from '../windows/push';

/** How long a call that ended still explains what a companion says. */
const RECENT_CALL_GRACE_MS = 8000;
/** How long a page may take to report what happened to a call. */
const REPORT_MS = 60_000;

interface Call {
  /** When it was connected; null while it rings. */
  since: number | null;
  /** Who ended it. What their page still reports of a call that this process ended is known. */
  over?: { at: number; by: 'page' | 'companion' | 'main' };
}

/** The latest call of each companion. */
const calls = new Map<string, Call>();

let unheard: readonly CutOff[] = [];

/** Notes who would be cut off if the calls ended now. */
export function noteUnheard(cuts: readonly CutOff[]): void {
  unheard = cuts;
}

/** Tells by a companion's id that her call has been connected. */
const connections = new EventEmitter();

const changes = new Listeners<{ characterId: string; onCall: boolean }>('calls');
/** Tells who is called, and whose call is over. */
export const onCallChange = changes.add.bind(changes);

function end(characterId: string, call: Call, over: Call['over']): void {
  const isNews = !call.over;
  call.over = over;
  if (isNews) changes.notify({ characterId, onCall: false });
}

const isRecent = (since: number, ms: number): boolean => Date.now() - since <= ms;

const connectedMs = ({ since, over }: Call): number | null =>
  since === null ? null : Math.max(0, (over?.at ?? Date.now()) - since);

export function isCallActive(characterId: string): boolean {
  const call = calls.get(characterId);
  return call !== undefined && !call.over;
}

export const isAnyoneOnCall = (): boolean => [...calls.keys()].some(isCallActive);

/** Whether she is on a call, or was until a moment ago. */
export function wasCallRecentlyActive(characterId: string): boolean {
  const call = calls.get(characterId);
  return call !== undefined && (!call.over || isRecent(call.over.at, RECENT_CALL_GRACE_MS));
}

/** Settles once she can be heard, and fails with the signal. */
export async function whenConnected(characterId: string, signal: AbortSignal): Promise<void> {
  if (!calls.get(characterId)?.since) await once(connections, characterId, { signal });
}

/** A call that ended here; `connectedMs` is null when it never connected. */
interface ClosedCall {
  characterId: string;
  connectedMs: number | null;
  /** The last line that was heard of a companion who had more to say; '' if none was. */
  heard?: string | undefined;
}

/** The calls that are connected. */
export const liveCallsNow = (): ClosedCall[] =>
  [...calls].flatMap(([characterId, call]) =>
    call.over || call.since === null ? [] : [{ characterId, connectedMs: connectedMs(call) }],
  );

/** What a report changes; null when it tells nothing new. */
interface CallChange {
  onCall: boolean;
  /** How long an ended call was connected; null when it never was. */
  connectedMs: number | null;
}

export function applyCallReport(report: CallReport): CallChange | null {
  const { characterId, live = false } = report;
  const call = calls.get(characterId);
  const isKnown = call?.over?.by === 'main' && isRecent(call.over.at, REPORT_MS);
  if (!report.active) {
    if (call) end(characterId, call, { at: call.over?.at ?? Date.now(), by: 'page' });
    return isKnown ? null : { onCall: false, connectedMs: report.connectedMs || null };
  }
  if (live && isKnown) return null;
  // One that the companion has hung up may go on, if the user had more to say.
  const isNew = !live || !call || (call.over !== undefined && call.over.by !== 'companion');
  const since = isNew ? null : call.since;
  calls.set(characterId, { since: live ? (since ?? Date.now()) : null });
  if (live) connections.emit(characterId);
  if (!call || call.over) changes.notify({ characterId, onCall: true });
  return isNew ? { onCall: true, connectedMs: null } : null;
}

/** Hangs up for the companion. The page lets her finish her goodbye, then reports the end. */
export function endCallFromCompanion(characterId: string): void {
  const call = calls.get(characterId);
  if (call && !call.over) end(characterId, call, { at: Date.now(), by: 'companion' });
  pushTo('main', IpcChannel.voice.callEnded, { characterId });
}

/** Ends every call, also those whose end was still to be reported. */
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

/** The page that held the calls is gone, and reports nothing any more. */
export function expectNoReports(): void {
  for (const { over } of calls.values()) if (over) over.by = 'page';
}
