import sharp, { type Region, type Sharp } from 'sharp';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openKit } from '../dev/driver/kit';
import { sampleLive2D } from '../dev/sampleAvatars';

const TEETH = [0xff, 0xfd, 0xf6] as const;
const STAR = [0xf7, 0xbd, 0x4a] as const;

/** Returns how many pixels of a picture have a colour. */
async function amountOf([red, green, blue]: typeof TEETH | typeof STAR, picture: Sharp) {
  const pixels = await picture.clone().removeAlpha().raw().toBuffer();
  let amount = 0;
  for (let i = 0; i < pixels.length; i += 3) {
    const [r = 0, g = 0, b = 0] = pixels.subarray(i, i + 3);
    if (Math.hypot(r - red, g - green, b - blue) < 24) amount++;
  }
  return amount;
}

let kit: Awaited<ReturnType<typeof openKit>>;
let places: { model: Region; rig: Region };

// Drawing the avatars takes longer than the test.
beforeAll(async () => {
  // Draw them while the page's files are packed. The page then gets the same pictures.
  [kit] = await Promise.all([openKit('index.html'), sampleLive2D()]);
  await kit.page.goto(`${kit.url}?part=avatars`);
  const placeOf = async (kind: string): Promise<Region> => {
    const canvas = kit.page.locator(`figure:has-text("${kind}: ready") canvas`);
    const { x, y, width, height } = (await canvas.boundingBox()) ?? expect.fail('it is hidden');
    return { left: Math.ceil(x), top: Math.ceil(y), width, height };
  };
  places = { model: await placeOf('live2d'), rig: await placeOf('rig') };
});

afterAll(() => kit?.close());

test('imported avatars move their mouth, and wear accessories', async () => {
  const { page } = kit;
  const seen = async () => {
    // One picture for both: without a graphics card, each takes long.
    const both = await page.screenshot();
    const [model, rig] = [sharp(both).extract(places.model), sharp(both).extract(places.rig)];
    return Promise.all([amountOf(TEETH, model), amountOf(STAR, model), amountOf(TEETH, rig)]);
  };
  const press = async () => {
    await page.getByRole('switch', { name: 'Speaks' }).click();
    await page.getByRole('switch', { name: 'Wears a star' }).click();
  };
  // Look three times: eyes show less white during a blink.
  const looks = [await seen(), await seen(), await seen()];
  const before = [0, 1, 2].map((i) => Math.max(...looks.map((look) => look[i] ?? 0)));
  const grown = async () => (await seen()).map((amount, i) => amount > (before[i] ?? 0) + 90);
  await press();
  await expect.poll(grown).toEqual([true, true, true]);
  await press();
  await expect.poll(grown).toEqual([false, false, false]);
});
