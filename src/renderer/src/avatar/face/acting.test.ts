import { describe, expect, test } from 'vitest';
import type { SpeechSample } from '#shared/faces/mouth';
import { Acting } from './acting';
import type { FaceInputs } from './scene';
import { testPack } from './testPack';

const FRAME_MS = 33;
const SAMPLE_MS = 40;

/** Returns the times at which the mouth is open. `level` is the voice's loudness at each time. */
function mouthOf(level: (at: number) => number | null, inputs: FaceInputs = {}, until = 2000) {
  let now = 0;
  const voice = (): SpeechSample | undefined => {
    const heard = level(Math.floor(now / SAMPLE_MS) * SAMPLE_MS);
    return heard === null ? undefined : { level: heard, low: 1, high: 0.01 };
  };
  const acting = new Acting(
    {
      pack: testPack,
      start: { expression: 'neutral', pose: 'c' },
      inputs: () => inputs,
      senses: { voice, cursor: () => undefined, end: () => {} },
      substitutions: undefined,
      level: undefined,
      bands: undefined,
      debug: undefined,
    },
    now,
  );
  const openTimes: number[] = [];
  for (; now < until; now += FRAME_MS) {
    acting.update(now);
    if (acting.viseme !== 'rest') openTimes.push(now);
  }
  return openTimes;
}

describe('the companion’s mouth', () => {
  test('opens with the first sound and shuts after the last', () => {
    const openTimes = mouthOf((at) => (at >= 500 && at < 1500 ? 0.5 : 0));
    expect(openTimes[0]).toBeLessThan(500 + 120);
    expect(openTimes.at(-1)).toBeGreaterThan(1400);
    expect(openTimes.at(-1)).toBeLessThan(1500 + 250);
  });

  test('rests between two sentences of one answer', () => {
    const openTimes = mouthOf((at) => (at < 500 || at >= 1500 ? 0.5 : null), { speaking: true });
    expect(openTimes.filter((at) => at > 500 + 250 && at < 1500)).toEqual([]);
    expect(openTimes.at(-1)).toBeGreaterThan(1900);
  });

  test('moves while she speaks, even if the loudness is unknown', () => {
    expect(mouthOf(() => null, { speaking: true }).length).toBeGreaterThan(10);
    expect(mouthOf(() => null)).toEqual([]);
  });
});
