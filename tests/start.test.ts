import { readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { version } from '../package.json';
import { SESSION_MARKER_FILE } from '../src/main/run/sessionMarker';

test('the page reaches the main process, and cannot navigate away', async () => {
  const kez = await startKez();
  const { page, cloud } = kez;
  const pushed = page.evaluate(() => new Promise(window.kez.onWindowMaximizedChanged));
  await page.evaluate(() => window.kez.windowMaximizeToggle());
  expect(await pushed).toBe(true);
  const permissions = await page.evaluate(async () => {
    const ask = async (name: PermissionName) => (await navigator.permissions.query({ name })).state;
    return [await ask('microphone' as PermissionName), await ask('camera' as PermissionName)];
  });
  expect(permissions).toEqual(['granted', 'denied']);

  await page.evaluate((url) => {
    window.open(url);
    location.assign(url);
  }, `${cloud.env.KEZ_API_URL}/notices.json`);
  await expect.poll(() => kez.log).toContain('blocked non-https link');
  await sleep(200);
  expect(await page.evaluate(() => window.kez.getVersion())).toBe(version);
  expect(page.context().pages()).toHaveLength(1);
});

test('the program continues if its output is closed', async () => {
  const kez = await startKez();
  kez.stopReading();
  for (let links = 0; links < 3; links++) {
    await kez.page.evaluate(() => void window.open('http://localhost'));
    await sleep(100);
  }
  const record = await readFile(join(kez.userData, SESSION_MARKER_FILE), 'utf8');
  expect(JSON.parse(record)).not.toHaveProperty('crash_kind');
});

test('a crashed page is reloaded', async () => {
  const { page } = await startKez();
  const crashed = page.waitForEvent('crash');
  // The driver's page stays crashed, so read the window through the protocol.
  const target = await page.context().newCDPSession(page);
  target.send('Page.crash').catch(() => {});
  await crashed;
  const evaluate = { expression: 'kez.getVersion()', awaitPromise: true, returnByValue: true };
  await expect
    .poll(async () => (await target.send('Runtime.evaluate', evaluate)).result.value)
    .toBe(version);
});

test('the user is told if nothing can be stored', async () => {
  const locked = startKez({
    prepare: async (userData) => {
      await rm(userData, { recursive: true });
      await writeFile(userData, '');
    },
  });
  await expect(locked).rejects.toThrow("Kez can't write to its folder");
});
