import { readFile } from 'node:fs/promises';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';

const PICTURE = 'src/renderer/public/img/art/anime-female.png';

test('a companion gets a Minecraft skin from her picture, and can have another name there', async () => {
  const kez = await startKez();
  const { page } = kez;
  const bytesBase64 = (await readFile(PICTURE)).toString('base64');
  await page.evaluate(async (bytesBase64) => {
    const { kez } = window;
    const [juk] = await kez.listCharacters();
    if (!juk) throw new Error('Juk is missing');
    const id = crypto.randomUUID();
    const tamsin = { ...juk, id, name: 'Tamsin', slug: null, owner: null, shared: false };
    await kez.saveCharacter(tamsin, { skipExpansion: true });
    await kez.charsApplyPortrait({ characterId: id, bytesBase64, format: 'png' });
    await kez.ensureSkin(id);
  }, bytesBase64);
  const served = (name: string) =>
    page.evaluate(
      async (path) => (await fetch(path)).status,
      `minecraft-picture/skins/${name}.png`,
    );
  expect(await served('tamsin')).toBe(200);
  expect(await served('Juk')).toBe(200);
  expect(kez.log).not.toContain('without a thread');

  await page.reload();
  await page.getByRole('navigation').getByRole('button', { name: 'Tamsin' }).click();
  await page.getByRole('button', { name: 'Profile', exact: true }).click();
  await page.getByRole('tab', { name: 'Games' }).click();
  const row = page.getByRole('group', { name: 'Minecraft skin' });
  await row.getByText('Custom skin').waitFor();
  await row.getByRole('button', { name: 'Edit' }).click();
  expect(await findBarriers(page, 'minecraft skin')).toEqual([]);
  const name = page.getByRole('textbox', { name: 'In-game username' });
  await name.fill('juk');
  await page.getByText('Juk also joins as "juk".').waitFor();
  await name.fill('not-a-name');
  expect(await page.getByRole('button', { name: 'Save username' }).isDisabled()).toBe(true);
  await name.fill('tamsin_light');
  await page.getByRole('button', { name: 'Save username' }).click();
  await page.getByText('Username saved.').waitFor();
  expect(await served('tamsin_light')).toBe(200);

  // Others get a public companion's skin, but not where and when it was made.
  const skin = await sharp({ create: { width: 64, height: 64, channels: 4, background: 'red' } })
    .withExif({ IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '52/1 31/1 12/1' } })
    .png()
    .toBuffer();
  const shown = await page.evaluate(async (pngBase64) => {
    const [tamsin] = (await window.kez.listCharacters()).filter(({ name }) => name === 'Tamsin');
    if (!tamsin) throw new Error('Tamsin is missing');
    await window.kez.applySkin({ characterId: tamsin.id, pngBase64, source: 'upload' });
    const answer = await fetch('minecraft-picture/skins/tamsin_light.png');
    return [...new Uint8Array(await answer.arrayBuffer())];
  }, skin.toString('base64'));
  const { width, exif } = await sharp(Buffer.from(shown)).metadata();
  expect({ width, exif }).toEqual({ width: 64, exif: undefined });

  await page.getByRole('button', { name: 'Remove skin' }).click();
  await page.getByRole('button', { name: 'Click again to remove' }).click();
  await row.getByText('No skin yet').waitFor();
  expect(await served('tamsin_light')).toBe(404);
});
