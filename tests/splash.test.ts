import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

test('the splash shows what Kez is doing, also as pictures for an update', async () => {
  // The window for the pictures has the same title, so find the splash by its address.
  const kez = await startKez({ variant: 'splash', window: encodeURIComponent('Opening Kez') });
  await kez.page.getByText('Opening Kez').waitFor();
  await expect.poll(() => kez.log).toContain('update: 640x340\nopen: 640x340');
});
