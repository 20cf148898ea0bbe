import { expect, test } from 'vitest';
import { BlinkScheduler } from './blink';
import { ExpressionTimeline } from './expressionTimeline';
import { pickViseme, VisemeDriver } from './mouth';
import { nextPose } from './poseWalk';

/** Returns how long each state of the eyes lasts, from the first blink on. */
function blinkOf(chance: number) {
  const eyes = new BlinkScheduler(0, () => chance);
  const first = 800 + chance * 3500;
  const runs: [string, number][] = [];
  for (let now = first; now < first + 600; now += 10) {
    const state = eyes.stateAt(now, true);
    const last = runs.at(-1);
    if (last?.[0] === state) last[1] += 10;
    else runs.push([state, 10]);
  }
  return runs.slice(0, -1);
}

test('blinks once or twice', () => {
  const once = [
    ['half', 40],
    ['closed', 60],
    ['half', 40],
  ];
  expect(blinkOf(0.5)).toEqual(once);
  expect(blinkOf(0.1)).toEqual([...once, ['open', 110], ...once]);
});

test('opens the eyes at once for a face that does not blink', () => {
  const eyes = new BlinkScheduler(0, () => 0.5);
  expect(eyes.stateAt(2550, true)).toBe('half');
  expect(eyes.stateAt(2560, false)).toBe('open');
  expect(eyes.stateAt(2570, true)).toBe('open');
});

test('fits the shape of the mouth to the sound', () => {
  const sound = (level: number) => ({ level, low: 1, high: 0.01 });
  expect([0.1, 0.3, 0.5, Number.NaN].map((level) => pickViseme(sound(level)))).toEqual([
    'rest',
    'ee',
    'aa',
    'rest',
  ]);
  const mouth = new VisemeDriver({ aa: 'oo' });
  expect(mouth.update(0, true, sound(0.5))).toBe('oo');
  expect(mouth.update(79, false, null)).toBe('oo');
  expect(mouth.update(80, false, null)).toBe('rest');
});

test('moves the mouth even if the sound is unknown', () => {
  const mouth = new VisemeDriver({}, () => 0);
  expect(mouth.update(0, true, null)).toBe('aa');
  expect(mouth.update(500, false, null)).toBe('rest');
});

test.each([
  { face: 'laugh', speaks: true, until: 1000 + 1500 },
  { face: 'laugh', speaks: false, until: 2000 + 1500 },
  { face: 'happy', speaks: true, until: 1000 + 60_000 },
  { face: 'happy', speaks: false, until: 60_000 },
])('shows $face until $until ms', ({ face, speaks, until }) => {
  const timeline = new ExpressionTimeline(0);
  if (speaks) timeline.setSpeaking(true, 0);
  timeline.set(face, 0);
  if (speaks) timeline.setSpeaking(false, 1000);
  expect(timeline.tick(until - 1)).toBe(false);
  expect(timeline.current).toBe(face);
  expect(timeline.tick(until)).toBe(true);
  expect(timeline).toMatchObject({ current: 'neutral', seq: 2 });
});

test('turns the head towards the pointer', () => {
  const poses = ['c', 'l1', 'r1', 'tl', 'tr'];
  // The weights of the poses: c 1.2, l1 0.25, r1 3, tl 0.15, tr 1.8
  const at = (weight: number) => nextPose('c', poses, 0.5, () => weight / 6.4);
  expect([1.1, 1.4, 4.4, 4.5, 6.3].map(at)).toEqual(['c', 'l1', 'r1', 'tl', 'tr']);
  expect(nextPose('l2', ['c'], null)).toBe('c');
  expect(nextPose('l2', ['l2'], null)).toBe('l2');
});
