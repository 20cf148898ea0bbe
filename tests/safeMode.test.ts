import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';

const WINDOW = 'Kez safe mode';

test('two failed starts lead to safe mode, which resets the settings and starts normally', async () => {
  const kez = await startKez({
    variant: 'faultySetting',
    env: { KEZ_BOOT_GUARD: '1' },
    window: WINDOW,
    prepare: async (userData) => {
      const profile = join(userData, 'profiles/local');
      await mkdir(profile, { recursive: true });
      const settings = { theme_mode: 'acorn', preferred_name: 'Ann' };
      await writeFile(join(profile, 'config.json'), JSON.stringify(settings));
    },
  });
  const { page, userData } = kez;
  const text = async (path: string) => readFile(join(userData, path), 'utf8');
  expect(kez.log.match(/start failed \(bootstrap/g)).toHaveLength(2);
  await page.getByText('twice in a row').waitFor();
  expect(await page.evaluate(() => document.documentElement.dataset.theme)).toBe('light');

  await page.getByRole('button', { name: 'Reset settings' }).click();
  await page.getByRole('button', { name: 'Reset', exact: true }).click();
  await page.getByText('Settings reset.').waitFor();
  const files = await readdir(join(userData, 'profiles/local'));
  const copy = files.find((name) => name.startsWith('config.before-reset-'));
  expect(await text(`profiles/local/${copy}`)).toContain('acorn');
  const settings = JSON.parse(await text('profiles/local/config.json'));
  expect(settings).toMatchObject({ theme_mode: 'system', preferred_name: 'Ann' });

  await kez.follow(() => page.getByRole('button', { name: 'Try normal start' }).click());
  await kez.page.getByRole('button', { name: 'Open Juk' }).waitFor();
  await kez.quit();
  expect(kez.log).toContain('start succeeded');
  expect(JSON.parse(await text('boot-state.json'))).toMatchObject({ failures: 0, pending: null });
});

test('safe mode starts on request, accepts a second launch, and quits with its window', async () => {
  const kez = await startKez({ args: ['--safe-mode'], window: WINDOW });
  expect(await kez.startAgain()).toBe(0);
  expect(kez.page.context().pages()).toHaveLength(1);
  expect(await findBarriers(kez.page, 'safe mode')).toEqual([]);
  await kez.page.getByRole('button', { name: 'Open logs folder' }).click();
  await expect.poll(() => kez.log).toContain('[desktop] shell.openPath');
  expect(await kez.quit()).toBe(0);
});
