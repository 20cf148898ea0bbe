import { existsSync } from 'node:fs';
import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { setActiveScope, userDataRoot } from '../profile/scope';
import { renameWithRetry } from '../storage/durable';
import { migrateGlobalToProfile } from './partition';

vi.mock('../storage/durable', { spy: true });

const account = '0f8fad5b-d9cb-469f-a165-70867728950e';

freshUserData();
beforeEach(() => {
  vi.mocked(renameWithRetry).mockReset();
});

async function put(path: string, text: string): Promise<void> {
  const file = join(userDataRoot(), path);
  await mkdir(dirname(file), { recursive: true });
  await writeFile(file, text);
}
const read = (path: string) => readFile(join(userDataRoot(), path), 'utf8');
const has = (path: string) => existsSync(join(userDataRoot(), path));
const marker = async () => JSON.parse(await read('profiles-partitioned.json'));

const { renameWithRetry: reallyRename } =
  await vi.importActual<typeof import('../storage/durable')>('../storage/durable');

function failRenaming(name: string, code: string): void {
  vi.mocked(renameWithRetry).mockImplementation(async (from, to) => {
    if (from.endsWith(name)) throw Object.assign(new Error(code), { code });
    await reallyRename(from, to);
  });
}

test('moves the old files into the active profile once, without overwriting files', async () => {
  setActiveScope(account);
  await put('config.json', 'old');
  await put('memory/a/chat.jsonl', 'hello');
  await put('update-state.json', 'device');
  await put(`profiles/${account}/config.json`, 'new');
  // A damaged list of remaining entries must not stop the migration.
  await put('profiles-partition-rest.json', '');

  await migrateGlobalToProfile();
  expect(await read('config.json')).toBe('old');
  expect(await read(`profiles/${account}/config.json`)).toBe('new');
  expect(await read(`profiles/${account}/memory/a/chat.jsonl`)).toBe('hello');
  expect(has('memory')).toBe(false);
  expect(has('update-state.json')).toBe(true);
  expect(await marker()).toMatchObject({ version: 1, movedCount: 1 });

  await put('skins/a.png', 'late');
  await migrateGlobalToProfile();
  expect(has('skins/a.png')).toBe(true);
});

test('failed entries are moved at the next start, into the same profile', async () => {
  await put('characters/index.json', 'old order');
  await put('characters/mia.json', 'Mia');
  await put('sync-queue.json', 'sent since');
  failRenaming('characters', 'EIO');
  await migrateGlobalToProfile();
  expect(has('profiles-partitioned.json')).toBe(false);
  expect(has('profiles/local/sync-queue.json')).toBe(true);

  // Before the next start, the program created new files, and the user signed in.
  await put('profiles/local/characters/index.json', 'new order');
  await put('sync-queue.json', 'not ours to move again');
  setActiveScope(account);
  vi.mocked(renameWithRetry).mockReset();
  await migrateGlobalToProfile();
  expect(await read('profiles/local/characters/mia.json')).toBe('Mia');
  expect(await read('profiles/local/characters/index.json')).toBe('new order');
  expect(await read('profiles/local/sync-queue.json')).toBe('sent since');
  expect(await marker()).toMatchObject({ movedCount: 1 });
  expect((await readdir(userDataRoot())).sort()).toEqual([
    'characters',
    'profiles',
    'profiles-partitioned.json',
    'sync-queue.json',
  ]);
});

test.each(['EXDEV', 'EBUSY'])('entries are copied if renaming fails with %s', async (code) => {
  await put('memory/a/chat.jsonl', 'hello');
  failRenaming('memory', code);
  await migrateGlobalToProfile();
  expect(await read('profiles/local/memory/a/chat.jsonl')).toBe('hello');
  expect(await readdir(join(userDataRoot(), 'profiles', 'local'))).toEqual(['memory']);
  expect(has('memory')).toBe(false);
});
