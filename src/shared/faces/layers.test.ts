import { expect, test } from 'vitest';
import { filesFor, layersFor } from './layers';
import type { FacepackManifest } from './pack';

const poses = {
  c: {
    base: 'c.webp',
    eyes: { box: [10, 20, 30, 40], half: 'half.webp', closed: 'closed.webp' },
    mouth: { box: [12, 50, 28, 60], oo: 'oo.webp', aa: 'aa.webp' },
  },
  l1: { base: 'l1.webp' },
} as const;
const pack: FacepackManifest = {
  format: 'kez-facepack',
  version: 1,
  character: 'Juk',
  canvas: [100, 100],
  expressions: { neutral: { poses, overlays: ['blush', 'gone'] }, laugh: { poses, blink: false } },
  overlays: { blush: { c: { src: 'blush.webp', box: [5, 6, 7, 8] } } },
};

test('builds a face from its base, eyes, mouth and overlays', () => {
  const state = { expression: 'neutral', pose: 'c', eye: 'half', viseme: 'aa' } as const;
  expect(layersFor(pack, state)).toEqual([
    { src: 'c.webp', x: 0, y: 0, kind: 'base' },
    { src: 'half.webp', x: 10, y: 20, kind: 'eyes' },
    { src: 'aa.webp', x: 12, y: 50, kind: 'mouth' },
    { src: 'blush.webp', x: 5, y: 6, kind: 'overlay' },
  ]);
  const picturesOf = (change: object) =>
    layersFor(pack, { ...state, ...change }).map((it) => it.src);
  expect(picturesOf({ pose: 'l1' })).toEqual(['l1.webp', 'blush.webp']);
  expect(picturesOf({ expression: 'laugh', viseme: 'ee' })).toEqual(['c.webp']);
  expect(picturesOf({ overlays: false, eye: 'open', viseme: 'rest' })).toEqual(['c.webp']);
  expect(layersFor({ ...pack, expressions: {} }, state)).toEqual([]);
});

test('lists all picture files that a face may need', () => {
  const lids = ['half.webp', 'closed.webp'];
  const mouths = ['aa.webp', 'oo.webp'];
  expect(filesFor(pack, 'neutral', 'c')).toEqual(['c.webp', ...lids, ...mouths, 'blush.webp']);
  expect(filesFor(pack, 'laugh', 'tl')).toEqual(['c.webp', ...mouths]);
});
