import { expect, test } from 'vitest';
import { IdleWindowStats } from './idleWindowStats';
import { LinePacer } from './pacer';

const MINUTE = 60_000;
const pacer = () => new LinePacer(() => 0);

test('a new companion waits before her first line, and a short absence doesn’t restart the wait', () => {
  const lines = pacer();
  lines.follow('mira', 0);
  expect(lines.idleState(24 * MINUTE)).toBe('not_due');
  lines.follow(null, 24 * MINUTE);
  expect(lines.idleState(26 * MINUTE)).toBe('not_due');
  lines.follow('mira', 26 * MINUTE);
  expect(lines.idleState(26 * MINUTE)).toBe('due');
  lines.follow('juk', 26 * MINUTE);
  expect(lines.idleState(50 * MINUTE)).toBe('not_due');
});

test('a companion says at most two lines an hour by herself, not counting silences', () => {
  const lines = pacer();
  lines.follow('mira', 0);
  lines.noteIdle(0, true);
  lines.noteIdle(25 * MINUTE, false);
  expect(lines.idleState(50 * MINUTE)).toBe('due');
  lines.noteIdle(30 * MINUTE, true);
  expect(lines.idleState(56 * MINUTE)).toBe('cap');
  expect(lines.idleState(60 * MINUTE)).toBe('due');
});

test('clicks are answered at most every 20 seconds, and six times an hour', () => {
  const lines = pacer();
  const clicks = [0, 19, 20, 40, 60, 80, 100, 120].map((seconds) => {
    const may = lines.canPoke(seconds * 1000);
    if (may) lines.notePoke(seconds * 1000);
    return may;
  });
  expect(clicks).toEqual([true, false, true, true, true, true, true, false]);
  expect(lines.canPoke(60 * MINUTE)).toBe(true);
});

test('each reason for silence is counted once per due line', () => {
  const counted: string[] = [];
  const stats = new IdleWindowStats((key) => counted.push(key));
  for (let tick = 0; tick < 3; tick++) {
    stats.due();
    stats.skip('covered');
  }
  stats.attempted('silence');
  stats.skip('away');
  stats.due();
  stats.attempted('shown');
  expect(counted).toEqual([
    'idle_due',
    'idle_skip_covered',
    'idle_attempted',
    'idle_none_silence',
    'idle_due',
    'idle_attempted',
    'idle_shown',
  ]);
});
