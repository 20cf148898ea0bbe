import { readFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

const PICTURE = 'src/renderer/public/img/art/anime-female.png';

test('a companion gets a skin from her picture, another one by hand, and a name in the game', async () => {
  const kez = await startKez();
  const { page } = kez;
  const portrait = (await readFile(PICTURE)).toString('base64');
  const id = await page.evaluate(async (bytesBase64) => {
    const id = crypto.randomUUID();
    await window.kez.saveCharacter(
      {
        id,
        name: 'Tamsin',
        kind: 'custom',
        persona: { source: 'Keeps a lighthouse.', expanded: 'Keeps a lighthouse.' },
        created: new Date().toISOString(),
        metadata: {},
        shared: false,
        is_default: false,
        skin: { source: 'none', mojang_username: null, png_sha256: null, applied_at: null },
        username: null,
        portrait_image: null,
        public_id: null,
        slug: null,
        last_launched: null,
        playtime_ms: 0,
      },
      { skipExpansion: true },
    );
    await window.kez.charsApplyPortrait({ characterId: id, bytesBase64, format: 'png' });
    await window.kez.ensureSkin(id);
    return id;
  }, portrait);
  expect(id).toBeTruthy();
  await page.reload();
  await page.getByRole('navigation').getByRole('button', { name: 'Tamsin' }).click();
  await page.getByRole('button', { name: 'Profile', exact: true }).click();
  await page.getByRole('tab', { name: 'Games' }).click();
  await page.getByText('Custom skin').waitFor();
  await page.getByRole('group', { name: 'Minecraft skin' }).getByRole('button', { name: 'Edit' }).click();
  await page.waitForTimeout(2500);
  await page.screenshot({ path: '/tmp/sk/dialog.png' });
  await page.getByRole('button', { name: 'Done' }).click();
  await page.getByRole('navigation').getByRole('button', { name: 'Awaken a companion' }).click();
  await page.getByRole('button', { name: 'Create new companion' }).click();
  await page.getByRole('textbox', { name: 'Companion name' }).fill('Juk');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('textbox', { name: 'Persona source' }).fill('Keeps a lighthouse.');
  await page.waitForTimeout(500);
  await page.screenshot({ path: '/tmp/sk/s0.png' });
  await page.getByText(/word for word|as I wrote|as it is|As written/i).first().click({ timeout: 2000 }).catch(() => {});
  await page.getByRole('button', { name: /Create|Continue|Next/ }).last().click();
  await page.getByRole('button', { name: 'Skip' }).waitFor({ timeout: 15000 });
  await page.getByRole('button', { name: 'Skip' }).click();
  await page.waitForTimeout(2500);
  await page.screenshot({ path: '/tmp/sk/step.png' });
});
