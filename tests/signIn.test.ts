import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';
import { testCompanion } from '../src/main/companions/testCompanion';
import { sam } from './people';

const click = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/** Types digits as input methods for Chinese and Japanese do, each of them in two steps. */
async function composeFullWidth(page: Page, digits: string): Promise<void> {
  const keyboard = await page.context().newCDPSession(page);
  for (const digit of digits) {
    const text = String.fromCharCode(digit.charCodeAt(0) + 0xfee0);
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: 1, selectionEnd: 1 });
    await keyboard.send('Input.insertText', { text });
  }
}

const nova = testCompanion({ name: 'Nova', shared: false });

test('a new user signs up with a mailed code, and keeps their companion', async () => {
  // Without an account there is no hosted service.
  const { page, cloud } = await startKez({ env: { KEZ_ACCESS_TOKEN: '' } });
  await page.evaluate((nova) => window.kez.saveCharacter(nova, { skipExpansion: true }), nova);
  await click(page, 'Playtime');
  await page.getByRole('tab', { name: 'Kez' }).click();
  await click(page, 'Switch to Kez');
  await click(page, 'New here? Create an account');
  await page.getByLabel('Email').fill(sam.email);
  await page.getByLabel('Password').fill(sam.password);
  for (const [part, value] of Object.entries({ Month: '2', Day: '3', Year: '1990' })) {
    await page.getByRole('combobox', { name: `${part} of birth` }).selectOption(value);
  }
  await page.getByRole('checkbox').check();
  expect(await findBarriers(page, 'sign-up dialog')).toEqual([]);
  await click(page, 'Create Account');

  const firstCell = page.getByRole('textbox', { name: 'Verification code 1' });
  await firstCell.pressSequentially('000000');
  await page.getByText("That code didn't work.").waitFor();
  expect(await findBarriers(page, 'code dialog')).toEqual([]);
  await firstCell.click();
  await composeFullWidth(page, cloud.accounts.mails.at(-1)?.code ?? '');

  await click(page, 'Bring it over');
  await click(page, 'Open Nova');
  await click(page, 'Settings');
  await page.getByText(sam.email).waitFor();
});
