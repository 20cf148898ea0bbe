import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { openKit } from '../dev/driver/kit';

/** The functions of the page `dev/kit/eyes.ts`. */
declare const kit: {
  scenes: number;
  stats: { drawn: number } | null;
  look(): void;
  show(what: { colour: string; moves: boolean }): void;
  grid(): Promise<{ ages: number[]; picture: string } | null>;
  clip(): Promise<string | null>;
};

const bytesOf = (address = '') => Buffer.from(address.slice(address.indexOf(',') + 1), 'base64');

/** Returns a video's length and width, and whether it has sound. */
const play = (page: Page, address: string | null) =>
  page.evaluate(async (address) => {
    const video = document.createElement('video');
    video.src = address ?? '';
    video.muted = true;
    video.playbackRate = 8;
    await video.play();
    await new Promise((resolve) => video.addEventListener('ended', resolve));
    const { webkitAudioDecodedByteCount: sound } = video as never as Record<string, number>;
    return { seconds: video.duration, width: video.videoWidth, hasSound: Boolean(sound) };
  }, address);

test('a companion sees the last seconds, and a second picture only after a change', async ({
  onTestFinished,
}) => {
  const { page, url, close } = await openKit('eyes.html');
  onTestFinished(close);
  await page.goto(url);
  await page.waitForFunction(() => 'kit' in window);
  await page.evaluate(() => kit.look());

  const ages = async () => (await page.evaluate(() => kit.grid()))?.ages.length;
  await expect.poll(ages).toBe(1);
  await expect.poll(() => page.evaluate(() => kit.stats?.drawn)).toBeLessThan(2);
  expect(await ages()).toBe(1);

  await page.evaluate(() => kit.show({ colour: '#1f618d', moves: true }));
  await expect.poll(ages).toBe(6);
  expect(await page.evaluate(() => kit.scenes)).toBe(1);
  await page.evaluate(() => kit.show({ colour: '#1e8449', moves: false }));
  await expect.poll(ages).toBe(1);
  const grid = await page.evaluate(() => kit.grid());
  const { data, info } = await sharp(bytesOf(grid?.picture))
    .raw()
    .toBuffer({ resolveWithObject: true });
  expect([info.width, info.height]).toEqual([602, 336]);
  const [red = 0, green = 0, blue = 0] = data.subarray((20 * 602 + 300) * 3);
  expect(green).toBeGreaterThan(Math.max(red, blue) + 40);

  const clip = await play(page, await page.evaluate(() => kit.clip()));
  expect(clip).toMatchObject({ width: 1280, hasSound: true });
  expect(clip.seconds).toBeGreaterThan(14);
  expect(clip.seconds).toBeLessThan(20);
});
