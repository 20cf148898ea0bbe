import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

test('a quit gives a slow disk the time to store the last change', async () => {
  const kez = await startKez({ variant: 'slowDisk' });
  await kez.page.evaluate(async () => {
    const config = await window.kez.getConfig();
    void window.kez.saveConfig({ ...config, preferred_name: 'Ada' });
  });
  expect(await kez.quit()).toBe(0);
  await kez.start();
  await kez.page.getByRole('heading', { name: 'Ada' }).waitFor();
});
