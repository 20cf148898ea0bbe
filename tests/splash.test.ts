import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

test('the splash shows what Kez is doing, also as pictures for an update', async () => {
  const kez = await startKez({ variant: 'splash', window: 'Kez' });
  await expect.poll(() => kez.log).toContain('update: 640x340\nopen: 640x340');
  // The window for the pictures may still be closing.
  const shown = async () =>
    (await kez.window('Kez'))
      .getByText('Opening Kez')
      .isVisible()
      .catch(() => false);
  await expect.poll(shown).toBe(true);
});
