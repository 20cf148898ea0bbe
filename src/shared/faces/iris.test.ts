import { expect, test } from 'vitest';
import { irisCell, irisFiles, irisFrameAt, irisHalfAt, irisLayerOf, irisOf } from './iris';
import type { FacepackManifest } from './pack';

const packWith = (pose: object, blink = true): FacepackManifest => ({
  format: 'kez-facepack',
  version: 1,
  character: 'Juk',
  canvas: [100, 100],
  expressions: { neutral: { blink, poses: { c: { base: 'c.webp', ...pose } } } },
});

const axes = { box: [0, 0, 20, 10], x: [-1, 1], y: [0, 1] };
const iris = {
  ...axes,
  frames: [
    ['a.webp', null],
    ['b.webp', 'c.webp'],
  ],
  half: ['h.webp', null],
};
const layer = {
  ...axes,
  sprite: 's.webp',
  empty: 'e.webp',
  clip: 'k.webp',
  eyes: [
    {
      rect: [0, 0, 10, 10],
      d: [
        [[0, 1], null],
        [null, [2, 3]],
      ],
    },
  ],
};

test('reads the grid of pictures for the directions of a gaze', () => {
  const grid = irisOf(packWith({ iris }), 'neutral', 'c');
  expect(grid).toEqual(iris);
  expect(grid && [irisFrameAt(grid, -1, 5), irisFrameAt(grid, 1, 0), irisHalfAt(grid, 0)]).toEqual([
    'b.webp',
    null,
    'h.webp',
  ]);
  expect(irisFiles(packWith({ iris }), 'neutral', 'c')).toEqual([
    'a.webp',
    'b.webp',
    'c.webp',
    'h.webp',
  ]);
  expect(irisFiles(packWith({ iris, iris_layer: layer }), 'neutral', 'c')).toEqual([
    's.webp',
    'e.webp',
    'k.webp',
  ]);
});

test('ignores damaged grids and layers', () => {
  const gridOf = (change: object) =>
    irisOf(packWith({ iris: { ...iris, ...change } }), 'neutral', 'c');
  expect(gridOf({ half: ['h.webp'] })).toEqual({ ...iris, half: undefined });
  const broken = [{ frames: [['a.webp', null]] }, { x: [1, -1] }, { y: [0] }, { box: [1] }];
  expect(
    [
      ...broken,
      {
        frames: [
          ['../a.webp', null],
          [null, null],
        ],
      },
    ].filter(gridOf),
  ).toEqual([]);
  const layerOf = (change: object) =>
    irisLayerOf(packWith({ iris_layer: { ...layer, ...change } }), 'neutral', 'c');
  expect(layerOf({ half: { empty: 'x' } })).toEqual(layer);
  expect(
    [{ eyes: [] }, { eyes: [{}] }, { box: [5, 0, 5, 1] }, { clip: 'x' }].filter(layerOf),
  ).toEqual([]);
  expect(irisFiles(packWith({ iris, iris_layer: layer }, false), 'neutral', 'c')).toEqual([]);
});

test('follows a gaze without flickering between two pictures', () => {
  const five = { x: [-1, -0.5, 0, 0.5, 1], y: [0, 1] };
  const column = (x: number, current?: number) =>
    irisCell(five, x, 0, current === undefined ? null : [current, 0], 0.15)[0];
  expect([column(-1), column(0.1), column(1)]).toEqual([1, 2, 3]);
  expect([column(-0.23, 1), column(-0.2, 1), column(1, 4)]).toEqual([1, 2, 3]);
  expect(irisCell({ x: [-1, 1], y: [0, 1] }, 1, 0)).toEqual([0, 0]);
});
