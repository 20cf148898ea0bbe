import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';

const id = crypto.randomUUID();
let folder: string;
let saved: string;
let page: Page;
let userData: string;

const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const topDialog = () => page.getByRole('dialog').last();

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'kez-saved-'));
  saved = join(folder, 'mira.png');
  const answers = { 'dialog.showSaveDialog': { canceled: false, filePath: saved } };
  await writeFile(join(folder, 'answers.json'), JSON.stringify(answers));
  const env = { BROWSER_SHELL_ANSWERS: join(folder, 'answers.json') };
  ({ page, userData } = await startKez({ env }));
  await page.evaluate(async (id) => {
    const [juk] = await window.kez.listCharacters();
    if (!juk) throw new Error('nobody is here');
    const own = { kind: 'custom', owner: null, is_default: false, shared: false } as const;
    const mira = { ...juk, ...own, id, name: 'Mira', metadata: {} };
    await window.kez.saveCharacter(mira, { skipExpansion: true });
  }, id);
  await page.reload();
  await press('Mira');
  await press('Profile');
});
afterAll(() => rm(folder, { recursive: true }));

test('a companion gets a portrait from a photo', async () => {
  const dialog = topDialog();
  await page.locator('[data-row=card_image]').getByRole('button', { name: 'Change' }).click();
  // A landscape photo: red on the left, blue on the right.
  const half = { width: 1500, height: 2000, channels: 3, background: 'red' } as const;
  const photo = sharp({ create: half }).extend({ right: 1500, background: 'blue' });
  const buffer = await photo.jpeg().toBuffer();
  await page
    .locator('input[type=file]:not([multiple])')
    .setInputFiles({ name: 'mira.jpg', mimeType: 'image/jpeg', buffer });
  await dialog.getByRole('slider', { name: 'Zoom' }).fill('2');
  await dialog.getByRole('img').focus();
  for (let i = 0; i < 40; i++) await page.keyboard.press('ArrowRight');
  expect(await findBarriers(page, 'crop')).toEqual([]);
  await press('Use photo');
  await dialog.getByRole('radio', { name: 'v1' }).waitFor();
  expect(await findBarriers(page, 'versions')).toEqual([]);
  const kept = sharp(join(userData, 'profiles/local/portraits', `${id}.png`));
  expect(await kept.metadata()).toMatchObject({ width: 600, height: 891 });
  const { channels } = await kept.stats();
  expect(channels.map(({ mean }) => Math.round(mean / 64))).toEqual([4, 0, 0]);
  await press('Done');
  await page.getByText('Custom image').waitFor();
  await press('View full art');
  await press('Save');
  await expect
    .poll(() =>
      sharp(saved)
        .metadata()
        .catch(() => null),
    )
    .toMatchObject({ format: 'png' });
  await page.keyboard.press('Escape');
});

test('a companion gets a file of knowledge', async () => {
  const dialog = topDialog();
  await page.getByRole('tab', { name: 'Personality' }).click();
  await press('Manage');
  const text = (name: string, size: number) => ({
    name,
    mimeType: 'text/plain',
    buffer: Buffer.alloc(size, 'word '),
  });
  await page
    .locator('input[type=file][multiple]')
    .setInputFiles([text('film.txt', 600_000), text('notes.txt', 3000), text('log.txt', 90_000)]);
  await dialog.getByText('"film.txt" is larger than 512 KB.').waitFor();
  await dialog.getByText('Only the first 64 KB of "log.txt" were kept.').waitFor();
  await dialog.getByText('Mira reads only the first 48 KB.').waitFor();
  await press('Delete log');
  await press('Confirm delete log');
  await press('Edit notes');
  await dialog.getByRole('textbox', { name: 'Title' }).fill('Her notes');
  expect(await findBarriers(page, 'knowledge text')).toEqual([]);
  const content = dialog.getByRole('textbox', { name: 'Content' });
  await content.fill('word '.repeat(14_000));
  await press('Save');
  await dialog.getByText('This text is 69 KB long, but only 64 KB fit.').waitFor();
  await content.fill('Short again.');
  await press('Save');
  await dialog.getByText('Her notes').waitFor();
  expect(await findBarriers(page, 'knowledge')).toEqual([]);
  await press('Delete Her notes');
  await press('Confirm delete Her notes');
  await dialog.getByText('No knowledge yet.').waitFor();
});
