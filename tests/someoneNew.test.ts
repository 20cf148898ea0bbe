import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

test('a companion is changed on her page, and goes when she is unbound', async () => {
  const kez = await startKez();
  await kez.page.evaluate(() =>
    window.kez.saveCharacter({
      id: crypto.randomUUID(),
      kind: 'custom',
      public_id: null,
      name: 'Tamsin',
      persona: { source: 'Keeps a lighthouse.', expanded: 'You keep a lighthouse.' },
      is_default: false,
      shared: false,
      slug: null,
      metadata: {},
      created: new Date().toISOString(),
      last_launched: null,
      playtime_ms: 0,
      portrait_image: null,
      skin: { source: 'none', mojang_username: null, png_sha256: null, applied_at: null },
      username: null,
    }),
  );
  await kez.restart();
  const openPage = async (name: string) => {
    await kez.page.getByRole('button', { name: `Open ${name}` }).click();
    await kez.page.getByRole('button', { name: 'Profile', exact: true }).click();
  };
  await openPage('Tamsin');
  await kez.page.getByRole('textbox', { name: 'Companion name' }).fill('Tamsin Grey');
  await kez.page.getByRole('button', { name: 'Save' }).click();
  await kez.page.getByText('Saved').waitFor();

  await kez.restart();
  await openPage('Tamsin Grey');
  await kez.page.getByRole('tab', { name: 'More' }).click();
  await kez.page.getByRole('button', { name: 'Unbind' }).click();
  await kez.page.getByRole('button', { name: 'Unbind Tamsin Grey' }).click();
  await kez.page.getByRole('button', { name: 'Open Juk' }).waitFor();
  expect(await kez.page.getByRole('button', { name: 'Open Tamsin Grey' }).count()).toBe(0);
});
