import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { sam } from './people';

test('signing up with a taken address sends a code, which leads to a new password', async () => {
  const { page, cloud } = await startKez({
    prepare: (_userData, { accounts }) => void accounts.add(sam.email, sam.password),
  });
  const click = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const signUp = { ...sam, password: 'forgotten', dobYear: 1990, dobMonth: 2, dobDay: 3 };
  expect(await page.evaluate((args) => window.kez.signUpPassword(args), signUp)).toEqual({
    ok: true,
    requiresVerification: true,
  });
  const { code = '' } = cloud.accounts.mails.at(-1) ?? {};
  await page.evaluate((args) => window.kez.verifyEmailCode(args), { email: sam.email, code });
  await page.getByLabel('New password', { exact: true }).fill('a better horse');
  await page.getByLabel('Confirm password').fill('a better horse');
  await page.keyboard.press('Enter');
  await click('Back to Kez');
  await page.getByRole('checkbox', { name: 'I have read and agree to both' }).check();
  await click('Accept and continue');
  await click('Open Juk');
});
