import type { Page } from 'playwright-core';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import type { ScreenName } from '#shared/screens';
import type { Cloud } from '../dev/cloud/server';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';

/** Screens that the tests of these files check on the way. */
type CheckedElsewhere =
  // `meet.test.ts`
  | 'juk-meet'
  | 'juk-prefs'
  | 'unique-reveal'
  // `signOut.test.ts`
  | 'onboard'
  | 'onboarding'
  | 'auth-choice'
  | 'skin-setup'
  // `roomEditor.test.ts`
  | 'room-editor';

/** Opens each other screen. Resolves once it is open. */
const screens: Record<
  Exclude<ScreenName, 'loading' | CheckedElsewhere>,
  (page: Page) => Promise<void>
> = {
  'add-character': async (page) => {
    await screens.awaken(page);
    await page.getByRole('button', { name: 'Create new companion' }).click();
    await page.getByRole('textbox', { name: 'Companion name' }).fill('Tamsin');
    await page.getByRole('button', { name: 'Continue' }).click();
    await page.getByRole('textbox', { name: 'Persona source' }).fill('Keeps a lighthouse.');
  },
  chat: async (page) => {
    await page.getByRole('navigation').getByRole('button', { name: 'Juk' }).click();
    await page.getByRole('feed').getByRole('article').first().waitFor();
  },
  awaken: async (page) => {
    await page.getByRole('navigation').getByRole('button', { name: 'Awaken a companion' }).click();
    await page.getByRole('heading', { name: 'Awaken a companion' }).waitFor();
  },
  character: async (page) => {
    await screens.chat(page);
    await page.getByRole('button', { name: 'Profile', exact: true }).click();
    await page.getByRole('tab', { name: 'More' }).click();
  },
  credits: async (page) => {
    await page.evaluate(() => window.kez.proxyConfigure('local'));
    await page.getByRole('button', { name: 'Playtime' }).click();
    await page.getByRole('switch', { name: 'Spend alert' }).click();
  },
  draw: async (page) => {
    await screens.chat(page);
    await page.getByRole('button', { name: 'Play together' }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Draw!', exact: true }).click();
    await page.getByRole('button', { name: 'Start!' }).waitFor();
  },
  home: async (page) => {
    await page.getByRole('button', { name: 'Home' }).click();
    await page.getByRole('button', { name: 'Open Juk' }).waitFor();
  },
  settings: async (page) => {
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.getByRole('heading', { name: 'Danger' }).waitFor();
  },
  'voice-call': async (page) => {
    await page.evaluate(() => window.kez.proxyConfigure('cloud-proxy'));
    await screens.chat(page);
    await page.getByRole('button', { name: 'Voice call' }).click();
    await page.getByRole('button', { name: 'Interrupt' }).waitFor();
    // Her scene hides the bar with all controls.
    await page.getByRole('button', { name: 'Show the call view' }).press('Enter');
    await page.getByText('Juk', { exact: true }).first().waitFor();
  },
  world: async (page) => {
    await page.getByRole('button', { name: 'World' }).click();
    await page.getByRole('heading', { name: 'World' }).waitFor();
    await page.getByRole('button', { name: 'Open Juk' }).waitFor();
  },
};

/** Dialogs that are opened like screens. */
const dialogs: Record<string, (page: Page) => Promise<void>> = {
  'share-screen': async (page) => {
    await screens.chat(page);
    await page.getByRole('button', { name: 'Backseat' }).click();
    await page.getByText('Entire screen', { exact: true }).click();
    await page.getByRole('dialog').getByRole('button', { name: 'Entire screen' }).click();
  },
  'backseat-game': async (page) => {
    await screens.chat(page);
    await page.getByRole('button', { name: 'Play together' }).click();
    await page.getByRole('button', { name: 'Roblox (Backseat)', exact: true }).click();
    await page.getByRole('button', { name: 'Continue' }).click();
    await page.getByRole('button', { name: 'Ember Island 48K playing' }).waitFor();
  },
};

let page: Page;
beforeAll(async () => {
  const prepare = (_userData: string, cloud: Cloud) => cloud.reply('oh good, a witness');
  ({ page } = await startKez({ prepare }));
});

// Some screens don't lead to the next one, so reload.
beforeEach(() => page.reload());

test.each(Object.entries({ ...screens, ...dialogs }))(
  'everybody can use "%s"',
  async (name, open) => {
    await open(page);
    expect(await findBarriers(page, name)).toEqual([]);
  },
);
