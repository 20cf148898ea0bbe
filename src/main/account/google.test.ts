import { shell } from 'electron';
import { expect, test, vi } from 'vitest';
import { getCurrentAuthState } from '../hosted/authState';
import { cancelGoogle, signInWithGoogle } from './google';
import { answerMailLinks, MAIL_LINK_URL } from './mailLinks';
import { sendPasswordReset } from './passwords';
import { follow, sam, testAccounts } from './testAccounts';

const scripted = testAccounts();

/** Answers Google's page in the browser like this. */
const answerGoogle = (answer: string) =>
  vi.spyOn(shell, 'openExternal').mockImplementation(async (url) => {
    await fetch(`${url}&answer=${answer}`);
  });

test('a Google sign-in succeeds, or returns the reason for its failure', async () => {
  await follow();
  answerGoogle('google@example.com');
  expect(await signInWithGoogle()).toEqual({ ok: true });
  expect(getCurrentAuthState()).toMatchObject({ user: { email: 'google@example.com' } });
  expect(await sendPasswordReset({ email: 'google@example.com' })).toMatchObject({
    code: 'oauth_only',
    provider: 'Google',
  });

  answerGoogle('cancel');
  expect(await signInWithGoogle()).toMatchObject({
    reason: 'google_rejected',
    message: 'access_denied',
  });
  vi.spyOn(shell, 'openExternal').mockRejectedValue(new Error('no browser'));
  expect(await signInWithGoogle()).toMatchObject({ reason: 'browser_closed' });
});

test('a cancelled sign-in ends at once, and opens no browser later', async () => {
  const open = vi.spyOn(shell, 'openExternal').mockResolvedValue();
  const early = signInWithGoogle();
  cancelGoogle();
  expect(await early).toMatchObject({ reason: 'user_cancelled' });
  expect(open).not.toHaveBeenCalled();

  const first = signInWithGoogle();
  await vi.waitFor(() => expect(open).toHaveBeenCalled());
  answerGoogle('google@example.com');
  expect(await signInWithGoogle()).toEqual({ ok: true });
  expect(await first).toMatchObject({ reason: 'user_cancelled' });
});

test("a mail's link signs in, and says in the browser what to do next", async () => {
  await follow();
  const port = await answerMailLinks(0);
  const open = async (link = '', headers = {}) => {
    const address = link.replace(MAIL_LINK_URL, `http://127.0.0.1:${port}/auth/callback`);
    const page = await fetch(address, { headers });
    return [page.status, /<h1[^>]*>(.*?)<\/h1>/.exec(await page.text())?.[1]];
  };
  await sendPasswordReset(sam);
  await sendPasswordReset(sam);
  const [old, { link } = {}] = scripted.cloud.accounts.mails;
  expect(await open(old?.link)).toEqual([400, 'Sign-in failed.']);
  expect(await open(`${link}&state=x`)).toEqual([400, 'Sign-in failed.']);
  expect(await open(`${MAIL_LINK_URL}?error=access_denied`)).toEqual([400, 'Sign-in failed.']);
  const asked = () => scripted.cloud.requests.filter(({ path }) => path.endsWith('/token')).length;
  const before = asked();
  const picture = { 'sec-fetch-dest': 'image' };
  expect(await open(`${MAIL_LINK_URL}?code=x`, picture)).toEqual([404, undefined]);
  expect(asked()).toBe(before);
  await Promise.all(['x', 'y', 'z'].map((code) => open(`${MAIL_LINK_URL}?code=${code}`)));
  expect(await Promise.all([open(link), open(link)])).toEqual([
    [200, 'Almost there.'],
    [200, 'Almost there.'],
  ]);
  expect(getCurrentAuthState()).toMatchObject({ user: { email: sam.email } });
  expect(await open(link, { 'accept-language': 'pt-BR,en;q=0.9' })).toEqual([200, 'Quase lá.']);
  const after = asked();
  expect(await open(`${MAIL_LINK_URL}?code=x`)).toEqual([400, 'Sign-in failed.']);
  expect(asked()).toBe(after);
  expect(await open(`http://127.0.0.1:${port}//`)).toEqual([404, undefined]);
});
