import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';
import type { ProgramOptions } from '../dev/driver/program';

const NOTES = '## What Juk does now\n- Juk keeps her place beside every game.';

/**
 * Starts an installed 0.1.0, with 0.2.0 in the feed. `install` replaces it with another version.
 */
async function startInstalled(options: ProgramOptions = {}) {
  let home = '';
  const install = (version: string) => writeFile(join(home, 'version'), version);
  const kez = await startKez({
    variant: 'installed',
    async prepare(userData, { env, releases }) {
      home = join(userData, '../..');
      await install('0.1.0');
      await mkdir(join(home, 'resources'));
      const feed = { provider: 'generic', url: `${env.KEZ_MIRROR_URL}/updates` };
      const config = JSON.stringify({ ...feed, updaterCacheDirName: 'kez-updater' });
      await writeFile(join(home, 'resources/app-update.yml'), config);
      await releases.publish('0.2.0');
      releases.policies.stable = { version: '0.2.0', changelog: NOTES };
    },
    ...options,
  });
  return { kez, install };
}

test('a new version is found, offered, downloaded and started', async () => {
  const { kez, install } = await startInstalled();
  const offer = kez.page.getByRole('dialog', { name: 'Update available' });
  await offer.getByText('Juk keeps her place').waitFor();
  expect(await offer.textContent()).toContain('Kez 0.2.0 is ready. You’re on 0.1.0.');
  expect(await findBarriers(kez.page, 'update offered')).toEqual([]);
  await offer.getByRole('button', { name: 'Update now' }).click();
  // On the home screen, the guide could appear.
  await kez.page.getByRole('button', { name: 'Settings' }).click();

  const button = kez.page.getByRole('button', { name: 'Update Kez: Restart into Kez 0.2.0' });
  await button.waitFor();
  expect(await findBarriers(kez.page, 'update ready')).toEqual([]);
  await install('0.2.0');
  await kez.follow(() => button.press('Enter'));
  const word = kez.page.getByRole('status').filter({ hasText: 'Updated to Kez 0.2.0' });
  await word.getByText('Juk keeps her place beside every game.').waitFor();
});

test('a version that keeps failing to start can be replaced', async () => {
  const window = 'Kez safe mode';
  const { kez, install } = await startInstalled({
    args: ['--safe-mode'],
    window,
    env: { KEZ_SITE_URL: 'http://kez.test', http_proxy: 'http://127.0.0.1:9' },
  });
  await kez.page.getByText('Kez 0.2.0 is available.').waitFor();
  expect(kez.log).toContain('[net] http://kez.test -> http://127.0.0.1:9');
  await kez.page.getByRole('button', { name: 'Download update' }).click();
  await kez.page.getByText('The update is ready.').waitFor();
  await install('0.2.0');
  const restart = kez.page.getByRole('button', { name: 'Restart to update' });
  await kez.follow(() => restart.click(), window);
  await kez.page.getByText("You're on the latest version (0.2.0).").waitFor();
});
