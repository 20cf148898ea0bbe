import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';

const TOKEN = '/api/accounts/oauth/token';

/** Signs in from the screen, and answers in the simulated browser. */
async function signIn(kez: Program): Promise<void> {
  const { page, cloud } = kez;
  const click = (name: string) => page.getByRole('button', { name }).click();
  await click('Playtime');
  await page.getByRole('tab', { name: 'ChatGPT' }).click();
  await click('Continue with ChatGPT');
  const address = () => /shell\.openExternal "(.*\/authorize\?.*)"/.exec(kez.log)?.[1] ?? '';
  await expect.poll(address).not.toBe('');
  await cloud.openaiIssuer.consent(address());
  await page.getByRole('dialog').getByRole('button', { name: 'Use ChatGPT plan' }).click();
  await click('Got it');
  await page.getByText('Using ChatGPT plan').waitFor();
  await click('Home');
}

test('a user signs in with ChatGPT and gets an answer, also after a crash', async () => {
  const kez = await startKez();
  kez.cloud.openaiIssuer.expiresIn = 200;
  await signIn(kez);
  await kez.page.getByRole('button', { name: 'Open Juk' }).click();
  const say = async (line: string) => {
    await kez.page.getByRole('textbox', { name: 'Message Juk' }).fill(line);
    await kez.page.keyboard.press('Enter');
  };
  await say('thanks!');
  await kez.page
    .getByRole('feed', { name: 'Messages' })
    .getByText(/hey|anytime|of course/)
    .first()
    .waitFor();
  await kez.page.getByText('Using ChatGPT plan').waitFor();

  // The issuer has revoked the old tokens, and the new ones never arrive.
  const renewals = () => kez.cloud.requests.filter(({ path }) => path === TOKEN).length;
  const before = renewals();
  kez.cloud.hold(TOKEN, new Promise(() => {}));
  await say('how are you?');
  await expect.poll(renewals).toBeGreaterThan(before);
  await kez.kill();
  await kez.start();
  const ask = () => kez.page.evaluate(() => window.kez.llmTest('chatgpt'));
  const status = () => kez.page.evaluate(() => window.kez.chatgptStatus());
  expect(await status()).toMatchObject({ accounts: [{ signedIn: true }] });
  expect(await ask()).toEqual({ ok: false, error: 'chatgpt_signed_out' });
  expect(await status()).toMatchObject({
    accounts: [{ email: 'sam@example.com', signedIn: false }],
  });
});
