import sharp from 'sharp';
import { expect, test } from 'vitest';
import { openKit } from '../dev/driver/kit';

const TEETH = [0xff, 0xfd, 0xf6] as const;
const STAR = [0xf7, 0xbd, 0x4a] as const;

/** Returns how many pixels of a picture have a colour. */
async function amountOf([red, green, blue]: typeof TEETH | typeof STAR, png: Buffer) {
  const pixels = await sharp(png).removeAlpha().raw().toBuffer();
  let amount = 0;
  for (let i = 0; i < pixels.length; i += 3) {
    const [r = 0, g = 0, b = 0] = pixels.subarray(i, i + 3);
    if (Math.hypot(r - red, g - green, b - blue) < 24) amount++;
  }
  return amount;
}

test('imported avatars move their mouth, and wear accessories', async ({ onTestFinished }) => {
  const { page, url, close } = await openKit();
  onTestFinished(close);
  await page.goto(`${url}?part=avatars`);
  const avatarOf = (kind: string) => page.locator(`figure:has-text("${kind}: ready") canvas`);
  const [model, rig] = [avatarOf('live2d'), avatarOf('rig')];

  const seen = async () => {
    const [modelPicture, rigPicture] = [await model.screenshot(), await rig.screenshot()];
    return Promise.all([
      amountOf(TEETH, modelPicture),
      amountOf(STAR, modelPicture),
      amountOf(TEETH, rigPicture),
    ]);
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
