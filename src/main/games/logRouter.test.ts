import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { LogBatch } from '#shared/ipc/games/bots';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { createLogRouter } from './logRouter';

freshUserData();

const at = (text: string) => `[12:30:45.401] ${text}`;

async function route(lines: readonly string[]) {
  const batches: LogBatch[] = [];
  const router = await createLogRouter({
    characterId: 'mira',
    sendBatch: (batch) => batches.push(batch),
  });
  for (const line of lines) router.append(line);
  await router.close();
  router.append(at('[bot] too late'));
  const told = batches.flatMap(({ entries }) => entries);
  return { batches, told: told.map(({ tag, level, message }) => [tag, level, message]) };
}

test('lines between a begin and its end become one log entry with the worst level', async () => {
  const report = [at('[llm] begin'), '  [warn] slow', '  [error] gone', at('[llm] end')];
  const { told } = await route([
    at('[bot] hello'),
    ...report,
    '\r',
    at('[llm] end'),
    'Warning: plain',
    at('[map] begin'),
    at('[llm] begin'),
  ]);
  expect(told).toEqual([
    ['[bot]', 'info', at('[bot] hello')],
    ['[llm]', 'error', report.join('\n')],
    ['[llm]', 'info', at('[llm] end')],
    [null, 'info', 'Warning: plain'],
    ['[map]', 'info', `${at('[map] begin')}\n  [truncated]`],
    ['[llm]', 'info', `${at('[llm] begin')}\n  [truncated]`],
  ]);
  const [file = ''] = await readdir(paths.logsDir());
  expect(file).toMatch(/^mira-[\dTZ-]+\.log$/);
  expect((await readFile(join(paths.logsDir(), file), 'utf8')).split('\n')).toHaveLength(10);
});

test('a block without an end doesn’t swallow the rest of a session', async () => {
  const lines = Array.from({ length: 2100 }, (_, i) => `line ${i}`);
  const { told, batches } = await route([at('[llm] begin'), ...lines]);
  expect(told).toHaveLength(102);
  expect(batches[0]?.entries).toHaveLength(100);
});
