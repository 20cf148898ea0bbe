import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import {
  initBootGuard,
  noteMainWindowClosed,
  noteNeutralExit,
  noteQuitting,
  noteRendererGone,
  noteRendererReady,
  onStartFailed,
  reportStartupFailure,
  requestNormalStartNext,
  takeSafeModeReport,
} from './bootGuard';

const relaunch = vi.fn();
const failed = vi.fn();
const file = () => join(userDataRoot(), 'boot-state.json');
const stored = () => JSON.parse(readFileSync(file(), 'utf8'));

const boot = (options: Partial<Parameters<typeof initBootGuard>[0]> = {}) =>
  initBootGuard({
    userData: userDataRoot(),
    appVersion: '1.0.0',
    persistent: true,
    forceSafe: false,
    relaunch,
    ...options,
  });

freshUserData();
beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  onStartFailed(failed);
  return () => vi.useRealTimers();
});

describe('a start without a verdict', () => {
  test('counts as failed, and the third start of one version is in safe mode', () => {
    const startedAt = Date.now();
    expect(boot()).toEqual({ mode: 'normal', reason: null, unfinished: null });
    expect(boot()).toMatchObject({ mode: 'normal', unfinished: { at: startedAt } });
    expect(boot()).toMatchObject({ mode: 'safe', reason: 'unclean_exit' });
    expect(stored()).toMatchObject({ failures: 2, report: { failures: 2 } });
  });

  test('is ignored by another version, and in safe mode', () => {
    boot();
    boot();
    expect(boot({ appVersion: '1.0.1' }).mode).toBe('normal');
    expect(stored()).toMatchObject({ failures: 0, lastFailure: { appVersion: '1.0.0' } });
    noteNeutralExit();
    boot({ appVersion: '1.0.1', forceSafe: true });
    expect(boot({ appVersion: '1.0.1' }).mode).toBe('normal');
    expect(stored().failures).toBe(0);
  });
});

test('restarts after a failure, and in safe mode after the second', () => {
  boot();
  reportStartupFailure('module_load', new SyntaxError('x'));
  reportStartupFailure('bootstrap');
  expect([relaunch, failed].map((fn) => fn.mock.calls.length)).toEqual([1, 1]);
  expect(boot().mode).toBe('normal');
  reportStartupFailure('bootstrap');
  expect(boot()).toMatchObject({ mode: 'safe', reason: 'bootstrap', unfinished: null });
  reportStartupFailure('renderer_gone');
  noteQuitting();
  expect(stored()).toMatchObject({ failures: 2, pending: null });
});

test('doesn’t restart if the failure couldn’t be saved', () => {
  writeFileSync(file(), '');
  boot({ userData: file() });
  reportStartupFailure('bootstrap');
  expect(relaunch).not.toHaveBeenCalled();
});

test.each([
  { ready: true, ms: 5000, quits: false, failures: 0, announced: 0 },
  { ready: true, ms: 2000, quits: true, failures: 0, announced: 0 },
  { ready: false, ms: 29_900, quits: true, failures: 1, announced: 0 },
  { ready: false, ms: 30_000, quits: true, failures: 2, announced: 1 },
])(
  'a start after a failed one leaves $failures failures (ready: $ready, $ms ms, quit: $quits)',
  (start) => {
    boot();
    boot();
    if (start.ready) noteRendererReady();
    vi.advanceTimersByTime(start.ms);
    if (start.quits) noteQuitting();
    expect(stored()).toMatchObject({ failures: start.failures, pending: null });
    expect(failed).toHaveBeenCalledTimes(start.announced);
  },
);

test('counts a window that closed before it was ready, and reports it at the quit', () => {
  boot();
  vi.advanceTimersByTime(40_000);
  noteMainWindowClosed();
  expect(stored().failures).toBe(1);
  expect(failed).not.toHaveBeenCalled();
  noteQuitting();
  noteQuitting();
  expect(failed).toHaveBeenCalledTimes(1);
});

test('a killed page counts as a failure unless the system shuts down', () => {
  boot();
  noteRendererGone('killed');
  vi.advanceTimersByTime(2900);
  noteNeutralExit();
  vi.advanceTimersByTime(1000);
  expect(stored().failures).toBe(0);
  boot();
  noteRendererGone('killed');
  vi.advanceTimersByTime(3000);
  expect(stored().failures).toBe(1);
});

test('a killed page that loads again isn’t a failure', () => {
  boot();
  noteRendererGone('killed');
  vi.advanceTimersByTime(2000);
  noteRendererReady();
  vi.advanceTimersByTime(10_000);
  expect(stored()).toMatchObject({ failures: 0, pending: null });
});

test('a requested normal start overrides safe mode once', () => {
  expect(boot({ forceSafe: true })).toMatchObject({ mode: 'safe', reason: 'forced' });
  requestNormalStartNext();
  expect(boot({ forceSafe: true }).mode).toBe('normal');
  expect(takeSafeModeReport()).toMatchObject({ reason: 'forced', failures: 0 });
  expect(takeSafeModeReport()).toBeNull();
  noteNeutralExit();
  expect(boot({ forceSafe: true }).mode).toBe('safe');
});

test.each([
  ['not JSON', {}],
  ['null', {}],
  ['[1]', {}],
  ['{"v":7,"failures":2.7,"appVersion":"1.0.0","lastFailure":{"kind":"?"}}', { failures: 2 }],
  ['{"failures":5000,"appVersion":"1.0.0"}', { failures: 1000 }],
  ['{"failures":"2","appVersion":"1.0.0","pending":{"at":1,"mode":"normal"}}', {}],
])('uses the readable part of %s', (text, state) => {
  writeFileSync(file(), text);
  boot();
  expect(stored()).toMatchObject({ v: 1, failures: 0, lastFailure: null, ...state });
});

test('stores nothing in a development build', () => {
  boot({ persistent: false });
  reportStartupFailure('bootstrap');
  expect(existsSync(file())).toBe(false);
  expect(relaunch).not.toHaveBeenCalled();
});
