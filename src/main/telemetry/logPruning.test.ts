/*
 * Checks in a temporary folder which logs are removed by count and by size, and that a missing
 * folder counts as zero.
 */
import { mkdir, mkdtemp, readdir, utimes, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { pruneLogsDir } from './logPruning';

test('the newest logs stay, and the very newest even if it is too large', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'logs-'));
  await mkdir(join(folder, 'crash.log'));
  for (const [i, name] of ['a.log', 'b.log', 'c.log', 'd.txt'].entries()) {
    await writeFile(join(folder, name), 'x'.repeat(100));
    // Sets the modification times to 0, 1, 2 and 3 seconds, so a.log is the oldest.
    await utimes(join(folder, name), i, i);
  }
  expect(await pruneLogsDir(folder, { maxFiles: 2 })).toBe(1);
  // c.log alone exceeds 50 bytes but stays as the newest; b.log goes.
  expect(await pruneLogsDir(folder, { maxBytes: 50 })).toBe(1);
  expect(await readdir(folder)).toEqual(['c.log', 'crash.log', 'd.txt']);
  expect(await pruneLogsDir(join(folder, 'none'))).toBe(0);
});
