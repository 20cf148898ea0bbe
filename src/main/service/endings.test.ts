import { expect, test, vi } from 'vitest';
import { endProfileWork, endsWithProfile } from './endings';
import { logger } from './log';

test('ends all work side by side, and names what failed or hangs', async () => {
  const warn = vi.spyOn(logger, 'warn').mockReturnValue();
  const ended = vi.fn();
  endsWithProfile('chess', () => {
    throw new Error('no board');
  });
  endsWithProfile('draw', () => new Promise(() => {}));
  endsWithProfile('voice calls', ended);
  endsWithProfile('backseat', ended)();

  await endProfileWork('account_switch', 20);

  expect(ended.mock.calls).toEqual([['account_switch']]);
  expect(warn.mock.calls.flat()).toEqual([
    'account switch: chess failed: no board',
    'account switch: draw still running after 20ms',
  ]);
});
