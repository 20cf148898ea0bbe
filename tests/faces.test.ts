import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

test('a face pack shows in its preview, and makes the face that a reply names', async () => {
  const kez = await startKez({
    env: { KEZ_FACEPACK_DIR: join(import.meta.dirname, '../dev/facepacks') },
    prepare: (_userData, cloud) => cloud.reply('[laugh]\na witness, at last'),
  });
  await kez.page.getByRole('button', { name: 'Settings' }).click();
  await kez.page.getByRole('button', { name: 'Open: Face preview (dev)' }).click();
  const preview = await kez.window('facepack');
  await preview.locator('canvas').waitFor();

  const cue = preview.evaluate(() => new Promise((resolve) => window.kez.onFaceCue(resolve)));
  await kez.page.getByRole('button', { name: 'Home' }).click();
  await kez.page.getByRole('button', { name: 'Open Juk' }).click();
  expect(await cue).toMatchObject({ expression: 'laugh', at: 'start', text: 'a witness, at last' });
});
