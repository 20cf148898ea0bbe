import { expect, test, vi } from 'vitest';
import { endStage, onProfileEnd, onProgramEnd } from './endings';
import { logger } from './log';

test('ends the work of a stage in parallel, and logs what failed or hangs', async () => {
  const warn = vi.spyOn(logger, 'warn').mockReturnValue();
  const ended = vi.fn();
  onProfileEnd('chess', () => {
    throw new Error('no board');
  });
  onProfileEnd('draw', () => new Promise(() => {}));
  onProfileEnd('voice calls', ended);
  onProfileEnd('backseat', ended)();

  await endStage('sessions', 'account_switch', 20);

  expect(ended.mock.calls).toEqual([['account_switch']]);
  expect(warn.mock.calls.flat()).toEqual([
    'account switch: chess failed: no board',
    'account switch: draw still running after 20ms',
  ]);
});

test('work for all accounts ends at a quit, but not at a change of accounts', async () => {
  const stop = vi.fn();
  onProgramEnd('servers', 'skin server', stop);
  await endStage('servers', 'account_switch', 20);
  expect(stop).not.toHaveBeenCalled();
  await endStage('servers', 'app_quit', 20);
  expect(stop).toHaveBeenCalledTimes(1);
});
