import { EventEmitter } from 'node:events';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, type BrowserWindow, type Event } from 'electron';
import { expect, test, vi } from 'vitest';
import { withTimeout } from '../hosted/withTimeout';
import { trackScopedWrite } from '../profile/barrier';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { initBootGuard } from '../run/bootGuard';
import { onProfileEnd } from '../service/endings';
import { logger } from '../service/log';
import { pause } from '../service/pause';
import { withFileLock } from '../storage/fileLock';
import { handleSecondLaunch } from '../windows/reveal';
import { endAll, endWithSession, exit as exitProcess, quitInOrder } from './shutdown';

freshUserData();

test('a log-off of Windows ends running sessions, and doesn’t count as a failed start', async () => {
  const window = new EventEmitter();
  const ended = vi.fn();
  const leave = onProfileEnd('a call', ended);
  const file = join(userDataRoot(), 'boot-state.json');
  const guard = { appVersion: '1.0.0', persistent: true, forceSafe: false, relaunch() {} };
  initBootGuard({ userData: userDataRoot(), ...guard });
  endWithSession(window as BrowserWindow);
  window.emit('query-session-end');
  expect(ended).toHaveBeenCalledOnce();
  window.emit('session-end');
  expect(JSON.parse(readFileSync(file, 'utf8'))).toMatchObject({ pending: null, failures: 0 });
  leave();
});

const exit = vi.spyOn(app, 'exit').mockReturnValue();
const kill = vi.spyOn(process, 'kill').mockReturnValue(true);
const relaunch = vi.spyOn(app, 'relaunch').mockReturnValue();
const openRequests = vi.spyOn(process, 'getActiveResourcesInfo');
const warn = vi.spyOn(logger, 'warn').mockReturnValue();

test('a quit waits a while for the last records, and restarts if the user opens the program', async () => {
  vi.useFakeTimers();
  openRequests.mockReturnValue([]);
  let finish = () => {};
  const late = new Promise<void>((resolve) => {
    finish = resolve;
  });
  onProfileEnd('a deaf service', () => late);
  void trackScopedWrite(late);
  void withFileLock('a file', () => late);
  const upload = withTimeout('an upload', () => new Promise(() => {}));
  const isGivenUp = expect(upload).rejects.toThrow('an upload');
  const preventDefault = vi.fn();
  const quit = () => quitInOrder({ preventDefault } as Partial<Event> as Event);
  quit();
  await vi.advanceTimersByTimeAsync(1000);
  quit();
  expect(preventDefault).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(7499);
  handleSecondLaunch(['kez', '--kezlink-login']);
  expect(relaunch).not.toHaveBeenCalled();
  handleSecondLaunch(['kez']);
  expect(relaunch).toHaveBeenCalled();
  expect(exit).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(exit.mock.calls).toEqual([[0]]);
  await isGivenUp;
  expect(warn.mock.calls.flat()).toEqual([
    'app quit: a deaf service still running after 1500ms',
    'quit: records still running after 2000ms',
    'quit: files failed: no progress in 5000ms',
  ]);
  finish();
  await vi.runAllTimersAsync();
  expect(exit).toHaveBeenCalledOnce();
  expect(kill).not.toHaveBeenCalled();
});

test('a quit doesn’t wait for the lookup of a name, but lets other code finish first', async () => {
  vi.useFakeTimers();
  openRequests.mockReturnValue(['GetAddrInfoReqWrap']);
  const write = vi.fn();
  setTimeout(() => void withFileLock('a file', () => pause(3000).then(write)), 500);
  const end = endAll().then(() => expect(write).toHaveBeenCalled());
  await vi.advanceTimersByTimeAsync(5000);
  await end;
  const installUpdate = vi.fn(() => expect(kill).not.toHaveBeenCalled());
  app.once('quit', installUpdate);
  exitProcess();
  app.emit('quit');
  expect(installUpdate).toHaveBeenCalled();
  expect(kill).toHaveBeenCalledWith(process.pid, 'SIGKILL');
});

test.each([
  { what: 'reads that take long', requests: (s: number) => Math.max(0, 12 - s), waits: 12 },
  { what: 'a read that hangs', requests: () => 1, waits: 5 },
  { what: 'a slow write', writes: 8, requests: (s: number) => (s < 8 ? 1 : 0), waits: 8 },
  { what: 'a write that hangs', writes: 99, requests: () => 1, waits: 30 },
])('a quit waits $waits s for $what', async ({ requests, writes, waits }) => {
  vi.useFakeTimers();
  const start = performance.now();
  const seconds = () => Math.floor((performance.now() - start) / 1000);
  openRequests.mockImplementation(() => Array(requests(seconds())).fill('FSReqPromise'));
  if (writes) void withFileLock('a file', () => pause(writes * 1000));
  const end = endAll().then(seconds);
  await vi.advanceTimersByTimeAsync(40_000);
  expect(await end).toBe(waits);
});
