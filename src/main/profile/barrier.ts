import { AsyncLocalStorage } from 'node:async_hooks';
import { CodedError } from '#shared/codedError';
import { msg } from '#shared/i18n/message';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { getActiveScope } from './scope';

// Keeps accounts apart while one profile gives way to another. Work that a user waits for runs in
// `withScopedTurn`, what lasts begins with `beginSessionStart`, and what is still to be written goes
// through `trackScopedWrite`. While it runs, a switch refuses the first two; for the third it waits.

/** How long a switch of accounts waits at most for the old account's sessions to end. */
export const ACCOUNT_TEARDOWN_CEILING_MS = 10_000;
const DRAIN_TIMEOUT_MS = 8_000;

/** Whether the profile of that scope is the one that is open. */
export const isProfileOpen = (scope: string): boolean => scope === getActiveScope();

/** Returns a function that tells whether this profile is still open. */
export function profileCheck(): () => boolean {
  const scope = getActiveScope();
  return () => isProfileOpen(scope);
}

const pendingWrites = new Set<Promise<void>>();
// Counts, not flags: switches queue up, and a sign-out may end sessions beside one.
let teardowns = 0;
let switches = 0;
/** Goes up with each change of scope, so that work from before can tell it is stale. */
let generation = 0;
const turnGeneration = new AsyncLocalStorage<number>();

const switchRunning = () => switches > 0 || teardowns > 0;

export const accountSwitchingError = () =>
  new CodedError('ACCOUNT_SWITCHING', msg('the account is changing, try again in a moment'));

/** Makes a switch of accounts wait for this write; hands the write back. */
export function trackScopedWrite<T>(write: Promise<T>): Promise<T> {
  const done = () => void pendingWrites.delete(settled);
  const settled: Promise<void> = write.then(done, done);
  pendingWrites.add(settled);
  return write;
}

export const pendingScopedWrites = () => pendingWrites.size;

/** Waits for the tracked writes, those that join meanwhile too; false when time ran out first. */
export async function drainScopedWrites(timeoutMs = DRAIN_TIMEOUT_MS): Promise<boolean> {
  const deadline = Date.now() + timeoutMs;
  while (pendingWrites.size > 0) {
    const left = deadline - Date.now();
    if (left <= 0 || !(await settlesWithin(Promise.all(pendingWrites), left))) return false;
  }
  return true;
}

/** Runs the ending of an account's sessions; past the ceiling it goes on, but nobody waits. */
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

/** Refuses new sessions and turns from now until the returned function is called. */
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
 * Opens the start of a live session, or throws during a switch. Ask `stillValid` after each wait
 * and before the session counts as live.
 */
export function beginSessionStart(): { stillValid(): boolean } {
  if (switchRunning()) throw accountSwitchingError();
  const begun = generation;
  return { stillValid: () => !switchRunning() && generation === begun };
}

/**
 * Runs a chat turn that remembers, through all its waits, which account it belongs to. One inside of
 * another belongs to the same, or doesn't begin.
 */
export function withScopedTurn<T>(fn: () => Promise<T>): Promise<T> {
  if (!scopedTurnCurrent()) return Promise.reject(accountSwitchingError());
  return turnGeneration.run(generation, fn);
}

/**
 * A change that a page asks for: refused during a switch, when the page still shows the old account,
 * and waited for by a later one.
 */
export const scopedChange =
  <Args extends unknown[], T>(change: (...args: Args) => Promise<T>) =>
  (...args: Args): Promise<T> =>
    trackScopedWrite(withScopedTurn(() => change(...args)));

/** Whether the turn that asks may still write; work outside any turn may, unless a switch runs. */
export function scopedTurnCurrent(): boolean {
  return !switchRunning() && (turnGeneration.getStore() ?? generation) === generation;
}

/** For work that waited: throws where it would go on in another account. */
export function assertScopedTurn(): void {
  if (!scopedTurnCurrent()) throw accountSwitchingError();
}
