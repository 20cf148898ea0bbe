import type { OpenAtLoginState } from '#shared/ipc/presence';
import { capture } from '../telemetry/analytics';
import { type ItemFailure, type ItemState, type LoginItem, log } from './loginItem';
import { type OpenAtLoginRecord, ownsLoginItem, readRecord, writeRecord } from './record';

const OFF: OpenAtLoginState = {
  supported: false,
  enabled: false,
  needsApproval: false,
  decided: false,
};

const NO_ITEM: OpenAtLoginRecord = { open_at_login: false, registered: false };

/** Null where the program can't open at login. */
let loginItem: LoginItem | null = null;

export function bindOpenAtLogin(item: LoginItem | null): void {
  loginItem = item;
}

export function openAtLoginState(): OpenAtLoginState {
  if (!loginItem) return OFF;
  const record = readRecord();
  const { open_at_login, approval_pending = false, decided = false } = record;
  return {
    supported: true,
    enabled: open_at_login,
    needsApproval: open_at_login && approval_pending,
    // Older records don't say who has chosen, but whoever did has an item or wants one.
    decided: decided || ownsLoginItem(record),
  };
}

/** Answers with what the system made of the choice. Throws when the choice can't be stored. */
export function setOpenAtLogin(on: boolean, surface: 'setup' | 'settings'): OpenAtLoginState {
  if (!loginItem) return OFF;
  const before = readRecord();
  const touch = on || isOurs(loginItem, before);
  const { record, isDone } = touch
    ? change(loginItem, on, before, 'set')
    : { record: NO_ITEM, isDone: true };
  writeRecord({ ...record, decided: true });
  trackChange(loginItem, { enabled: on, surface, ok: isDone });
  return openAtLoginState();
}

const trackChange = (
  { platform }: LoginItem,
  change: { enabled: boolean; surface: 'setup' | 'settings' | 'os'; ok: boolean },
) => capture('kezlink_login_item_changed', { ...change, platform });

/** A Mac has one item for a program, and the user may have made it without us. */
const isOurs = ({ platform }: LoginItem, record: OpenAtLoginRecord) =>
  platform === 'win32' || ownsLoginItem(record);

type Phase = 'set' | 'sync';

function change(item: LoginItem, on: boolean, before: OpenAtLoginRecord, phase: Phase) {
  const { state, items, failure } = item.change(on);
  const isPending = failure === 'requires_approval';
  const isDone = !failure || isPending;
  if (failure && !(isPending && phase === 'sync')) {
    const found = { os_state: state, launch_items: Math.min(items, 9) };
    reportFailure(item, failure, { phase, enabled: on, ...found });
  }
  const wanted = on && isDone;
  const present = state === 'on' || state === 'disabled';
  const registered = wanted || (on ? present || before.registered : state !== 'off');
  const record: OpenAtLoginRecord = {
    open_at_login: wanted,
    registered,
    registered_path: registered && item.platform === 'win32' ? item.program : undefined,
    approval_pending: isPending || undefined,
  };
  return { isDone, record };
}

function reportFailure(
  item: LoginItem,
  failure: ItemFailure,
  about: { phase: Phase; enabled: boolean; os_state?: ItemState; launch_items?: number },
): void {
  log(`${about.phase}: ${failure}`);
  capture('kezlink_login_item_failed', { failure_class: failure, ...about, ...item.props });
}

/** Brings record and item together at a start: the user may have turned the item off meanwhile. */
export function syncOpenAtLoginAtLaunch(): void {
  if (!loginItem) return;
  const record = readRecord();
  if (!isOurs(loginItem, record)) return;
  const next = reconcile(loginItem, record);
  if (next !== record) writeRecord(next);
}

function reconcile(item: LoginItem, record: OpenAtLoginRecord): OpenAtLoginRecord {
  const { open_at_login, registered, approval_pending } = record;
  const state = currentState(item, record);
  if (state === 'not_found' && open_at_login) {
    reportFailure(item, 'not_found', { phase: 'sync', enabled: true });
  }
  if (state === 'unknown' || state === 'not_found') return record;
  if (!open_at_login) {
    if (state !== 'off') return tryAgain(item, false, record);
    return registered ? NO_ITEM : record;
  }
  if (state === 'on') {
    const known = registered && !approval_pending;
    return known ? record : { ...record, registered: true, approval_pending: undefined };
  }
  if (state === 'disabled' && approval_pending) return record;
  // A Windows item also goes missing when the program moves.
  if (state === 'off' && !(item.platform === 'darwin' && registered)) {
    return tryAgain(item, true, record);
  }
  log(`turned off in the system (${state}); following it`);
  trackChange(item, { enabled: false, surface: 'os', ok: true });
  const left = state === 'disabled' && {
    registered: true,
    registered_path: record.registered_path,
  };
  return { ...NO_ITEM, ...left, decided: true };
}

/** A failure leaves the record as it is, for the next start. */
function tryAgain(item: LoginItem, on: boolean, before: OpenAtLoginRecord): OpenAtLoginRecord {
  const { isDone, record } = change(item, on, before, 'sync');
  return isDone ? record : before;
}

/** An update can move the program; an item for its old place that the user turned off still counts. */
function currentState(item: LoginItem, { registered_path: old }: OpenAtLoginRecord): ItemState {
  const { state } = item.read();
  const moved = old !== undefined && old.toLowerCase() !== item.program.toLowerCase();
  return state === 'off' && moved && item.read(old).state === 'disabled' ? 'disabled' : state;
}

/** Leaves no item behind that would start a program without its data. */
export function unregisterOpenAtLoginForReset(): void {
  if (!loginItem) return;
  try {
    if (isOurs(loginItem, readRecord())) loginItem.set(false);
  } catch (error) {
    log(`reset removal failed: ${(error as Error).message}`);
  }
}
