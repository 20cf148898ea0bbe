import { cp, mkdir, mkdtemp, readdir, rm, stat, truncate, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { startKez } from '../dev/driver/kez';

const KEPT_BY_THE_SHELL = ['Browser', 'Singleton', 'secret.key'];

/** The user data of a user who has talked to Juk, changed settings and saved a key. */
let used: string;

beforeAll(async () => {
  used = await mkdtemp(join(tmpdir(), 'kez-used-'));
  const kez = await startKez({ env: { KEZ_BOOT_GUARD: '1' } });
  await kez.page.getByRole('button', { name: 'Open Juk' }).click();
  await kez.page.getByRole('feed').getByRole('article').first().waitFor();
  await kez.page.evaluate(async () => {
    for (const preferred_name of ['An', 'Ann']) {
      await window.kez.saveConfig({ ...(await window.kez.getConfig()), preferred_name });
    }
    await window.kez.saveApiKey('sk-1');
  });
  await kez.quit();
  for (const name of await readdir(kez.userData)) {
    if (KEPT_BY_THE_SHELL.includes(name)) continue;
    await cp(join(kez.userData, name), join(used, name), { recursive: true });
  }
});
afterAll(() => rm(used, { recursive: true }));

const sizeOf = async (path: string) => (await stat(path)).size;
const folderInPlaceOf = async (path: string) => {
  await rm(path);
  await mkdir(path);
};

const unreadable = "Your settings can't be read";
const damaged = 'Your settings were damaged';
const missing = `${DEFAULT_CHARACTER_UUIDS.juk}.json`;

/** Every file of the program with possible damage, and the window's message about it. */
test.each<{
  files: string;
  damage?: (path: string) => Promise<void>;
  refuses?: 'read' | 'write';
  /** What the user must click before the damage matters. */
  clicks?: string[];
  says: string[];
}>([
  { files: 'missing', damage: rm, clicks: ['Open Juk'], says: [] },
  { files: 'empty', damage: truncate, says: [damaged] },
  {
    files: 'cut off',
    damage: async (path) => truncate(path, (await sizeOf(path)) >> 1),
    says: [damaged],
  },
  {
    files: 'zeroed',
    damage: async (path) => writeFile(path, Buffer.alloc(await sizeOf(path))),
    says: [damaged],
  },
  { files: 'folders', damage: folderInPlaceOf, says: [unreadable, missing] },
  { files: 'unreadable', refuses: 'read', says: [unreadable, missing] },
  {
    files: 'read-only',
    refuses: 'write',
    clicks: ['Open Juk', 'Close profile'],
    says: ['Failed to save'],
  },
])('with all files $files the program starts, and says what is wrong', async (row) => {
  const { damage, refuses, clicks = [], says } = row;
  const kez = await startKez({
    variant: refuses && 'refusing',
    env: { KEZ_BOOT_GUARD: '1', KEZ_TEST_REFUSES: refuses },
    prepare: async (userData) => {
      await cp(used, userData, { recursive: true });
      for (const file of await readdir(used, { recursive: true, withFileTypes: true })) {
        if (file.isFile()) await damage?.(join(file.parentPath.replace(used, userData), file.name));
      }
    },
  });
  await kez.page.getByRole('heading', { name: 'Good ' }).waitFor();
  for (const name of clicks) await kez.page.getByRole('button', { name }).click();
  for (const text of says) await kez.page.getByRole('alert').getByText(text).waitFor();
  if (refuses === 'read') {
    await expect.poll(() => kez.log).toContain("the stored session can't be read");
  }
  expect(kez.log).not.toMatch(/start failed|uncaught|unhandled/i);
});

test('the window names unreadable memories, and keeps the name from unreadable settings', async () => {
  const kez = await startKez({
    prepare: async (userData) => {
      await cp(used, userData, { recursive: true });
      await folderInPlaceOf(join(userData, 'profiles/local/config.json'));
      await mkdir(
        join(userData, 'profiles/local/memory', DEFAULT_CHARACTER_UUIDS.juk, 'MEMORY.md'),
      );
    },
  });
  const { page } = kez;
  const message = page.getByText(unreadable);
  await message.waitFor();
  await page.getByRole('button', { name: 'Reset settings' }).click();
  await message.waitFor({ state: 'detached' });
  await page.getByRole('heading', { name: 'An' }).waitFor();
  await page.getByRole('button', { name: 'Open Juk' }).click();
  await page.getByRole('textbox', { name: 'Message Juk' }).fill('hi');
  await page.keyboard.press('Enter');
  await page
    .getByRole('alert')
    .getByText(/memories can't be read: .+MEMORY\.md/)
    .waitFor();
});
