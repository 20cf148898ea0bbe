import { app, type Event } from 'electron';
import { expect, test, vi } from 'vitest';
import { handleSecondLaunch } from './launch';
import { quitInOrder } from './shutdown';

test('whoever opens the program while it quits gets it back', async () => {
  const exit = vi.spyOn(app, 'exit').mockReturnValue();
  const relaunch = vi.spyOn(app, 'relaunch').mockReturnValue();
  quitInOrder({ preventDefault() {} } as Event);
  handleSecondLaunch(['kez', '--kezlink-login']);
  expect(relaunch).not.toHaveBeenCalled();
  handleSecondLaunch(['kez']);
  expect(relaunch).toHaveBeenCalled();
  await vi.waitFor(() => expect(exit).toHaveBeenCalledWith(0));
});
