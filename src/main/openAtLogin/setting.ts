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

/** `null` if the program can't open at login. */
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
    // Older records lack `decided`: a login item shows that the user chose.
    decided: decided || ownsLoginItem(record),
  };
}

/** Changes the setting, and returns the resulting state. Throws if the choice can't be stored. */
export function setOpenAtLogin(on: boolean, surface: 'setup' | 'settings'): OpenAtLoginState {
  if (!loginItem) return OFF;
  const before = readRecord();
  const mustChange = on || isOurs(loginItem, before);
  const { record, isDone } = mustChange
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

/**
 * Whether we created the item. A Mac has one item per program, and the user may have created it.
 */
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
  const exists = state === 'on' || state === 'disabled';
  const registered = wanted || (on ? exists || before.registered : state !== 'off');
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

/** Synchronises the record with the login item, which the user may have changed. */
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
    if (state !== 'off') return retry(item, false, record);
    return registered ? NO_ITEM : record;
  }
  if (state === 'on') {
    const isUpToDate = registered && !approval_pending;
    return isUpToDate ? record : { ...record, registered: true, approval_pending: undefined };
  }
  if (state === 'disabled' && approval_pending) return record;
  // A Windows item also disappears when the program moves.
  if (state === 'off' && !(item.platform === 'darwin' && registered)) {
    return retry(item, true, record);
  }
  log(`turned off in the system (${state}); following it`);
  trackChange(item, { enabled: false, surface: 'os', ok: true });
  const remaining = state === 'disabled' && {
    registered: true,
    registered_path: record.registered_path,
  };
  return { ...NO_ITEM, ...remaining, decided: true };
}

/** Changes the item again. After a failure, keeps the record for the next start. */
function retry(item: LoginItem, on: boolean, before: OpenAtLoginRecord): OpenAtLoginRecord {
  const { isDone, record } = change(item, on, before, 'sync');
  return isDone ? record : before;
}

/**
 * Returns the item's state. After the program has moved, also respects a disabled item for its old
 * path.
 */
function currentState(item: LoginItem, { registered_path: old }: OpenAtLoginRecord): ItemState {
  const { state } = item.read();
  const moved = old !== undefined && old.toLowerCase() !== item.program.toLowerCase();
  return state === 'off' && moved && item.read(old).state === 'disabled' ? 'disabled' : state;
}

/** Removes the login item before a reset. */
export function unregisterOpenAtLoginForReset(): void {
  if (!loginItem) return;
  try {
    if (isOurs(loginItem, readRecord())) loginItem.set(false);
  } catch (error) {
    log(`reset removal failed: ${(error as Error).message}`);
  }
}
