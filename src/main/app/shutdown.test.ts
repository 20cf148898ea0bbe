import { app, type Event } from 'electron';
import { expect, test, vi } from 'vitest';
import { trackScopedWrite } from '../profile/barrier';
import { endsWithProfile } from '../service/endings';
import { logger } from '../service/log';
import { withFileLock } from '../storage/fileLock';
import { handleSecondLaunch } from '../windows/reveal';
import { quitInOrder } from './shutdown';

const exit = vi.spyOn(app, 'exit').mockReturnValue();
const relaunch = vi.spyOn(app, 'relaunch').mockReturnValue();

test('a quit waits for the last records, but not for ever, and hands on who opens the program again', async () => {
  vi.useFakeTimers();
  const warn = vi.spyOn(logger, 'warn').mockReturnValue();
  const never = () => new Promise<void>(() => {});
  endsWithProfile('a deaf service', never);
  void trackScopedWrite(never());
  void withFileLock('a file', never);
  quitInOrder({ preventDefault() {} } as Event);
  await vi.advanceTimersByTimeAsync(4499);
  handleSecondLaunch(['kez', '--kezlink-login']);
  expect(relaunch).not.toHaveBeenCalled();
  handleSecondLaunch(['kez']);
  expect(relaunch).toHaveBeenCalled();
  expect(exit).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(exit).toHaveBeenCalledWith(0);
  expect(warn.mock.calls.flat()).toEqual([
    'app quit: a deaf service still running after 1500ms',
    'quit: records still running after 2000ms',
    'quit: files still running after 1000ms',
  ]);
});
