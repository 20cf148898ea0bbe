import type { Page } from 'playwright-core';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import type { ScreenName } from '#shared/screens';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';
import { openRoomEditor } from '../dev/driver/roomEditor';
import { sam } from './people';

/** Opens each screen. Resolves once it is open. */
const screens: Record<Exclude<ScreenName, 'loading'>, (page: Page) => Promise<void>> = {
  'add-character': async (page) => {
    await screens.awaken(page);
    await page.getByRole('button', { name: 'Create new companion' }).click();
    await page.getByRole('textbox', { name: 'Companion name' }).fill('Tamsin');
    await page.getByRole('button', { name: 'Continue' }).click();
    await page.getByRole('textbox', { name: 'Persona source' }).fill('Keeps a lighthouse.');
  },
  'auth-choice': async (page) => {
    await screens.onboarding(page);
    await page.getByRole('button', { name: 'Back' }).click();
    await page.getByRole('button', { name: 'New here? Create an account' }).click();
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
  onboard: async (page) => {
    await page.evaluate((sam) => window.kez.signInPassword(sam), sam);
    await page.getByRole('dialog', { name: 'Review Kez’s Terms' }).waitFor();
    await page.evaluate(() => window.kez.signOut());
    await page.getByRole('button', { name: 'Use my own API key' }).waitFor();
  },
  onboarding: async (page) => {
    await screens.onboard(page);
    // Make the guide fail to appear, which must not block the screen.
    await page.evaluate(() => {
      const { matchMedia } = window;
      window.matchMedia = (query) => {
        if (query.includes('motion')) throw new Error('no such thing');
        return matchMedia(query);
      };
    });
    await page.getByRole('button', { name: "I'm new here" }).click();
    await page.getByRole('textbox', { name: 'Name' }).fill('Sam');
  },
  'room-editor': () => openRoomEditor(kez),
  settings: async (page) => {
    await page.getByRole('button', { name: 'Settings' }).click();
    await page.getByRole('heading', { name: 'Danger' }).waitFor();
  },
  'skin-setup': async (page) => {
    await screens['auth-choice'](page);
    await page.evaluate(async () => {
      await window.kez.saveApiKey('sk-ant-anything');
      const { read_in } = await window.kez.getConfig();
      await window.kez.saveConfig({ read_in, skin_setup_pending: true });
    });
    await page.getByRole('button', { name: 'Continue locally →' }).click();
    await page.getByRole('button', { name: 'Begin' }).waitFor();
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
  'juk-meet': async (page) => {
    await signIn(page);
    await screens.awaken(page);
    await page.getByRole('button', { name: 'Meet my companion' }).click();
    await page.getByRole('button', { name: "I'm ready" }).click();
    await page.getByRole('button', { name: 'Timeless' }).waitFor();
  },
  'juk-prefs': async (page) => {
    await signIn(page);
    await screens.awaken(page);
    await page.getByRole('button', { name: 'Update my preferences' }).click();
    await page.getByRole('heading', { name: 'Welcome back!' }).click();
    await page.keyboard.press('Enter');
    await page.keyboard.press('Enter');
    await page.getByRole('button', { name: 'Someone chill' }).click();
  },
  'unique-reveal': async (page) => {
    await signIn(page);
    await screens['juk-meet'](page);
    await page.getByRole('button', { name: 'Timeless' }).click();
    await page.getByRole('button', { name: 'Surprise me' }).click();
    await page.getByRole('button', { name: 'Done' }).click();
    await page.getByRole('button', { name: 'Anime' }).click();
    await page.getByRole('button', { name: 'Masculine' }).click();
    await page.getByRole('button', { name: 'Say hello' }).waitFor();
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

async function signIn(page: Page): Promise<void> {
  await page.evaluate((sam) => window.kez.signInPassword(sam), sam);
  await page.evaluate(() => window.kez.tosAccept());
  // At home, a dialog would soon offer to import the companions from before the sign-in.
  await page.evaluate(() => window.kez.profileImportOffered('set'));
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.reload();
}

let kez: Program;
let page: Page;
beforeAll(async () => {
  kez = await startKez({
    variant: 'brush',

    prepare: (_userData, cloud) => {
      cloud.accounts.add(sam.email, sam.password);
      cloud.reply('oh good, a witness');
    },
  });
  ({ page } = kez);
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
