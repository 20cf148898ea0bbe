import { expect, test } from 'vitest';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';

test('a new companion is created, greets, is edited, and is deleted', async () => {
  const kez = await startKez({ prepare: (_userData, cloud) => cloud.reply('is the lamp lit?') });
  const { page } = kez;
  const press = (name: string) =>
    page
      .getByRole('button', { name: new RegExp(`^${name}`) })
      .first()
      .click();
  await press('Awaken a companion');
  await press('Create new companion');
  await page.getByRole('textbox', { name: 'Companion name' }).fill('Tamsin');
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'Persona source' }).fill('Keeps a lighthouse.');
  await page.getByRole('switch', { name: 'Expand my prompt' }).click();
  await press('Create');
  await press('Skip');
  await page.getByRole('heading', { name: 'Select a Minecraft skin' }).waitFor();
  await press('Skip');
  await press('Finish');
  await press('Chat');
  await page.getByRole('feed').getByText('is the lamp lit?').waitFor();

  await press('Profile');
  await page.getByRole('tab', { name: 'Personality' }).click();
  await page.getByRole('textbox', { name: 'Companion name' }).fill('Tamsin Grey');
  expect(await findBarriers(page, 'changed companion')).toEqual([]);
  await press('Save');
  await page.getByText('Saved').waitFor();
  await page.getByRole('tab', { name: 'More' }).click();
  await press('Unbind');
  await press('Unbind Tamsin Grey');
  await press('Open Juk');
  await expect.poll(() => page.getByRole('button', { name: /Tamsin/ }).count()).toBe(0);
});
