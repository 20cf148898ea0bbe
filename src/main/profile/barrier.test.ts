import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { logger } from '../service/log';
import {
  beginScopeSwitch,
  beginSessionStart,
  drainScopedWrites,
  isAccountTeardownActive,
  isScopeSwitchPending,
  noteScopeChanged,
  pendingScopedWrites,
  scopedTurnCurrent,
  trackScopedWrite,
  withAccountTeardown,
  withScopedTurn,
} from './barrier';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const writeFor = (ms: number) =>
  trackScopedWrite(new Promise<void>((resolve) => setTimeout(resolve, ms)));

test('a drain also waits for writes that start during it, within one deadline', async () => {
  expect(await drainScopedWrites()).toBe(true);

  writeFor(100);
  setTimeout(() => writeFor(200), 50);
  const failing = trackScopedWrite(Promise.reject(new Error('disk full')));
  await expect(failing).rejects.toThrow('disk full');
  const drained = drainScopedWrites(1000);
  await vi.advanceTimersByTimeAsync(249);
  expect(pendingScopedWrites()).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(await drained).toBe(true);

  writeFor(900);
  setTimeout(() => writeFor(900), 800);
  const late = drainScopedWrites(1000);
  await vi.advanceTimersByTimeAsync(1000);
  expect(await late).toBe(false);
  await vi.advanceTimersByTimeAsync(700);
  expect(pendingScopedWrites()).toBe(0);
});

test('nothing starts during a switch, and sessions from before it stay invalid', async () => {
  const before = beginSessionStart();
  const release = beginScopeSwitch();
  const releaseNext = beginScopeSwitch();
  expect(before.stillValid()).toBe(false);
  expect(beginSessionStart).toThrow(expect.objectContaining({ code: 'ACCOUNT_SWITCHING' }));
  const turn = vi.fn();
  await expect(withScopedTurn(turn)).rejects.toThrow('ACCOUNT_SWITCHING: ');
  expect(turn).not.toHaveBeenCalled();

  release();
  release();
  expect(isScopeSwitchPending()).toBe(true);
  noteScopeChanged();
  releaseNext();
  expect(isScopeSwitchPending()).toBe(false);
  expect(before.stillValid()).toBe(false);
  expect(beginSessionStart().stillValid()).toBe(true);
});

test('a turn notices after each await whether its account is still active', async () => {
  const turn = (ms: number) =>
    withScopedTurn(async () => {
      await new Promise((resolve) => setTimeout(resolve, ms));
      return scopedTurnCurrent();
    });
  const old = turn(100);
  noteScopeChanged();
  const fresh = turn(50);
  await vi.advanceTimersByTimeAsync(100);
  expect(await Promise.all([old, fresh])).toEqual([false, true]);
  expect(scopedTurnCurrent()).toBe(true);
});

test('a teardown that hangs is abandoned after its time limit', async () => {
  const warn = vi.spyOn(logger, 'warn').mockReturnValue();
  const hanging = withAccountTeardown(() => new Promise(() => {}), 500);
  const failing = withAccountTeardown(() => Promise.reject(new Error('no supervisor')));
  expect(isAccountTeardownActive()).toBe(true);
  await expect(failing).rejects.toThrow('no supervisor');
  expect(isAccountTeardownActive()).toBe(true);
  await vi.advanceTimersByTimeAsync(500);
  expect(await hanging).toBeUndefined();
  expect(isAccountTeardownActive()).toBe(false);
  expect(warn).toHaveBeenCalledWith('account teardown still running after 500ms, switching anyway');
});
