import { inspect } from 'node:util';
import { ipcMain } from 'electron';
import { expect, test, vi } from 'vitest';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from './handle';

vi.mock('./pages', () => ({ isOurPage: () => true }));

/** What the shell gets, and logs whole, of an answer that fails with `error`. */
function failureOf(error: unknown): Promise<Error> {
  const answers = vi.spyOn(ipcMain, 'handle').mockImplementation(() => {});
  handle(IpcChannel.app.version, [], () => Promise.reject(error));
  const [, answer] = answers.mock.lastCall ?? [];
  return answer?.({} as never).catch((reason: Error) => reason);
}

test('a failed answer tells its message, and nothing of what was asked elsewhere', async () => {
  const cause = new Error('Bearer sk-1');
  const refused = Object.assign(new Error('HTTP 400', { cause }), { body: 'Bearer sk-1' });
  refused.name = 'RefusedError';
  const failure = await failureOf(refused);
  expect(String(failure)).toBe('RefusedError: HTTP 400');
  expect(inspect(failure)).not.toMatch(/sk-1|\n/);
});

test("a fault of the program's own tells where", async () => {
  const failure = await failureOf(new TypeError('x is not a function'));
  expect(inspect(failure)).toMatch(/x is not a function\n\s+at .*handle\.test/);
});
