import { expect, test } from 'vitest';
import { hslToRgb, type Rgb, rgbToHsl } from '../colour';
import type { PatternQuad } from '../manifest';
import { CODE_PATTERN_IDS, mixPatternColour, toneOnTone } from './definitions';
import { patternValue } from './formulas';
import { squareToQuad } from './projection';
import { codeTile, type GreyTile, greyTileFromRgba, mipTile, sampleMip } from './tiles';
import { warpPatternGrey, warpScale } from './warp';

const tileOf = (id: string) => codeTile(id) as GreyTile;
const checker = mipTile(tileOf('checker'));
const square = (x: number, y: number, size: number): PatternQuad['quad'] => [
  [x, y],
  [x + size, y],
  [x + size, y + size],
  [x, y + size],
];

test.each(CODE_PATTERN_IDS)('draws %s in both colours, and without a seam', (id) => {
  const { w, h, data } = tileOf(id);
  expect(w * h).toBe(data.length);
  expect(Math.max(...data)).toBe(255);
  expect(Math.min(...data)).toBeLessThan(100);
  for (let at = 0.013; at < 1; at += 0.05) {
    expect(patternValue(id, at + 1, at - 2)).toBe(patternValue(id, at, at));
  }
});

test('gives tiles the shape of their period', () => {
  expect([tileOf('hex'), tileOf('seigaiha')].map(({ w, h }) => [w, h])).toEqual([
    [104, 180],
    [120, 60],
  ]);
  expect(codeTile('leaves')).toBeNull();
});

test('reads the tile of a pack, with the base colour where it is transparent', () => {
  const rgba = new Uint8Array([0, 0, 0, 255, 0, 0, 0, 0, 255, 255, 255, 255]);
  expect([...greyTileFromRgba(rgba, 3, 1).data]).toEqual([0, 255, 255]);
});

test('shows the finest level up close and the mean from afar', () => {
  const at = (footprint: number) => sampleMip(checker, 10, 10, footprint);
  expect([at(1), at(Number.NaN), at(1.25)]).toEqual([1, 1, 1]);
  expect(checker.levels.at(-1)).toMatchObject({ w: 1, h: 1 });
  expect(at(2 ** (checker.levels.length - 1))).toBe(checker.mean);
  expect(at(2 ** 5)).toBeGreaterThan(checker.mean);
});

test('maps the unit square to the corners of a plane', () => {
  const quad: PatternQuad['quad'] = [
    [10, 20],
    [90, 35],
    [80, 99],
    [5, 70],
  ];
  const [a, b, c, d, e, f, g, h, i] = squareToQuad(quad) ?? [];
  const corners = [
    [0, 0],
    [1, 0],
    [1, 1],
    [0, 1],
  ].map(([u = 0, v = 0]) => {
    const depth = (g ?? 0) * u + (h ?? 0) * v + (i ?? 0);
    return [
      ((a ?? 0) * u + (b ?? 0) * v + (c ?? 0)) / depth,
      ((d ?? 0) * u + (e ?? 0) * v + (f ?? 0)) / depth,
    ];
  });
  quad.forEach(([x, y], index) => {
    expect(corners[index]?.[0]).toBeCloseTo(x);
    expect(corners[index]?.[1]).toBeCloseTo(y);
  });
  expect(squareToQuad([quad[0], quad[0], quad[0], quad[0]])).toBeNull();
});

const warp = (quads: PatternQuad[], change = {}) =>
  warpPatternGrey({
    tile: checker,
    period: [130, 130],
    quads,
    rect: [0, 0, 130, 130],
    scale: 1,
    ...change,
  });

test('draws a flat plane exactly like the tile, and nothing outside it', () => {
  expect(warp([{ quad: square(0, 0, 130) }]).data).toEqual(tileOf('checker').data);
  const { data } = warp([{ quad: square(65, 0, 65) }]);
  const row = [...data.subarray(0, 130)];
  expect([row.slice(0, 65).every((grey) => grey === 255), row[65]]).toEqual([true, 255]);
  const moved = warp([{ quad: square(65, 0, 65), uv: [65, 0] }]).data;
  expect([moved[64], moved[66], moved[100]]).toEqual([255, 0, 0]);
});

test('draws later planes over earlier ones, and only where the mask allows it', () => {
  const dark = {
    quad: square(0, 0, 60),
    uv: [65, 0] as [number, number],
    size: [60, 60] as [number, number],
  };
  const light = { ...dark, uv: [0, 0] as [number, number] };
  const at = 30 * 130 + 30;
  expect([warp([light, dark]).data[at], warp([dark, light]).data[at]]).toEqual([0, 255]);
  expect(warp([dark], { keep: new Uint8Array(130 * 130) }).data[at]).toBe(255);
  expect(warp([dark], { keep: new Uint8Array(5) }).data[at]).toBe(0);
  expect(warp([], { scale: 0.5 })).toMatchObject({ w: 65, h: 65 });
});

test('limits how many pixels a pattern has', () => {
  expect(warpScale([0, 0, 1000, 1000], 1)).toBe(1);
  expect(warpScale([0, 0, 1000, 1000], 2) ** 2 * 1_000_000).toBeCloseTo(1_200_000);
});

test.each([
  ['#ffffff', '#d1d1d1'],
  ['#000000', '#2e2e2e'],
  ['red', '#808080'],
])('finds a second colour for %s', (base, accent) => expect(toneOnTone(base)).toBe(accent));

test('mixes colours, and converts them to HSL and back', () => {
  expect(mixPatternColour([255, 0, 0], [0, 0, 100], 0.5)).toEqual([127.5, 0, 50]);
  const colours: Rgb[] = [
    [255, 0, 0],
    [12, 200, 90],
    [3, 40, 250],
    [200, 10, 190],
    [7, 7, 7],
  ];
  for (const rgb of colours) {
    expect(hslToRgb(rgbToHsl(rgb)).map(Math.round)).toEqual(rgb);
  }
});
