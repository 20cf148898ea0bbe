import { link, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { dialog } from 'electron';
import { expect, test, vi } from 'vitest';
import { getCurrentAuthState } from '../hosted/authState';
import { paths } from '../profile/paths';
import { exportData } from './exportData';
import { submitFeedback } from './feedback';
import { deleteAccount } from './leaving';
import { signInWithPassword } from './signIn';
import { follow, sam, testAccounts } from './testAccounts';

const scripted = testAccounts();

test('an account is deleted completely, or not at all', async () => {
  const { cloud } = scripted;
  await follow();
  expect(await deleteAccount()).toMatchObject({ code: 'network', message: 'Not signed in' });
  await signInWithPassword(sam);
  const service = { when: '/supabase/functions/v1/delete-me' };
  cloud.fail(500, { error: 'Try later.' }, service);
  expect(await deleteAccount()).toMatchObject({
    code: 'edge_function_error',
    message: 'Try later.',
  });
  cloud.refuse(service);
  expect(await deleteAccount()).toMatchObject({ code: 'network' });
  expect(getCurrentAuthState()).toMatchObject({ kind: 'signed_in' });

  cloud.refuse({ when: '/supabase/auth/v1/logout' });
  expect(await deleteAccount()).toEqual({ ok: true });
  expect(getCurrentAuthState()).toEqual({ kind: 'local' });
  expect(await signInWithPassword(sam)).toMatchObject({ code: 'invalid_credentials' });
});

test('a deletion without an answer is recognised at the next attempt', async () => {
  const { cloud } = scripted;
  await follow();
  await signInWithPassword(sam);
  const service = { when: '/supabase/functions/v1/delete-me' };
  cloud.fail(401, { error: 'Sign in again.' }, service);
  expect(await deleteAccount()).toMatchObject({ message: 'Sign in again.' });
  cloud.refuse(service);
  expect(await deleteAccount()).toMatchObject({ code: 'network' });
  cloud.accounts.remove(cloud.accounts.find(sam.email)?.id ?? '');
  expect(await deleteAccount()).toEqual({ ok: true });
  expect(getCurrentAuthState()).toEqual({ kind: 'local' });
});

test("the export holds the account's own companions, where the user wants it", async () => {
  const { cloud } = scripted;
  await follow();
  expect(await exportData()).toMatchObject({ code: 'write_failed', message: 'Not signed in' });
  await signInWithPassword(sam);
  const owner = cloud.accounts.find(sam.email)?.id;
  cloud.accounts.state.tables.characters = [
    { id: 'a', owner, name: 'Mira' },
    { id: 'b', owner: 'ana', name: 'Theirs', shared: true },
  ];
  const save = vi.spyOn(dialog, 'showSaveDialog');
  save.mockResolvedValueOnce({ canceled: true, filePath: '' });
  expect(await exportData()).toMatchObject({ message: 'Cancelled' });
  const savedPath = join(paths.userData(), 'export.json');
  await writeFile(savedPath, 'older');
  // Another name for the older file shows whether it is replaced, or emptied and then filled.
  const older = join(paths.userData(), 'older.json');
  await link(savedPath, older);
  save.mockResolvedValueOnce({ canceled: false, filePath: savedPath });
  expect(await exportData()).toEqual({ ok: true, savedPath });
  expect(JSON.parse(await readFile(savedPath, 'utf8'))).toMatchObject({
    schemaVersion: 1,
    account: { email: sam.email },
    characters: [{ id: 'a', owner, name: 'Mira' }],
    sharing: [],
  });
  expect(await readFile(older, 'utf8')).toBe('older');
});

test('feedback arrives, or returns the reason for its failure', async () => {
  const { cloud } = scripted;
  await follow();
  const send = () => submitFeedback({ body: 'More games!', form: 'suggest_game' });
  expect(await send()).toEqual({ ok: false, code: 'PROXY_NO_SESSION' });
  await signInWithPassword(sam);
  expect(await send()).toEqual({ ok: true });
  expect(cloud.requests.at(-1)?.body).toEqual({ body: 'More games!' });
  const when = '/feedback';
  cloud.fail(429, {}, { when });
  expect(await send()).toMatchObject({ code: 'PROXY_RATE_LIMITED', status: 429 });
  cloud.answer({ ok: false }, { when });
  expect(await send()).toMatchObject({ code: 'PROXY_NETWORK', reason: 'not_ok_body' });
  cloud.answer('<html>', { when });
  expect(await send()).toMatchObject({ reason: 'bad_body' });
  cloud.refuse({ when });
  expect(await send()).toMatchObject({ reason: 'fetch_failed' });
});
