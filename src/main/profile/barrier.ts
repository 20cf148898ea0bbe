import { AsyncLocalStorage } from 'node:async_hooks';
import { CodedError } from '#shared/codedError';
import { msg } from '#shared/i18n/message';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { getActiveScope } from './scope';

// Keeps accounts apart while the open profile changes:
// - `withScopedTurn` runs what a user waits for. A switch refuses new turns.
// - `beginSessionStart` begins lasting sessions. A switch refuses new ones.
// - `trackScopedWrite` registers pending writes. A switch waits for them.

/** The longest time that a switch waits for the old account's sessions to end. */
export const ACCOUNT_TEARDOWN_CEILING_MS = 10_000;
const DRAIN_TIMEOUT_MS = 8_000;

export const isProfileOpen = (scope: string): boolean => scope === getActiveScope();

/** Returns a function that tells whether this profile is still open. */
export function profileCheck(): () => boolean {
  const scope = getActiveScope();
  return () => isProfileOpen(scope);
}

const pendingWrites = new Set<Promise<void>>();
// Counters, not flags: switches queue up, and a sign-out can end sessions during one.
let teardowns = 0;
let switches = 0;
/** Increases with each change of scope, so that older work notices that it is stale. */
let generation = 0;
const turnGeneration = new AsyncLocalStorage<number>();

const switchRunning = () => switches > 0 || teardowns > 0;

export const accountSwitchingError = () =>
  new CodedError('ACCOUNT_SWITCHING', msg('the account is changing, try again in a moment'));

/** Makes a switch of accounts wait for this write. Returns the same promise. */
export function trackScopedWrite<T>(write: Promise<T>): Promise<T> {
  const done = () => void pendingWrites.delete(settled);
  const settled: Promise<void> = write.then(done, done);
  pendingWrites.add(settled);
  return write;
}

export const pendingScopedWrites = () => pendingWrites.size;

/** Waits for the tracked writes, including new ones. Returns false if the time runs out first. */
export async function drainScopedWrites(timeoutMs = DRAIN_TIMEOUT_MS): Promise<boolean> {
  const deadline = Date.now() + timeoutMs;
  while (pendingWrites.size > 0) {
    const left = deadline - Date.now();
    if (left <= 0 || !(await settlesWithin(Promise.all(pendingWrites), left))) return false;
  }
  return true;
}

/** Ends an account's sessions. After `ceilingMs` it stops waiting, but the work continues. */
export async function withAccountTeardown<T>(
  fn: () => Promise<T>,
  ceilingMs = ACCOUNT_TEARDOWN_CEILING_MS,
): Promise<T | undefined> {
  teardowns++;
  try {
    const work = fn();
    if (await settlesWithin(work, ceilingMs)) return await work;
    logger.warn(`account teardown still running after ${ceilingMs}ms, switching anyway`);
  } finally {
    teardowns--;
  }
}

export const isAccountTeardownActive = () => teardowns > 0;

/** Refuses new sessions and turns until the returned function is called. */
export function beginScopeSwitch(): () => void {
  switches++;
  let released = false;
  return () => {
    if (!released) switches--;
    released = true;
  };
}

export const isScopeSwitchPending = () => switches > 0;

export function noteScopeChanged(): void {
  generation++;
}

/**
 * Call this before a live session starts; it throws during a switch. Check `stillValid` after each
 * `await`, and before the session counts as live.
 */
export function beginSessionStart(): { stillValid(): boolean } {
  if (switchRunning()) throw accountSwitchingError();
  const startGeneration = generation;
  return { stillValid: () => !switchRunning() && generation === startGeneration };
}

/**
 * Runs a chat turn that remembers its account across every `await`. A nested turn is refused if the
 * account has changed.
 */
export function withScopedTurn<T>(fn: () => Promise<T>): Promise<T> {
  if (!scopedTurnCurrent()) return Promise.reject(accountSwitchingError());
  return turnGeneration.run(generation, fn);
}

/**
 * Wraps a change that a page requests. It is refused during a switch, when the page still shows the
 * old account. A later switch waits for it.
 */
export const scopedChange =
  <Args extends unknown[], T>(change: (...args: Args) => Promise<T>) =>
  (...args: Args): Promise<T> =>
    trackScopedWrite(withScopedTurn(() => change(...args)));

/** Whether the current turn may still write. Work outside any turn may, except during a switch. */
export function scopedTurnCurrent(): boolean {
  return !switchRunning() && (turnGeneration.getStore() ?? generation) === generation;
}

/** Throws if the account has changed since this turn began. */
export function assertScopedTurn(): void {
  if (!scopedTurnCurrent()) throw accountSwitchingError();
}
