import { expect, test, vi } from 'vitest';
import { Pace, quietExtraMs } from './pace';

const MINUTE = 60_000;

/** Returns the same random numbers in each run. */
function seededRandom(seed: number) {
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}

/** Simulates an hour with a silent user and a number of loud moments. */
function silentHour(loudMoments: number, seed: number) {
  vi.useFakeTimers({ now: 0 });
  const random = seededRandom(seed);
  const loud = Array.from({ length: loudMoments }, () => random() * 60 * MINUTE);
  const pace = new Pace();
  const idleAfter = () => Date.now() + Math.min(12_000 - Math.log(1 - random()) * 16_000, MINUTE);
  let idleAt = idleAfter();
  let noticed = 0;
  let looks = 0;
  const look = (kind: 'idle' | 'jolt') => {
    const isHeld = pace.reasonToWait(kind === 'jolt') !== null;
    if (!isHeld) {
      pace.noteLook();
      pace.lastSpokeAt = Date.now();
      pace.unanswered++;
      looks++;
    }
    if (!isHeld || kind === 'idle') idleAt = idleAfter() + quietExtraMs(pace.unanswered);
    return !isHeld;
  };
  for (const at of [...loud.sort((a, b) => a - b), 60 * MINUTE]) {
    while (idleAt < at) {
      vi.setSystemTime(idleAt);
      look('idle');
    }
    vi.setSystemTime(at);
    if (at < 60 * MINUTE && look('jolt')) noticed++;
  }
  vi.useRealTimers();
  return { looks, noticed };
}

test('if the user is silent, an hour takes under 39 looks, and most loud moments are noticed', () => {
  let noticed = 0;
  for (let seed = 1; seed <= 40; seed++) {
    const film = silentHour(45, seed * 7919);
    expect(film.looks).toBeLessThan(39);
    noticed += film.noticed;
    expect(silentHour(200, seed * 7919).looks).toBeLessThan(39);
    expect(silentHour(0, seed * 7919).looks).toBeGreaterThan(8);
  }
  expect(noticed / 40 / 45).toBeGreaterThan(0.75);
});

test('a line from the user ends the wait before the next remark', () => {
  const pace = new Pace();
  expect(pace.reasonToWait(false)).toBeNull();
  Object.assign(pace, { lastSpokeAt: Date.now() - 9000, unanswered: 3 });
  expect(pace.reasonToWait(false)).toBe('spoke 9.0s ago, gap 308s, 3 unanswered');
  expect(pace.reasonToWait(true)).toMatch('gap 10s');
  pace.noteUser();
  expect(pace.reasonToWait(false)).toBeNull();
});
