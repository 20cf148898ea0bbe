import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { version } from '../package.json';

test('the window opens, its page and the main process hear each other, and all of it quits', async () => {
  const kez = await startKez();

  expect(await kez.page.evaluate(() => window.kez.getVersion())).toBe(version);

  const pushed = kez.page.evaluate(() => new Promise(window.kez.onWindowMaximizedChanged));
  await kez.page.evaluate(() => window.kez.windowMaximizeToggle());
  expect(await pushed).toBe(true);

  expect(await kez.startAgain()).toBe(0);
  expect(kez.page.context().pages()).toHaveLength(1);

  expect(await kez.quit()).toBe(0);
});

test('a program that was killed starts again on its folder', async () => {
  const kez = await startKez();
  await kez.kill();
  await kez.start();
  expect(await kez.page.evaluate(() => window.kez.getVersion())).toBe(version);
});
