import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { checkSignupCooldown, recordSignupAttempt } from './signupCooldown';

freshUserData();

const NOW = Date.parse('2026-12-31T12:00:00Z');
const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

test.each([
  ['none', [], 0],
  ['one just now', [0], 30_000],
  ['two within a minute', [MINUTE, 40_000], 80_000],
  ['many, the last ten minutes ago', [90, 80, 70, 60, 10].map((m) => m * MINUTE), 20 * MINUTE],
  ['one of yesterday', [DAY], 0],
  ['one from a clock that was a year ahead', [-365 * DAY], 0],
  ['invalid times', ['soon', null], 0],
])('after these attempts the next one waits: %s', async (_, ago, wait) => {
  const attempts = ago.map((ms) => (typeof ms === 'number' ? NOW - ms : ms));
  await mkdir(paths.userData(), { recursive: true });
  await writeFile(paths.signupAttemptsPath(), JSON.stringify({ attempts }));
  expect(await checkSignupCooldown(NOW)).toBe(wait);
});

test('attempts are stored, and expired ones removed', async () => {
  await recordSignupAttempt(NOW - DAY);
  await recordSignupAttempt(NOW);
  expect(JSON.parse(await readFile(paths.signupAttemptsPath(), 'utf8'))).toEqual({
    attempts: [NOW],
  });
});
