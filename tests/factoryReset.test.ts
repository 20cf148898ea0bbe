import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

test('after a factory reset, Kez starts like a new installation', async () => {
  const kez = await startKez();
  await kez.page.evaluate(async () => {
    localStorage.setItem('seen', 'yes');
    await window.kez.saveConfig({ ...(await window.kez.getConfig()), preferred_name: 'Ann' });
  });

  await kez.follow(() => kez.page.evaluate(() => void window.kez.factoryReset()));
  const left = await kez.page.evaluate(async () => [
    localStorage.getItem('seen'),
    (await window.kez.getConfig()).preferred_name,
  ]);
  expect(left).toEqual([null, '']);
});
