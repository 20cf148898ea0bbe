import { expect, test } from 'vitest';
import { IdleScheduler } from './IdleScheduler';
import { motionFps, poseTransform, REST_POSE, walkProgress } from './pose';

const exits = { left: 3, right: 3 };
const FIRST_WALK_MS = 9 * 60_000 - Math.log(0.5) * 6 * 60_000;

/** A scheduler whose random numbers are always 0.5. */
const scheduler = () => new IdleScheduler(0, {}, () => 0.5);

/** Advances the time in steps, and returns when each phase began. */
function advance(idle: IdleScheduler, from: number, to: number, busy = false, step = 10) {
  const phases: [string, number][] = [];
  for (let now = from; now <= to; now += step) {
    const { phase } = idle.update(now, { busy, exits });
    if (phases.at(-1)?.[0] !== phase) phases.push([phase, now]);
  }
  return phases;
}

test('settles in her seat, and goes for a walk now and then', () => {
  const idle = scheduler();
  expect(
    advance(idle, 0, 60_000, false, 100)
      .map(([phase]) => phase)
      .slice(0, 3),
  ).toEqual(['seated', 'shifting', 'seated']);
  idle.update(FIRST_WALK_MS - 5000, { busy: false, exits });
  const walk = advance(idle, FIRST_WALK_MS, FIRST_WALK_MS + 60_000);
  const at = Object.fromEntries(walk.map(([phase, ms]) => [phase, ms]));
  expect(walk.map(([phase]) => phase).slice(0, 5)).toEqual([
    'standing',
    'walkingOut',
    'away',
    'walkingIn',
    'sitting',
  ]);
  // The distance is three times her height, at 0.65 heights a second.
  expect((at.away ?? 0) - (at.walkingOut ?? 0)).toBeCloseTo(4615, -2);
});

test('stays in her seat while she is busy, and for two minutes after', () => {
  const idle = scheduler();
  advance(idle, 0, FIRST_WALK_MS + 1000, true, 1000);
  const [next] = advance(idle, FIRST_WALK_MS + 2000, FIRST_WALK_MS + 200_000, false, 100).filter(
    ([phase]) => phase === 'standing',
  );
  expect((next?.[1] ?? 0) - FIRST_WALK_MS).toBeGreaterThan(120_000);
});

test('cancels or ends a walk when she becomes busy', () => {
  const idle = scheduler();
  expect([idle.forceWalk(0, exits, 5000), idle.forceWalk(0, exits)]).toEqual([true, false]);
  advance(idle, 0, 550);
  expect(advance(idle, 560, 2500, true)).toMatchObject([
    ['sitting', 560],
    ['seated', 1210],
  ]);

  idle.forceWalk(3000, exits, 60_000);
  advance(idle, 3000, 12_000);
  expect(idle.phase).toBe('away');
  const back = advance(idle, 12_010, 20_000, true);
  expect(back.map(([phase]) => phase)).toEqual(['walkingIn', 'sitting', 'seated']);
});

test('never jumps from one place to another', () => {
  const idle = new IdleScheduler(0);
  let last = idle.update(0, { busy: false, exits });
  let furthest = 0;
  idle.forceWalk(0, exits, 2000);
  for (let now = 16; now < 30_000; now += 16) {
    const pose = idle.update(now, { busy: now % 9000 > 8000, exits });
    if (pose.present && last.present) furthest = Math.max(furthest, Math.abs(pose.x - last.x));
    last = pose;
  }
  expect(furthest).toBeLessThan(0.03);
});

test('walks evenly, at a higher frame rate than at rest', () => {
  expect(walkProgress(1, true, false)).toBeCloseTo(1);
  expect(walkProgress(0.5, true, true)).toBeCloseTo(0.5);
  expect([motionFps(60, 30, true), motionFps(30, 30, true), motionFps(20, 30, true)]).toEqual([
    60, 60, 20,
  ]);
  expect([motionFps(60, 30, false), motionFps(0, 30, true)]).toEqual([30, 0]);
  expect(poseTransform({ ...REST_POSE, x: 0.1, lift: 0.05, lean: 1 }, 400)).toBe(
    'translate(40.00px, -20.00px) rotate(1.000deg) scale(1.0000, 1.0000)',
  );
});
