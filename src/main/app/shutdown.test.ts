import { EventEmitter } from 'node:events';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, type BrowserWindow, type Event } from 'electron';
import { expect, test, vi } from 'vitest';
import { trackScopedWrite } from '../profile/barrier';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { initBootGuard } from '../run/bootGuard';
import { onProfileEnd } from '../service/endings';
import { logger } from '../service/log';
import { withFileLock } from '../storage/fileLock';
import { handleSecondLaunch } from '../windows/reveal';
import { endWithSession, quitInOrder } from './shutdown';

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
const relaunch = vi.spyOn(app, 'relaunch').mockReturnValue();

test('a quit waits a while for the last records, and restarts if the user opens the program', async () => {
  vi.useFakeTimers();
  const warn = vi.spyOn(logger, 'warn').mockReturnValue();
  const never = () => new Promise<void>(() => {});
  onProfileEnd('a deaf service', never);
  void trackScopedWrite(never());
  void withFileLock('a file', never);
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
  expect(warn.mock.calls.flat()).toEqual([
    'app quit: a deaf service still running after 1500ms',
    'quit: records still running after 2000ms',
    'quit: files still running after 5000ms',
  ]);
  await vi.runAllTimersAsync();
  expect(exit).toHaveBeenCalledOnce();
});
