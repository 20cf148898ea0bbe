import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import type { ScreenName } from '#shared/screens';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';

/** How each screen is opened; it has opened when this is done. */
const screens: Record<Exclude<ScreenName, 'loading'>, (page: Page) => Promise<void>> = {
  chat: async (page) => {
    await page.getByRole('button', { name: 'Juk', exact: true }).click();
    await page.getByRole('article').waitFor();
  },
  credits: async (page) => {
    await page.evaluate(() => window.kez.proxyConfigure('local'));
    await page.getByRole('button', { name: 'Playtime' }).click();
    await page.getByRole('switch', { name: 'Spend alert' }).click();
  },
  home: async (page) => {
    await page.getByRole('button', { name: 'Home' }).click();
    await page.getByRole('button', { name: 'Open Juk' }).waitFor();
  },
};

let page: Page;
beforeAll(async () => {
  ({ page } = await startKez({ prepare: (_userData, cloud) => cloud.reply('oh good, a witness') }));
});

test.each(Object.entries(screens))('everybody can use the screen "%s"', async (name, open) => {
  await open(page);
  expect(await findBarriers(page, name)).toEqual([]);
});
