import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';

let kez: Program;
beforeAll(async () => {
  kez = await startKez();
});

const openSettings = (page: Page) => page.getByRole('button', { name: 'Settings' }).click();

const look = (page: Page) =>
  page.evaluate(() => {
    const { theme, appBg } = document.documentElement.dataset;
    return { theme, hasBackground: appBg !== undefined };
  });

test('changed settings apply at once, and after a restart', async () => {
  const picture = {
    name: 'me.png',
    mimeType: 'image/png',
    buffer: await kez.page.screenshot(),
  };
  const pick = async (button: string) => {
    const chooser = kez.page.waitForEvent('filechooser');
    await kez.page.getByRole('button', { name: button, exact: true }).click();
    await (await chooser).setFiles(picture);
  };
  await openSettings(kez.page);
  await kez.page.getByRole('radio', { name: 'Acorn' }).click();
  await pick('Upload');
  await kez.page.getByRole('img', { name: 'Background preview' }).waitFor();
  await expect.poll(() => look(kez.page)).toEqual({ theme: 'acorn', hasBackground: true });
  await pick('Add profile picture');
  await kez.page.getByRole('button', { name: 'Use photo' }).click();
  await kez.page.getByRole('button', { name: 'Change profile picture' }).waitFor();
  await kez.page.getByRole('textbox', { name: 'Name' }).fill('Ann');
  await kez.page.keyboard.press('Enter');
  await expect
    .poll(() => kez.page.evaluate(() => window.kez.getConfig()))
    .toMatchObject({
      preferred_name: 'Ann',
    });

  await kez.restart();
  await openSettings(kez.page);
  await expect.poll(() => look(kez.page)).toEqual({ theme: 'acorn', hasBackground: true });
  await kez.page.getByRole('button', { name: 'Change profile picture' }).waitFor();
  const name = kez.page.getByRole('textbox', { name: 'Name' });
  await expect.poll(() => name.inputValue()).toBe('Ann');
});

test('a screen opens at its top, even if the last one was scrolled', async () => {
  const { page } = kez;
  await page.reload();
  // The size of a magnified screen.
  await page.setViewportSize({ width: 590, height: 360 });
  await openSettings(page);
  await page.getByRole('heading', { name: 'Danger' }).scrollIntoViewIfNeeded();
  const place = () => page.getByRole('main').evaluate(({ scrollTop }) => scrollTop);
  expect(await place()).toBeGreaterThan(0);
  await page.getByRole('button', { name: 'Home' }).press('Enter');
  await page.getByRole('button', { name: 'Open Juk' }).waitFor();
  expect(await place()).toBe(0);
});

test('a factory reset starts Kez as on the first day', async () => {
  await kez.page.evaluate(async () => {
    localStorage.setItem('seen', 'yes');
    await window.kez.saveConfig({ ...(await window.kez.getConfig()), preferred_name: 'Ann' });
  });

  await kez.follow(() => kez.page.evaluate(() => void window.kez.factoryReset()));
  const left = await kez.page.evaluate(async () => [
    localStorage.getItem('seen'),
    (await window.kez.getConfig()).preferred_name,
  ]);
  expect(left).toEqual([null, '']);
});
