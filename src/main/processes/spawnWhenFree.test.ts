import { expect, test, vi } from 'vitest';
import { spawnWhenFree } from './spawnWhenFree';

const refused = (code: string) => Object.assign(new Error(`refused: ${code}`), { code });

test('retries only if the program is busy', async () => {
  const start = vi.fn().mockReturnValue('started');
  start.mockImplementationOnce(() => {
    throw refused('EBUSY');
  });
  expect(await spawnWhenFree(start)).toEqual({ ok: true, value: 'started', retries: 1 });

  start.mockImplementation(() => {
    throw refused('EACCES');
  });
  expect(await spawnWhenFree(start)).toEqual({ ok: false, error: 'refused: EACCES', retries: 0 });
});

test('doesn’t start a program that has changed between the attempts', async () => {
  const start = vi.fn(() => {
    throw refused('EBUSY');
  });
  const answer = await spawnWhenFree(start, { recheck: () => 'another version' });
  expect(answer).toEqual({ ok: false, error: 'another version', retries: 1 });
  expect(start).toHaveBeenCalledTimes(1);
});
