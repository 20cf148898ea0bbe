import { expect, test, vi } from 'vitest';
import { gridLayout } from './grid';
import { Moments } from './moments';
import { SceneWatch } from './sceneWatch';
import { SoundWatch } from './soundWatch';
import { THUMB_H, THUMB_W } from './thumbnail';

const grey = (level: number) => new Uint8ClampedArray(THUMB_W * THUMB_H * 4).fill(level);

/** Adds ten pictures a second, each with the brightness that `levelAt` returns. */
function moments(ms: number, levelAt: (at: number) => number) {
  const release = vi.fn();
  const all = new Moments<number>(release);
  for (let at = 0; at <= ms; at += 100) all.add(at, grey(levelAt(at)), at);
  return { all, release };
}

test('the companion is shown six moments of the last seconds, and few pictures are kept for that', () => {
  const { all, release } = moments(20_000, (at) => (at * 0.37) % 256);
  const shown = all.pick(20_000).map(({ at }) => 20_000 - at);
  expect(shown).toHaveLength(6);
  for (const [index, age] of [6000, 3000, 1500, 750, 375, 190].entries()) {
    expect(Math.abs((shown[index] ?? 0) - age)).toBeLessThan(300);
  }
  expect(201 - release.mock.calls.length).toBeLessThan(40);
});

test('identical pictures are shown once, at their latest time', () => {
  const { all } = moments(10_000, (at) => (at < 8000 ? 50 : 200));
  all.extendLatest(12_000);
  expect(all.pick(12_000)).toMatchObject([{ at: 6000 }, { at: 11_810 }]);
  expect(all.pick(20_000)).toEqual([]);
  expect(moments(0, () => 0).all.pick(400)).toHaveLength(1);
});

test.each([
  [1, 1, 1],
  [3, 1, 3],
  [4, 2, 2],
  [5, 2, 3],
])('%i moments are arranged in %i columns and %i rows', (count, cols, rows) => {
  expect(gridLayout(count)).toEqual({ cols, rows });
});

test('a new scene is reported once, and none in the first seconds', () => {
  const scene = new SceneWatch();
  const newAt: number[] = [];
  for (let at = 0; at < 20_000; at += 100) {
    const level = at < 400 ? 0 : at < 10_000 ? 120 : 250;
    if (scene.see(at, grey(level)).isNew) newAt.push(at);
  }
  expect(newAt).toEqual([10_000]);
});

test('a picture that always changes has no new scenes', () => {
  const scene = new SceneWatch();
  const isNew = Array.from(
    { length: 300 },
    (_, i) => scene.see(i * 100, grey(128 + 100 * Math.sin(i / 7))).isNew,
  );
  // The first looks are needed to learn what is usual.
  expect(isNew.slice(100)).not.toContain(true);
});

/** Simulates two minutes of speech, with a line of 2.5 s every 6.5 s. Returns what was noticed. */
function noticedOf(bangs: readonly number[]) {
  const sound = new SoundWatch();
  const noticed: { at: number; mayBeVoice: boolean }[] = [];
  const wrong: number[] = [];
  for (let at = 0; at < 120_000; at += 64) {
    const isBang = bangs.some((from) => at >= from && at < from + 800);
    const spokenMs = (at - 4000) % 6500;
    const isSpoken = spokenMs > 0 && spokenMs < 2500;
    // Speech has gaps between the words.
    const level = isBang ? 0.4 : isSpoken && spokenMs % 400 < 280 ? 0.1 : 0.001;
    const loud = sound.hear(new Float32Array(1024).fill(level), at);
    if (loud) noticed.push({ at, mayBeVoice: loud.mayBeVoice });
    // A remark must start right after a line, because the next one comes soon.
    const isFree = spokenMs > 3100 && spokenMs < 3900;
    if (at > 20_000 && !isBang && (isSpoken || isFree) && sound.isTalkingAt(at) !== isSpoken) {
      wrong.push(at);
    }
  }
  return { noticed, wrong };
}

test('a bang between spoken lines counts as loud, continued speech doesn’t', () => {
  const { noticed, wrong } = noticedOf([40_000, 47_000, 100_000]);
  expect(noticed.map(({ mayBeVoice }) => mayBeVoice)).toEqual([true, false, false]);
  for (const [index, at] of [4000, 40_000, 100_000].entries()) {
    expect(Math.abs((noticed[index]?.at ?? 0) - at)).toBeLessThan(150);
  }
  expect(wrong.length).toBeLessThan(30);
});

test('after a quiet scene, familiar speech still doesn’t count as loud', () => {
  const sound = new SoundWatch();
  const noticed: number[] = [];
  for (let at = 0; at < 240_000; at += 64) {
    const isSpoken = (at < 60_000 || at > 180_000) && at % 6000 > 4000;
    const isBang = at > 230_000 && at < 230_800;
    const level = isBang ? 0.4 : isSpoken ? 0.1 : 0.001;
    if (sound.hear(new Float32Array(1024).fill(level), at)) noticed.push(Math.round(at / 1000));
  }
  expect(noticed).toEqual([4, 230]);
});

test('after a switch to a quiet film, a bang counts as loud despite the loud video before', () => {
  const noticedOf = (isSwitch: boolean) => {
    const sound = new SoundWatch();
    const noticed: number[] = [];
    for (let at = 0; at < 60_000; at += 64) {
      if (isSwitch && at === 32_000) sound.noteSwitch();
      const level = at < 30_000 ? 0.4 : at > 50_000 && at < 50_800 ? 0.3 : 0.001;
      if (sound.hear(new Float32Array(1024).fill(level), at)) noticed.push(Math.round(at / 1000));
    }
    return noticed;
  };
  expect([noticedOf(false), noticedOf(true)]).toEqual([[], [50]]);
});

test('a loud sound is reported once as it begins, unless it is the companion’s own voice', () => {
  const sound = new SoundWatch();
  const loudAt: number[] = [];
  for (let at = 0; at < 60_000; at += 64) {
    const level = at > 10_000 ? 0.5 : at > 1000 && at < 1500 ? 0.1 : 0.01;
    if (sound.hear(new Float32Array(1024).fill(level), at)) loudAt.push(at);
  }
  expect(loudAt).toHaveLength(1);
  expect(loudAt[0]).toBeCloseTo(10_000, -2);

  const shared = new SoundWatch();
  const isSpeakingAt = (at: number) => at > 10_000 && at < 12_000;
  const heard = Array.from({ length: 300 }, (_, i) => i * 64).filter((at) => {
    const level = isSpeakingAt(at) || at > 15_000 ? 0.5 : 0.01;
    return shared.hear(new Float32Array(1024).fill(level), at, {
      isCompanionVoice: isSpeakingAt(at),
    });
  });
  expect(heard).toEqual([15_040]);
});

test('sound is measured in steps of 32 ms, whatever the size of its pieces', () => {
  const sound = new SoundWatch();
  for (let at = 0; at <= 1000; at += 10) sound.hear(new Float32Array(160).fill(0.1), at);
  const points = sound.envelope;
  expect(points).toHaveLength(31);
  for (const [index, { at }] of points.slice(1).entries()) {
    expect(at - (points[index]?.at ?? 0)).toBeCloseTo(32);
  }
});
