import { setTimeout as sleep } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { version } from '../package.json';

test('a page that crashes comes back', async () => {
  const { page } = await startKez();
  const crashed = page.waitForEvent('crash');
  // The driver's page stays dead, so this looks at the window from below.
  const target = await page.context().newCDPSession(page);
  target.send('Page.crash').catch(() => {});
  await crashed;
  const evaluate = { expression: 'kez.getVersion()', awaitPromise: true, returnByValue: true };
  await expect
    .poll(async () => (await target.send('Runtime.evaluate', evaluate)).result.value)
    .toBe(version);
});

test('the page can go nowhere else, and opens no window', async () => {
  const kez = await startKez();
  const { page, cloud } = kez;
  await page.evaluate((url) => {
    window.open(url);
    location.assign(url);
  }, `${cloud.env.KEZ_API_URL}/notices.json`);
  await expect.poll(() => kez.log).toContain('blocked non-https link');
  await sleep(200);
  expect(await page.evaluate(() => window.kez.getVersion())).toBe(version);
  expect(page.context().pages()).toHaveLength(1);
});

test('a second launch brings the window back, and a quit ends in time whatever still runs', async () => {
  const kez = await startKez({ main: 'tests/programs/hanging.ts' });

  await kez.page.evaluate(() => window.kez.windowMinimize());
  expect(await kez.startAgain()).toBe(0);
  await expect.poll(() => kez.log).toContain('window restored');

  const asked = performance.now();
  expect(await kez.quit()).toBe(0);
  expect(performance.now() - asked).toBeLessThan(8000);
  expect(kez.log).toContain('a deaf service still running');
});

test('a setting changed in the last moment is kept', async () => {
  const kez = await startKez();
  await kez.page.evaluate(async () => {
    const config = await window.kez.getConfig();
    void window.kez.saveConfig({ ...config, preferred_name: 'Ada' });
    void window.kez.appQuit();
  });
  expect(await kez.quit()).toBe(0);
  await kez.start();
  expect((await kez.page.evaluate(() => window.kez.getConfig())).preferred_name).toBe('Ada');
});
