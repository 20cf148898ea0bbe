import type { CallReport } from '#shared/calls';

/** How long a call that ended still explains what a companion says. */
const RECENT_CALL_GRACE_MS = 8000;
/** How long a page may take to report what happened to a call. */
const REPORT_MS = 60_000;

interface LiveCall {
  characterId: string;
  connectedMs: number;
}

/** A call that ended here; `connectedMs` is null when it never connected. */
export interface ClosedCall {
  characterId: string;
  connectedMs: number | null;
}

/** Since when each companion's call has been connected; null while it rings. */
const active = new Map<string, number | null>();
const endedAt = new Map<string, number>();
/** Calls that this process ended: what their page still reports of them is known. */
const closedByMain = new Map<string, number>();
/** Calls that a companion ended, and their page hasn't reported yet. */
const unreported = new Map<string, { connectedMs: number | null; endedAt: number }>();

const isRecent = (since: number | undefined, ms: number): boolean =>
  since !== undefined && Date.now() - since <= ms;

export const isCallActive = (characterId: string): boolean => active.has(characterId);

/** Whether she is on a call, or was until a moment ago. */
export const wasCallRecentlyActive = (characterId: string): boolean =>
  active.has(characterId) || isRecent(endedAt.get(characterId), RECENT_CALL_GRACE_MS);

export const liveCallsNow = (now = Date.now()): LiveCall[] =>
  [...active].flatMap(([characterId, since]) =>
    since === null ? [] : [{ characterId, connectedMs: Math.max(0, now - since) }],
  );

function begin(characterId: string): void {
  active.set(characterId, null);
  for (const past of [endedAt, closedByMain, unreported]) past.delete(characterId);
}

function end(characterId: string): void {
  if (active.delete(characterId)) endedAt.set(characterId, Date.now());
}

/** What a report changes; null when it tells nothing new. */
export interface CallChange {
  onCall: boolean;
  /** How long an ended call was connected; null when it never was. */
  connectedMs: number | null;
}

export function applyCallReport(report: CallReport): CallChange | null {
  const { characterId, live = false, connectedMs = 0 } = report;
  const isClosed = isRecent(closedByMain.get(characterId), REPORT_MS);
  if (!report.active) {
    unreported.delete(characterId);
    closedByMain.delete(characterId);
    if (isClosed) return null;
    end(characterId);
    return { onCall: false, connectedMs: connectedMs || null };
  }
  if (live && isClosed) return null;
  const isNew = !live || !active.has(characterId);
  if (isNew) begin(characterId);
  if (live) active.set(characterId, active.get(characterId) ?? Date.now());
  return isNew ? { onCall: true, connectedMs: null } : null;
}

/** A companion hangs up from her game; her page will finish her goodbye and report the end. */
export function endCallFromCompanion(characterId: string): void {
  if (!active.has(characterId)) return;
  const [call] = liveCallsNow().filter((call) => call.characterId === characterId);
  unreported.set(characterId, { connectedMs: call?.connectedMs ?? null, endedAt: Date.now() });
  end(characterId);
}

/** Ends every call, also those whose end was still to be reported. */
export function closeAllCalls(): ClosedCall[] {
  const now = Date.now();
  const closed = [
    ...[...active].map(([characterId, since]) => ({
      characterId,
      connectedMs: since === null ? null : Math.max(0, now - since),
    })),
    ...[...unreported].flatMap(([characterId, { connectedMs, endedAt }]) =>
      isRecent(endedAt, REPORT_MS) ? [{ characterId, connectedMs }] : [],
    ),
  ];
  for (const { characterId } of closed) {
    end(characterId);
    closedByMain.set(characterId, now);
  }
  unreported.clear();
  return closed;
}

/** The page that held the calls is gone, and reports nothing any more. */
export const expectNoReports = (): void => closedByMain.clear();
