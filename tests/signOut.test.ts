import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';
import { ana, arrival, sam, signIn } from './people';

const click = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const dialog = (page: Page, name: string) => page.getByRole('dialog', { name });

let kez: Program;
let folder: string;
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'kez-saved-'));
  // Choose this file in the system's save dialog.
  const answers = { 'dialog.showSaveDialog': { canceled: false, filePath: exported() } };
  const env = { BROWSER_SHELL_ANSWERS: join(folder, 'answers.json') };
  await writeFile(env.BROWSER_SHELL_ANSWERS, JSON.stringify(answers));
  kez = await startKez({
    env,
    prepare: (_userData, { accounts }) => {
      accounts.add(sam.email, sam.password);
      // Ana has set her name on another computer.
      const { id: user_id } = accounts.add(ana.email, ana.password);
      accounts.state.tables.profiles = [{ user_id, preferred_name: 'Ana' }];
    },
  });
});
afterAll(() => rm(folder, { recursive: true }));

const exported = () => join(folder, 'export.json');

test('a user switches to another account, and deletes it', async () => {
  const { page, cloud } = kez;
  await signIn(kez, sam);
  await page.getByRole('checkbox').check();
  await click(page, 'Accept and continue');
  await click(page, 'Settings');
  await page.getByText(sam.email).waitFor();
  expect(await findBarriers(page, 'settings of an account')).toEqual([]);
  await click(page, 'Export as JSON');
  await page.getByText(`Saved to ${exported()}`).waitFor();
  expect(JSON.parse(await readFile(exported(), 'utf8'))).toMatchObject({
    account: { email: sam.email },
  });
  await click(page, 'Sign out');
  await dialog(page, 'Sign out?').getByRole('button', { name: 'Sign out' }).click();

  await page.getByRole('textbox', { name: 'Email' }).fill(ana.email);
  await page.getByLabel('Password').fill('wrong');
  await page.keyboard.press('Enter');
  await page.getByText("Email or password doesn't match.").waitFor();
  await page.getByLabel('Password').fill(ana.password);
  await page.keyboard.press('Enter');
  await click(page, 'I agree');
  await click(page, 'Settings');
  await click(page, 'Delete account…');
  await page.getByRole('textbox', { name: `Type ${ana.email}` }).fill(' Ana@example.com');
  await click(page, 'Delete account');
  await page.getByText('Account scheduled for deletion.').waitFor();
  await dialog(page, 'Delete your Kez account?').waitFor({ state: 'detached' });
  await page.getByRole('textbox', { name: 'Email' }).waitFor();
  expect(cloud.accounts.find(ana.email)).toBeUndefined();
});

/** Signs in and out, which leads to the screen for signing in. */
async function signOut(): Promise<void> {
  await kez.page.reload();
  await signIn(kez, sam);
  await arrival(kez, sam.email);
  await kez.page.evaluate(() => window.kez.signOut());
  await kez.page.getByRole('button', { name: 'Use my own API key' }).waitFor();
}

test('everybody can use the screen for signing in', async () => {
  await signOut();
  expect(await findBarriers(kez.page, 'onboard')).toEqual([]);
});

test('everybody can begin without an account, even if the guide fails', async () => {
  const { page } = kez;
  await signOut();
  // Make the guide fail to appear, which must not block the screen.
  await page.evaluate(() => {
    const { matchMedia } = window;
    window.matchMedia = (query) => {
      if (query.includes('motion')) throw new Error('no such thing');
      return matchMedia(query);
    };
  });
  await click(page, "I'm new here");
  await page.getByRole('textbox', { name: 'Name' }).fill('Sam');
  expect(await findBarriers(page, 'onboarding')).toEqual([]);

  await click(page, 'Back');
  await click(page, 'New here? Create an account');
  expect(await findBarriers(page, 'auth-choice')).toEqual([]);

  await page.evaluate(async () => {
    await window.kez.saveApiKey('sk-ant-anything');
    const { read_in } = await window.kez.getConfig();
    await window.kez.saveConfig({ read_in, skin_setup_pending: true });
  });
  await click(page, 'Continue locally →');
  await page.getByRole('button', { name: 'Begin' }).waitFor();
  expect(await findBarriers(page, 'skin-setup')).toEqual([]);
});
