import { readdir, readFile, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { safeStorage } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { paths } from '../../profile/paths';
import { setActiveScope } from '../../profile/scope';
import * as durable from '../../storage/durable';
import { scriptedCloud } from '../scriptedCloud';
import { getAccessToken, onChatgptToken } from './accessToken';
import type { AccessToken } from './accounts';
import { answerInBrowser } from './answerInBrowser';
import { signOutChatgpt } from './session';
import { signInChatgpt } from './signIn';
import { chatgptStatus } from './status';

const ANA = '22222222-2222-4222-8222-222222222222';
const TOKEN = '/api/accounts/oauth/token';

const scripted = scriptedCloud();
const heard: (AccessToken | null)[] = [];
onChatgptToken((token) => heard.push(token));

/** Signs in with tokens that last this long. */
async function signIn(expiresIn: number): Promise<void> {
  scripted.cloud.openaiIssuer.expiresIn = expiresIn;
  await signInChatgpt();
  scripted.cloud.openaiIssuer.expiresIn = 3600;
  scripted.cloud.requests.length = 0;
  heard.length = 0;
}

const asked = (path: string) => scripted.cloud.requests.filter((r) => r.path === path).length;

beforeEach(() => void answerInBrowser(scripted.cloud));
afterEach(() => void vi.restoreAllMocks());

test('a token that expires soon is renewed once for simultaneous requests', async () => {
  await signIn(3600);
  const { token: first } = await getAccessToken();
  await getAccessToken();
  expect(asked(TOKEN)).toBe(0);

  await signIn(100);
  const given = await Promise.all(Array.from({ length: 10 }, () => getAccessToken()));
  expect(asked(TOKEN)).toBe(1);
  expect(new Set(given.map(({ token }) => token)).size).toBe(1);
  expect(given[0]?.token).not.toBe(first);
  expect(heard).toEqual([given[0]]);
  expect(await getAccessToken()).toEqual(given[0]);

  // All were refused with the same token: one renewal serves them.
  const refused = given[0]?.token;
  await Promise.all([getAccessToken({ refused }), getAccessToken({ refused })]);
  await getAccessToken({ refused });
  expect(asked(TOKEN)).toBe(2);
});

test('an ended session asks for a new sign-in, and keeps the account in the list', async () => {
  await signIn(100);
  scripted.cloud.openaiIssuer.revokeAll();
  await expect(getAccessToken()).rejects.toThrow(/^CHATGPT_SIGNED_OUT: .*session expired/);
  expect(heard).toEqual([null]);
  const { accounts, activeId } = await chatgptStatus();
  expect(accounts).toMatchObject([{ id: activeId, email: 'sam@example.com', signedIn: false }]);
  expect(await signInChatgpt({ accountId: activeId })).toMatchObject({ ok: true });
});

test('an unreachable issuer causes an error only after the token has expired', async () => {
  const { cloud } = scripted;
  await signIn(100);
  cloud.fail(500, {}, { when: TOKEN, always: true });
  expect(await getAccessToken()).toMatchObject({ token: expect.stringMatching(/^access_/) });
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 101_000);
  await expect(getAccessToken()).rejects.toThrow(/^CHATGPT_UNAVAILABLE/);
  cloud.reset();
  expect(await getAccessToken()).toMatchObject({ token: expect.stringMatching(/^access_/) });
});

test('a renewed token is stored in the profile that requested it, or dropped', async () => {
  const { cloud } = scripted;
  await signIn(100);
  let arrive = () => {};
  cloud.hold(TOKEN, new Promise<void>((resolve) => (arrive = resolve)));
  const renewed = getAccessToken();
  await vi.waitFor(() => expect(asked(TOKEN)).toBe(1));
  setActiveScope(ANA);
  arrive();
  const token = await renewed;
  expect((await chatgptStatus()).accounts).toEqual([]);
  expect(heard).toEqual([]);
  setActiveScope();
  expect(await getAccessToken()).toEqual(token);

  await signIn(100);
  cloud.hold(TOKEN, new Promise<void>((resolve) => (arrive = resolve)));
  const late = expect(getAccessToken()).rejects.toThrow(/^CHATGPT_SIGNED_OUT/);
  await vi.waitFor(() => expect(asked(TOKEN)).toBe(1));
  const signedOut = signOutChatgpt();
  await vi.waitFor(async () =>
    expect((await chatgptStatus()).accounts.at(-1)?.signedIn).toBe(false),
  );
  arrive();
  await late;
  expect(await signedOut).toMatchObject({ revoked: true });
  const left = cloud.accounts.state.chatgptGrants.map(({ accessToken }) => accessToken);
  expect(left).toEqual([token.token]);
});

test('new tokens are used even if they can’t be saved', async () => {
  await signIn(100);
  const write = vi.spyOn(durable, 'writeFileDurable').mockRejectedValue(new Error('disk full'));
  const token = await getAccessToken();
  expect(await getAccessToken()).toEqual(token);
  expect(asked(TOKEN)).toBe(1);
  write.mockRestore();
  await getAccessToken({ refused: token.token });
  expect(asked(TOKEN)).toBe(2);
});

test('unreadable accounts are neither lost nor overwritten', async () => {
  await signIn(3600);
  const path = paths.chatgptAccountsPath();
  const sealed = await readFile(path);
  const locked = vi
    .spyOn(safeStorage, 'decryptStringAsync')
    .mockRejectedValue(new Error('User canceled the operation'));
  expect((await chatgptStatus()).accounts).toEqual([]);
  expect(await signInChatgpt()).toMatchObject({ ok: false, reason: 'keychain_unavailable' });
  locked.mockRestore();
  expect(await readFile(path)).toEqual(sealed);
  expect((await chatgptStatus()).accounts).toHaveLength(1);

  await writeFile(path, 'nonsense');
  expect((await chatgptStatus()).accounts).toEqual([]);
  expect(await signInChatgpt()).toMatchObject({ ok: true });
  const files = await readdir(dirname(path));
  expect(files).toContainEqual(
    expect.stringMatching(/^chatgpt_accounts\.bin\.unreadable-.*\.bak$/),
  );
});
