import { expect, test } from 'vitest';
import { findEyes, irisVisible } from './eyeFinder';

const [W, H] = [160, 60];
const SKIN = 220;

/** A patch of skin with a dark ellipse for each eye, which has a light side. */
function picture(...eyes: { x: number; y: number; rx: number; ry: number }[]) {
  const pixels = new Uint8ClampedArray(W * H * 4).fill(255);
  for (let i = 0; i < W * H; i++) {
    const [x, y] = [i % W, Math.floor(i / W)];
    const eye = eyes.find((it) => ((x - it.x) / it.rx) ** 2 + ((y - it.y) / it.ry) ** 2 < 1);
    pixels.fill(eye ? (x < eye.x ? 240 : 20) : SKIN, i * 4, i * 4 + 3);
  }
  return pixels;
}

const LEFT = { x: 40, y: 30, rx: 18, ry: 20 };
const RIGHT = { x: 116, y: 32, rx: 20, ry: 20 };

test('finds both eyes by comparing open and closed lids', () => {
  const open = picture(RIGHT, LEFT);
  const eyes = findEyes(open, picture(), W, H);
  expect(eyes).toHaveLength(2);
  for (const [i, { x, y, rx, ry }] of [LEFT, RIGHT].entries()) {
    const eye = eyes?.[i];
    if (!eye) return;
    expect(Math.abs(eye.cy - y)).toBeLessThan(6);
    expect(eye.cx).toBeGreaterThan(x - rx);
    expect(eye.cx).toBeLessThan(x + rx);
    expect(Math.abs(eye.ry - ry)).toBeLessThan(6);
    expect(irisVisible(open, W, { cx: x, cy: y, rx, ry })).toBe(true);
    expect(irisVisible(picture(), W, { cx: x, cy: y, rx, ry })).toBe(false);
  }
});

test.each([
  ['one eye', picture(LEFT), W],
  ['eyes above each other', picture({ ...LEFT, y: 14, ry: 12 }, { ...LEFT, y: 46, ry: 12 }), W],
  ['nothing', picture(), W],
  ['a picture of another size', picture(LEFT, RIGHT), W / 2],
])('finds no eyes in %s', (_, open, width) => {
  expect(findEyes(open, picture(), width, H)).toBeUndefined();
});
