import { readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { ChatMessage } from '#shared/chatMessage';
import { IpcChannel } from '#shared/ipc/contract';
import { listCharacters } from '../companions/characters';
import { followSettings } from '../config/followSettings';
import { loadConfig, updateConfig } from '../config/store';
import { sendChatMessage } from '../conversation/chatTurn';
import { readRecent, transcriptPath } from '../history/transcript';
import { getCurrentAuthState } from '../hosted/authState';
import { readPersistedSession } from '../hosted/persistedSession';
import { SESSION_KEY, sessionStore } from '../hosted/sessionStore';
import { scriptedCloud } from '../llm/scriptedCloud';
import { migrateGlobalToProfile } from '../migration/partition';
import { runUuidRenameMigration } from '../migration/uuidRename';
import { beginSessionStart, pendingScopedWrites } from '../profile/barrier';
import { getActiveScope, profileRootFor, setActiveScope } from '../profile/scope';
import { onProfileEnd } from '../service/endings';
import { logger } from '../service/log';
import { withFileLock } from '../storage/fileLock';
import { applyBootScope } from './firstProfile';
import { switchScopeForAuth } from './profileSwitch';

const pushed: [channel: string, payload?: unknown][] = [];
const push = vi.hoisted(() => vi.fn());
vi.mock('../windows/push', () => ({
  pushTo: (_window: string, ...message: unknown[]) => push(...message),
  pushToAll: push,
}));

const A = 'aaaaaaaa-aaaa-4aaa-8aaa-aaaaaaaaaaaa';
const B = 'bbbbbbbb-bbbb-4bbb-8bbb-bbbbbbbbbbbb';
const { juk } = DEFAULT_CHARACTER_UUIDS;
const { scopeEnding, scopeChanged } = IpcChannel.app;

const scripted = scriptedCloud();
beforeEach(async () => {
  vi.spyOn(logger, 'warn').mockReset();
  await migrateGlobalToProfile();
  await runUuidRenameMigration();
  pushed.length = 0;
  push.mockImplementation((...push: [string]) => void pushed.push(push));
});

/** Returns the content of all files of a profile. */
async function contentOf(scope: string): Promise<string> {
  const files = await readdir(profileRootFor(scope), { recursive: true, withFileTypes: true });
  const texts = files
    .filter((file) => file.isFile())
    .map((file) => readFile(join(file.parentPath, file.name), 'utf8'));
  return (await Promise.all(texts)).join('\n');
}

const say = (text: string, show: (row: ChatMessage) => void = () => {}) =>
  sendChatMessage({ characterId: juk, id: crypto.randomUUID(), text }, show);

test('a new account’s profile is prepared, and the page is notified', async () => {
  await switchScopeForAuth(A);
  expect((await listCharacters()).map(({ id }) => id)).toEqual([juk]);
  expect(await loadConfig()).toMatchObject({ ai_backend_kind: 'cloud-proxy' });
  await switchScopeForAuth(A.toUpperCase());
  expect(pushed.filter(([channel]) => channel.startsWith('app:'))).toEqual([
    [scopeEnding],
    [scopeChanged, { scope: A, reason: 'sign-in' }],
  ]);
});

test('a profile that can’t be made leaves the last one open, and opens once it can', async () => {
  await writeFile(profileRootFor(A), '');
  await expect(switchScopeForAuth(A)).rejects.toThrow('EEXIST');
  expect(getActiveScope()).toBe('local');
  await rm(profileRootFor(A));
  await switchScopeForAuth(A);
  expect(pushed).toContainEqual([scopeChanged, { scope: A, reason: 'sign-in' }]);
});

test('followed settings are applied again when the profile changes', async () => {
  const languages: unknown[] = [];
  const speak = (chat_language: 'ja' | 'ru') =>
    updateConfig((config) => ({ ...config, chat_language }));
  await speak('ja');
  await followSettings(['chat_language'], ({ chat_language }) => languages.push(chat_language));
  await switchScopeForAuth(A);
  await speak('ru');
  expect(languages.at(-1)).toBe('ru');
  await switchScopeForAuth(null);
  expect(languages.at(-1)).toBe('ja');
});

test('switches run in turn, and no session starts until the last is done', async () => {
  const switches = [
    switchScopeForAuth(A, { restored: true }),
    switchScopeForAuth('../elsewhere'),
    switchScopeForAuth(B),
    switchScopeForAuth(null),
  ];
  expect(beginSessionStart).toThrow('ACCOUNT_SWITCHING');
  await expect(switches[1]).rejects.toThrow('Invalid profile scope');
  expect(beginSessionStart).toThrow('ACCOUNT_SWITCHING');
  await Promise.all(switches.toSpliced(1, 1));
  expect(beginSessionStart().stillValid()).toBe(true);
  expect(
    pushed.filter(([channel]) => channel === scopeChanged).map(([, change]) => change),
  ).toEqual([
    { scope: A, reason: 'sign-in', restored: true },
    { scope: B, reason: 'switch' },
    { scope: 'local', reason: 'sign-out' },
  ]);
});

test('slow turns and slow writes never end up in the next account', async () => {
  await switchScopeForAuth(A);
  const tools = [{ name: 'remember', input: { text: 'a secret note' } }];
  scripted.cloud.reply('a secret answer\na secret rest', { tools, chunkMs: 30 });
  // Writing the second row takes longer than a switch waits for it.
  let writeOn = () => {};
  const disk = new Promise<void>((resolve) => {
    writeOn = resolve;
  });
  const shown = vi.fn(({ role }: ChatMessage) => {
    if (role === 'companion') void withFileLock(transcriptPath(juk), () => disk);
  });
  const turn = say('a secret line', shown).catch((error) => error.code);
  await expect.poll(() => shown).toHaveBeenCalledTimes(2);
  await expect.poll(pendingScopedWrites).toBe(1);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  const switched = switchScopeForAuth(B);
  await vi.advanceTimersByTimeAsync(8000);
  vi.useRealTimers();
  await switched;
  writeOn();

  expect(await turn).toBe('CHAT_ABORTED');
  expect(shown).toHaveBeenCalledTimes(2);
  expect(await readRecent(juk, 10)).toEqual([]);
  expect(await contentOf(B)).not.toContain('secret');
  expect(await contentOf(A)).toContain('a secret rest');
});

test('a page that can’t receive messages doesn’t stop a switch', async () => {
  push.mockImplementationOnce(() => {
    throw new Error('the page is gone');
  });
  await switchScopeForAuth(A);
  expect(getActiveScope()).toBe(A);
});

test('a switch waits ten seconds for a bot that hangs, and eight for anything else', async () => {
  const never = () => new Promise<void>(() => {});
  const leave = onProfileEnd('a deaf game', never);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  const first = switchScopeForAuth(B);
  await vi.advanceTimersByTimeAsync(7999);
  expect(getActiveScope()).toBe('local');
  await vi.advanceTimersByTimeAsync(1);
  expect(getActiveScope()).toBe(B);
  // The old account's sessions are given up after ten seconds. Until then, they delay other switches.
  await vi.advanceTimersByTimeAsync(2000);
  vi.useRealTimers();
  leave();
  await first;

  const leaveToo = onProfileEnd('bots', never, 'bots');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  const switched = switchScopeForAuth(A);
  await vi.advanceTimersByTimeAsync(9999);
  expect(getActiveScope()).toBe(B);
  await vi.advanceTimersByTimeAsync(1);
  expect(getActiveScope()).toBe(A);
  vi.useRealTimers();
  leaveToo();
  await switched;
  expect(logger.warn).toHaveBeenCalledWith('account switch: bots still running after 10000ms');
});

test('a start opens the profile of the account that is still signed in', async () => {
  setActiveScope(B);
  await applyBootScope();
  expect(getActiveScope()).toBe('local');

  const session = { access_token: 'a', refresh_token: 'r', expires_at: 1, user: { id: A } };
  for (const [entry, userId] of [
    [{ ...session, access_token: '' }, undefined],
    [{ currentSession: { ...session, user: { id: B.toUpperCase() } } }, B],
    [session, A],
  ]) {
    await sessionStore.setItem(SESSION_KEY, JSON.stringify(entry));
    expect((await readPersistedSession())?.user.id).toBe(userId);
  }
  await applyBootScope();
  expect(getActiveScope()).toBe(A);
  expect(getCurrentAuthState()).toMatchObject({ kind: 'signed_in', user: { id: A, email: '' } });
});
