import type { Page } from 'playwright-core';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';
import { arrival, sam, signIn, withAccounts } from './people';

let kez: Program;
let page: Page;
beforeAll(async () => {
  kez = await startKez({ prepare: withAccounts });
  ({ page } = kez);
});

beforeEach(async () => {
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  await page.evaluate(() => window.kez.tosAccept());
  // At home, a dialog would soon offer to import the companions from before the sign-in.
  await page.evaluate(() => window.kez.profileImportOffered('set'));
  await page.reload();
  await page.getByRole('navigation').getByRole('button', { name: 'Awaken a companion' }).click();
});

const press = (name: string) => page.getByRole('button', { name, exact: true }).click();

test('everybody can change their preferences', async () => {
  await press('Update my preferences');
  await page.getByRole('heading', { name: 'Welcome back!' }).click();
  await page.keyboard.press('Enter');
  await page.keyboard.press('Enter');
  await press('Someone chill to hang out with');
  expect(await findBarriers(page, 'juk-prefs')).toEqual([]);
});

test('"Meet my companion" leads everybody to a first hello with seven clicks', async () => {
  await page.getByRole('button', { name: 'Meet my companion' }).click();
  await press("I'm ready");
  await page.getByRole('button', { name: 'Adult', exact: true }).waitFor();
  expect(await findBarriers(page, 'juk-meet')).toEqual([]);
  await press('Adult');
  await press('Surprise me');
  await press('Done');
  await press('Anime');
  await press('Nonbinary');
  await page.getByRole('button', { name: 'Say hello', exact: true }).waitFor();
  expect(await findBarriers(page, 'unique-reveal')).toEqual([]);
  await press('Say hello');
  await page.getByRole('feed').getByRole('article').first().waitFor();
});
