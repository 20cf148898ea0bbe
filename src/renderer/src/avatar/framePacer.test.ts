import { describe, expect, test } from 'vitest';
import { FramePacer } from './framePacer';

/** Returns how many frames a second the pacer draws on a display of `hz` under the cap. */
function drawnPerSecond(hz: number, cap: number): number {
  const pacer = new FramePacer();
  const frames = [...Array(hz * 2).keys()].map((frame) => (frame * 1000) / hz);
  for (const t of frames.slice(0, hz)) pacer.due(t, 1000);
  return frames.slice(hz).filter((t) => pacer.due(t, cap)).length;
}

describe('the frame pacer', () => {
  test.each([
    [60, 30, 30],
    [100, 30, 33],
    [120, 30, 30],
    [144, 30, 29],
    [60, 120, 60],
  ])('draws evenly on a display of %d Hz with a cap of %d', (hz, cap, drawn) => {
    expect(Math.abs(drawnPerSecond(hz, cap) - drawn)).toBeLessThanOrEqual(1);
  });

  test('draws at once when a stopped loop resumes', () => {
    const pacer = new FramePacer();
    expect(pacer.due(1000, 30)).toBe(true);
    expect(pacer.due(1002, 30)).toBe(false);
    expect(pacer.vsyncMs).toBe(1000 / 60);
    expect(pacer.due(1004, 0)).toBe(false);
    expect(pacer.due(1006, 30)).toBe(true);
  });
});
