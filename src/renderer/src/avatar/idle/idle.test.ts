import { expect, test } from 'vitest';
import { Blinker, lidCurve } from './blinker';
import { GazeDriver } from './gaze';
import { minJerk, springStep } from './springs';
import { Wander } from './wander';

test('closes the lids and opens them again, once or twice', () => {
  expect([0, 65, 110, 215].map(lidCurve)).toEqual([0, 1, 1, 0]);
  const shutAt = (chance: number, after: number) => {
    const blinker = new Blinker(0, () => chance);
    const start = 600 + chance * 2400;
    blinker.lid(start);
    return blinker.lid(start + after);
  };
  expect([80, 285 + 80].map((ms) => shutAt(0.1, ms))).toEqual([1, 1]);
  expect([80, 285 + 80].map((ms) => shutAt(0.5, ms))).toEqual([1, 0]);
});

test('doesn’t blink while the eyes are closed, and blinks soon on request', () => {
  const blinker = new Blinker(0, () => 0.5);
  expect(blinker.lid(1800 + 30)).toBe(0);
  expect([blinker.lid(1900, false), blinker.blinking]).toEqual([0, false]);
  blinker.blinkSoon(2000);
  blinker.lid(2060);
  expect(blinker.blinking).toBe(true);
});

/** Advances the time frame by frame, and returns the last gaze. */
function look(driver: GazeDriver, from: number, to: number, x?: number) {
  const input = { cursor: x === undefined ? null : { x, y: 0 } };
  let gaze = driver.update(from, input);
  for (let now = from + 10; now <= to; now += 10) gaze = driver.update(now, input);
  return gaze;
}

test.each([
  { moves: 300, looks: 300 },
  { moves: 100, looks: 260 },
])('looks after $looks ms at a pointer that moves after $moves ms', ({ moves, looks }) => {
  const driver = new GazeDriver(0, {}, () => 0.99);
  look(driver, 0, moves - 10);
  expect(look(driver, moves, looks - 10 + (moves === looks ? 10 : 0), 0.8).bigSaccadeAt).toBe(
    moves === looks ? looks : Number.NEGATIVE_INFINITY,
  );
  const gaze = look(driver, looks, looks + 600, 0.8);
  expect(gaze.bigSaccadeAt).toBe(looks);
  expect(gaze.gazeX).toBeGreaterThan(0.7);
  expect(gaze.headX).toBeGreaterThan(0.3);
});

test('keeps the gaze within reach, and moves it without jumps', () => {
  const driver = new GazeDriver(0);
  const furthest = { gazeX: 0, gazeY: 0, step: 0 };
  const grow = (key: keyof typeof furthest, value: number) => {
    furthest[key] = Math.max(furthest[key], Math.abs(value));
  };
  let last = 0;
  for (let now = 0; now < 120_000; now += 16) {
    const { gazeX, gazeY } = driver.update(now, { interests: [{ x: 3, y: -3 }] });
    grow('gazeX', gazeX);
    grow('gazeY', gazeY);
    grow('step', gazeX - last);
    last = gazeX;
  }
  expect(furthest.gazeX).toBeLessThan(0.87);
  expect(furthest.gazeY).toBeLessThan(0.62);
  expect(furthest.step).toBeLessThan(0.07);
});

test('eases between 0 and 1, and lets a spring settle', () => {
  expect([-1, 0.5, 2].map(minJerk)).toEqual([0, 0.5, 1]);
  const spring = { x: 1, v: 0 };
  springStep(spring, 0, 10, 0);
  expect(spring).toEqual({ x: 1, v: 0 });
  springStep(spring, 0, 10, 1000);
  expect(spring.x).toBeCloseTo(0, 2);
  expect(new Wander([100], [0]).at(5)).toBe(0);
});
