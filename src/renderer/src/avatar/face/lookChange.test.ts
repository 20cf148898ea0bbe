/*
 * Follows one `LookChange` through loading, a fade between expressions and a slower one between
 * poses, with times passed in by hand.
 */
import { expect, test, vi } from 'vitest';
import { FaceImageCache } from './imageCache';
import { LookChange } from './lookChange';
import { testPack } from './testPack';

const NEUTRAL = { expression: 'neutral', pose: 'c' };
const HAPPY = { expression: 'happy', pose: 'c' };
const ASIDE = { expression: 'neutral', pose: 'l1' };

test('changes expression or pose once the pictures have loaded, one fade at a time', async () => {
  vi.stubGlobal('createImageBitmap', async () => ({ width: 1, height: 1, close() {} }));
  const images = new FaceImageCache({ file: async () => new Blob() });
  const change = new LookChange(testPack, images, NEUTRAL, { expression: 100, pose: 400 });
  // Nothing has loaded yet, so this only starts the loading.
  expect(change.turnTo(HAPPY, 0)).toBe(false);
  expect(change.shown).toBe(NEUTRAL);

  // Asks again until the pictures are there. The time stays 0, so the fade starts at 0.
  await vi.waitFor(() => expect(change.turnTo(HAPPY, 0)).toBe(true));
  expect(change).toMatchObject({ shown: HAPPY, previous: NEUTRAL });
  expect(change.progress(50)).toBe(0.5);

  // With these loaded, only the running fade can hold up the next change.
  await images.load(['neutral', 'neutral-l1'].flatMap(filesOf));
  expect(change.turnTo(NEUTRAL, 60), 'amid a fade').toBe(false);
  expect(change.progress(100)).toBe(1);
  expect(change.previous).toBeUndefined();
  expect(change.turnTo(NEUTRAL, 100)).toBe(true);
  // Reading the progress at its end is what clears the fade and lets the next one start.
  change.progress(200);
  expect(change.turnTo(ASIDE, 200)).toBe(true);
  // A pose takes 400 ms, of which 100 have passed.
  expect(change.progress(300)).toBe(0.25);
});

const filesOf = (name: string) =>
  ['', '-half', '-closed', '-aa', '-ee'].map((part) => `${name}${part}.webp`);
