import { afterAll, beforeAll, expect, test } from 'vitest';
import type { RoomState } from '#shared/rooms/state';
import { startKez } from '../dev/driver/kez';
import { openRoomPage } from '../dev/driver/roomPage';

let room: Awaited<ReturnType<typeof openRoomPage>>;
beforeAll(async () => {
  room = await openRoomPage(await startKez());
});
afterAll(() => room.close());

const DAY: Partial<RoomState> = { time: 'day' };

/** Returns the colours of a smaller copy of a canvas, as a list of channels. */
const pixels = (canvas: number) =>
  room.page.evaluate((canvas) => {
    const small = new OffscreenCanvas(160, 90);
    const ctx = small.getContext('2d') as OffscreenCanvasRenderingContext2D;
    const source = document.querySelectorAll('[data-layer]')[canvas] as HTMLCanvasElement;
    ctx.drawImage(source, 0, 0, 160, 90);
    return [...ctx.getImageData(0, 0, 160, 90).data];
  }, canvas);

const [BACK, WEATHER] = [0, 1];

test('a piece looks the same whether its colour is new or old', async () => {
  const furnished = (tint: string, pattern: string): Partial<RoomState> => ({
    ...DAY,
    slots: { chair: { id: 'wing_chair', tint, pattern } },
    items: [
      { id: 'floor_cushion', x: 590, y: 1365, tint: '#d9b26a', flip: true },
      { id: 'mug', x: 1724, y: 562 },
    ],
  });
  await room.show(furnished('#3050c0', 'polka'));
  const wanted = await pixels(BACK);
  const difference = async () => {
    const now = await pixels(BACK);
    return Math.max(...now.map((value, i) => Math.abs(value - (wanted[i] ?? 0))));
  };
  await room.show(furnished('#c97e62', 'plain'));
  expect(await difference()).toBeGreaterThan(50);
  await room.change(furnished('#3050c0', 'polka'));
  await expect.poll(difference).toBeLessThan(4);
});

test('a room at rest keeps its picture until it changes', async () => {
  const still = room.page.locator('[data-still]');
  await room.show({ time: 'night', slots: { view: { id: 'rainy_hills' } } }, { fps: 0 });
  const drawn = await room.page.screenshot();
  await still.first().waitFor();
  expect((await room.page.screenshot()).equals(drawn)).toBe(true);
  await room.change({ time: 'night', slots: { view: { id: 'rainy_hills' }, chair: { id: null } } });
  await expect.poll(() => still.count()).toBe(0);
});

test('parts behind a transparent piece keep their colour', async () => {
  await room.show({ ...DAY, slots: { curtains: { id: 'lace', tint: '#000000' } } });
  const behindLace = 4 * (160 * 26 + 39);
  expect(Math.max(...(await pixels(BACK)).slice(behindLace, behindLace + 3))).toBeGreaterThan(15);
});

test('items that are added, removed or moved leave no traces', async () => {
  const slots: RoomState['slots'] = { view: { id: 'rainy_hills' }, bed: { id: 'quilt_bed' } };
  const furnished = (...items: RoomState['items']): Partial<RoomState> => ({
    ...DAY,
    slots,
    items,
  });
  const mug = { id: 'mug', x: 1724, y: 562 };
  const bear = { id: 'bear_plush', x: 480, y: 1010 };
  const after = furnished({ id: 'monstera', x: 700, y: 1330 }, bear, { ...mug, x: 1600 });
  await room.show(after);
  const wanted = await pixels(BACK);
  const difference = async () => {
    const now = await pixels(BACK);
    return Math.max(...now.map((value, i) => Math.abs(value - (wanted[i] ?? 0))));
  };
  await room.show(furnished(mug, { id: 'monstera', x: 1900, y: 1400 }));
  expect(await difference()).toBeGreaterThan(50);
  await room.change(after);
  await expect.poll(difference).toBeLessThan(4);
});

test('rain falls behind the window and its curtains, and nowhere else', async () => {
  const slots = { view: { id: 'rainy_hills' }, curtains: { id: 'short_curtains' } };
  await room.show({ ...DAY, slots });
  const rain = await pixels(WEATHER);
  const wet = rain.flatMap((value, i) => (i % 4 === 3 && value > 0 ? [(i - 3) / 4] : []));
  expect(wet.length).toBeGreaterThan(5);
  // The window's area. The room of 2560 × 1440 is scaled to a sixteenth here.
  for (const pixel of wet) {
    const [x, y] = [pixel % 160, Math.floor(pixel / 160)];
    const [left, right] = y < 38 ? [41, 67] : [34, 75];
    expect(x > left && x < right && y > 17 && y < 53, `${x}, ${y}`).toBe(true);
  }
});

test('a room in which nothing moves draws nothing', async () => {
  await room.show(DAY);
  const frames = await room.page.evaluate(async () => {
    const next = window.requestAnimationFrame.bind(window);
    // The first frames come when the room becomes visible.
    for (let frame = 0; frame < 3; frame++) await new Promise(next);
    let requestCount = 0;
    window.requestAnimationFrame = (draw) => {
      requestCount++;
      return next(draw);
    };
    for (let frame = 0; frame < 10; frame++) await new Promise(next);
    window.requestAnimationFrame = next;
    return requestCount;
  });
  expect(frames).toBe(0);
});

test('if a picture fails to load, only its piece is missing', async () => {
  await room.page.route('**/chair/plain_armchair-day.webp', (route) =>
    route.fulfill({ status: 404 }),
  );
  const warning = room.page.waitForEvent('console', (message) => message.type() === 'warning');
  await room.show({ ...DAY, slots: { chair: { id: 'plain_armchair' } } });
  expect((await warning).text()).toBe(
    '[kezlink] room file failed: chair/plain_armchair-day.webp: HTTP 404',
  );
  expect(Math.max(...(await pixels(BACK)))).toBeGreaterThan(200);
});
