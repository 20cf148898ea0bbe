import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

test('a companion moves onto the desktop, answers a click there, and moves out again', async () => {
  const kez = await startKez({ env: { KEZ_KEZLINK_FAKE_DESKTOP: '1' } });
  const { page, cloud } = kez;
  const answers = (words: string, text: string) =>
    cloud.reply(text, { when: ({ body }) => JSON.stringify(body).includes(words) });
  answers('set up your room together', 'shall we do up my room?');
  answers('they just clicked you there', 'hey, that tickles');

  await page.getByRole('button', { name: 'Juk' }).first().click();
  await page.getByRole('button', { name: 'RazodAdad (beta)' }).click();
  await page.getByRole('button', { name: 'Move in' }).click();
  await page.getByRole('dialog', { name: 'RazodAdad' }).press('Escape');
  await page.getByRole('dialog', { name: 'Juk lives on your desktop now' }).waitFor();
  await page.getByRole('button', { name: 'Got it' }).press('Enter');

  const room = await kez.room();
  await room.getByText('shall we do up my room?').waitFor();
  // The desktop receives the click, wherever she is.
  await room.getByRole('img', { name: 'Juk' }).click({ force: true });
  await room.getByText('hey, that tickles').waitFor();
  await page.getByRole('button', { name: 'Home' }).press('Enter');
  await room.getByRole('img', { name: 'Juk' }).dblclick({ force: true });

  await page.getByRole('button', { name: 'Profile', exact: true }).click();
  await page.getByRole('tab', { name: 'RazodAdad' }).click();
  await page.getByRole('button', { name: 'Move off desktop' }).click();
  await page.getByText('Not on your desktop').waitFor();
  await expect.poll(() => room.isClosed()).toBe(true);
});
