import { mkdir, readFile, rm, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { isDeepStrictEqual } from 'node:util';
import { afterEach, expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import type { CloudRequest } from '../../../../dev/cloud/script';
import { paths } from '../../profile/paths';
import { SCOPE_LOCAL, setActiveScope } from '../../profile/scope';
import { writeJson } from '../../storage/files';
import { getCharacter, patchCharacter, saveCharacter } from '../characters';
import { deleteCharacter } from '../removal';
import { testCompanion } from '../testCompanion';
import { deleteCharacterRow, isArriving, listMyCharacters } from './characterRows';
import { enqueueDelete, enqueueUpsert, getStatus, readQueue } from './syncQueue';
import { processNext, resume, retry } from './syncWorker';
import { testAccount } from './testAccount';

vi.mock('../../storage/files', { spy: true });

const account = testAccount();
const ROWS = '/supabase/rest/v1/characters';

afterEach(() => void vi.useRealTimers());

async function storePortrait(id: string, bytes: string): Promise<void> {
  await mkdir(dirname(paths.portraitPath(id)), { recursive: true });
  await writeFile(paths.portraitPath(id), bytes);
}

/** Processes the queue until nothing is due. */
async function drain(): Promise<void> {
  for (let passes = 0; passes < 10; passes++) await processNext();
}

test('a saved companion is uploaded with her portrait, once', async () => {
  const { id } = await saveCharacter(
    testCompanion({ portrait_image: 'p.png', description: 'Tea and rain.' }),
  );
  await storePortrait(id, 'picture');
  await drain();
  const [row] = account.rows();
  expect(row).toMatchObject({
    id,
    owner: account.userId,
    portrait_image: `${account.userId}/p.png`,
    metadata: { description: 'Tea and rain.' },
  });
  expect(Object.keys(account.cloud.accounts.state.files)).toEqual([
    `portraits/${account.userId}/${id}.png`,
  ]);
  expect((await getStatus()).pending).toBe(0);
  expect((await getCharacter(id))?.public_id).toBe(row?.public_id);

  // Only the time of the last chat changes, which isn't uploaded.
  await patchCharacter(id, (it) => ({ ...it, last_chatted: new Date().toISOString() }));
  expect((await getStatus()).pending).toBe(0);
  await patchCharacter(id, (it) => ({ ...it, name: 'Mo' }));
  const uploads = () =>
    account.cloud.requests.filter(({ path }) => path.includes('/object/upload/')).length;
  const before = uploads();
  await drain();
  expect(account.rows()[0]).toMatchObject({ name: 'Mo' });
  expect(uploads()).toBe(before);
});

test('a lost connection after the upload of a portrait keeps no other computer from it', async () => {
  const { id } = await saveCharacter(testCompanion({ portrait_image: 'p.png' }));
  await storePortrait(id, 'picture');
  // Other computers look for a new picture when the row has a new time.
  const isTouch = ({ method, body }: CloudRequest) =>
    method === 'PATCH' && isDeepStrictEqual(body, { id });
  account.cloud.refuse({ when: isTouch });
  await drain();
  const before = account.rows()[0]?.updated_at;
  await retry(id);
  expect(account.rows()[0]?.updated_at).not.toBe(before);
});

test('a change during an upload is uploaded as well', async () => {
  const { id } = await saveCharacter(testCompanion());
  let release = () => {};
  // The first request only reads the row.
  account.cloud.hold(ROWS, Promise.resolve());
  account.cloud.hold(ROWS, new Promise<void>((resolve) => (release = resolve)));
  const pass = processNext();
  await vi.waitFor(() => expect(account.rows()).toHaveLength(1));
  await patchCharacter(id, (it) => ({ ...it, name: 'Newer' }));
  release();
  await pass;
  expect((await getStatus()).pending).toBe(1);
  await drain();
  expect(account.rows()[0]).toMatchObject({ name: 'Newer' });
});

test.each([
  { lost: 'POST', seen: 0 },
  { lost: 'PATCH', seen: 1 },
])('a lost answer to the first $lost brings no deleted companion back', async ({ lost, seen }) => {
  const { id } = await saveCharacter(testCompanion());
  account.cloud.loseAnswer({ when: ({ method, path }) => method === lost && path === ROWS });
  await drain();
  expect(account.rows()).toHaveLength(1);
  // Another computer deletes the companions that it can see.
  const visible = async () =>
    (await listMyCharacters(account.userId)).filter((row) => !isArriving(row));
  const others = await visible();
  expect(others).toHaveLength(seen);
  for (const { id } of others) await deleteCharacterRow(id);
  await retry(id);
  expect(await visible()).toHaveLength(1 - seen);
  expect(account.rows()).toHaveLength(1 - seen);
});

test('a change on another computer during an upload is kept', async () => {
  const { id } = await saveCharacter(testCompanion());
  await drain();
  await patchCharacter(id, (it) => ({ ...it, name: 'Changed here' }));
  let isChanged = false;
  const changeElsewhere = ({ method }: CloudRequest) => {
    if (method !== 'PATCH' || isChanged) return false;
    isChanged = true;
    const now = new Date().toISOString();
    const metadata = { description: 'Likes snow.', edited_at: { description: now } };
    Object.assign(account.rows()[0] ?? {}, { metadata, updated_at: 'later' });
    return false;
  };
  account.cloud.fail(500, undefined, { when: changeElsewhere });
  await drain();
  expect(account.rows()).toMatchObject([
    { name: 'Changed here', metadata: { description: 'Likes snow.' } },
  ]);
});

test('a delayed deletion still runs before later changes of the same companion', async () => {
  const { id } = await saveCharacter(testCompanion());
  await drain();
  account.cloud.fail(500, { message: 'busy' }, { when: ROWS });
  await deleteCharacter(id);
  await processNext();
  await saveCharacter(testCompanion({ id, name: 'Back' }));
  await drain();
  expect(account.rows()).toMatchObject([{ name: 'Mira' }]);
  expect(await getStatus()).toMatchObject({ pending: 2, pendingByUuid: { [id]: 'syncing' } });
  await retry(id);
  expect(account.rows()).toEqual([]);
  await drain();
  expect(account.rows()).toMatchObject([{ name: 'Back' }]);
});

test('a deletion that a crash has interrupted is finished', async () => {
  const { id } = await saveCharacter(testCompanion());
  await drain();
  await enqueueDelete(id, []);
  await drain();
  expect(account.rows()).toEqual([]);
  expect(await getCharacter(id)).toBeNull();
});

test('a companion doesn’t come back if the service uploads her after her deletion', async () => {
  const { id, name } = await saveCharacter(testCompanion());
  await deleteCharacter(id);
  await drain();
  account.rows().push({ id, owner: account.userId, name, public_id: 'LATE' });
  expect((await getStatus()).pending).toBe(0);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3 * 60_000 });
  await drain();
  expect(account.rows()).toEqual([]);
  expect(await readQueue()).toEqual([]);
});

test('a picture that arrives after a companion’s deletion is deleted as well', async () => {
  const { id } = await saveCharacter(testCompanion({ portrait_image: 'p.png' }));
  await storePortrait(id, 'picture');
  const { state } = account.cloud.accounts;
  const deleteDuringUpload = ({ path }: CloudRequest) => {
    if (path.includes('/object/upload/')) state.tables.characters = [];
    return false;
  };
  account.cloud.refuse({ when: deleteDuringUpload, always: true });
  await drain();
  expect(account.cloud.requests.some(({ path }) => path.includes('/object/upload/'))).toBe(true);
  expect(state.files).toEqual({});
});

test('a deletion that was cut off spares a companion who was uploaded again since', async () => {
  const { id } = await saveCharacter(testCompanion());
  await drain();
  account.cloud.refuse({ when: '/supabase/storage' });
  await deleteCharacter(id);
  await drain();
  expect(account.rows()).toEqual([]);
  const created_at = new Date(Date.now() + 1000).toISOString();
  const again = { id, owner: account.userId, name: 'Mira', public_id: 'NEW1', created_at };
  account.rows().push(again);
  await retry(id);
  expect(account.rows()).toEqual([again]);
  expect((await getStatus()).pending).toBe(0);
});

test('a companion who was uploaded again by another computer can be deleted here', async () => {
  const { id } = await saveCharacter(testCompanion());
  await drain();
  Object.assign(account.rows()[0] ?? {}, { public_id: 'NEW1' });
  await deleteCharacter(id);
  await drain();
  expect(account.rows()).toEqual([]);
});

test('companions of one profile are never uploaded to another account', async () => {
  const { userId: mia } = account;
  const companion = await saveCharacter(testCompanion({ owner: mia }));
  const ben = await account.signInAs('ben@example.com');
  // As during a change of accounts: Ben is signed in, and Mia's profile is still open.
  setActiveScope(mia);
  await drain();
  expect(account.rows()).toEqual([]);
  await patchCharacter(companion.id, (it) => ({ ...it, name: 'Still waits' }));
  expect((await getStatus()).pending).toBe(1);

  setActiveScope(SCOPE_LOCAL);
  await saveCharacter(testCompanion());
  await drain();
  setActiveScope(ben);
  await saveCharacter(testCompanion({ owner: mia }));
  await drain();
  expect(account.rows()).toEqual([]);
});

test('a refused upload is retried, then abandoned until the user asks for it again', async () => {
  const { id } = await saveCharacter(testCompanion());
  const isWrite = ({ method, path }: CloudRequest) => method === 'POST' && path === ROWS;
  for (let n = 0; n < 6; n++) account.cloud.fail(403, { message: 'no' }, { when: isWrite });
  const waits: number[] = [];
  for (let attempt = 0; attempt < 6; attempt++) {
    await processNext();
    const [operation] = JSON.parse(await readFile(paths.syncQueuePath(), 'utf8'));
    const wait = Date.parse(operation.nextAttemptAt) - Date.now();
    waits.push(Math.round(wait / 1000));
    vi.setSystemTime(Date.parse(operation.nextAttemptAt));
  }
  expect(waits.slice(0, 5)).toEqual([5, 30, 300, 1800, 1800]);
  expect(await getStatus()).toMatchObject({
    pending: 0,
    pendingByUuid: { [id]: 'failed' },
    failed: [{ attempts: 6, lastError: 'CLOUD_SYNC_UPSERT_FAILED: no' }],
  });
  await retry(id);
  expect(account.rows()).toHaveLength(1);
});

test('a lost connection or a failing service doesn’t count as an attempt', async () => {
  await saveCharacter(testCompanion());
  account.cloud.refuse({ when: ROWS });
  for (const status of [503, 500, 429]) account.cloud.fail(status, {}, { when: ROWS });
  for (let tries = 0; tries < 4; tries++) {
    await processNext();
    const [operation] = JSON.parse(await readFile(paths.syncQueuePath(), 'utf8'));
    expect(operation).toMatchObject({ attempts: 0 });
    vi.setSystemTime(Date.parse(operation.nextAttemptAt));
  }
  await processNext();
  expect(account.rows()).toHaveLength(1);
});

test('a new start or sign-in doesn’t wait for the pause after a lost connection', async () => {
  await saveCharacter(testCompanion());
  account.cloud.refuse({ when: ROWS });
  await drain();
  expect(account.rows()).toEqual([]);
  await resume();
  expect(account.rows()).toHaveLength(1);
});

test('uploads go on by themselves after their list couldn’t be read', async () => {
  await saveCharacter(testCompanion());
  const path = paths.syncQueuePath();
  const text = await readFile(path, 'utf8');
  await rm(path);
  await mkdir(path);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await expect(processNext()).rejects.toThrow();
  await rm(path, { recursive: true });
  await writeFile(path, text);
  await vi.advanceTimersByTimeAsync(2 * 60_000);
  vi.useRealTimers();
  await vi.waitFor(() => expect(account.rows()).toHaveLength(1));
});

test('an upload isn’t repeated while the disk is too full to note its end', async () => {
  const { id } = await saveCharacter(testCompanion());
  const write = vi.mocked(writeJson).getMockImplementation();
  vi.mocked(writeJson).mockImplementation(async (path, ...rest) => {
    if (path === paths.syncQueuePath()) throw new Error('ENOSPC');
    await write?.(path, ...rest);
  });
  await expect(processNext()).rejects.toThrow('ENOSPC');
  expect(account.rows()).toMatchObject([{ id }]);
  const uploaded = account.cloud.requests.length;
  await expect(processNext()).rejects.toThrow('ENOSPC');
  vi.mocked(writeJson).mockReset();
  await drain();
  expect((await getStatus()).pending).toBe(0);
  expect(account.cloud.requests).toHaveLength(uploaded);
});

test('an upload that has to wait lets the others go first', async () => {
  await saveCharacter(testCompanion());
  account.cloud.fail(500, {}, { when: ROWS });
  await processNext();
  const { id } = await saveCharacter(testCompanion());
  vi.setSystemTime(Date.now() + 600_000);
  await processNext();
  expect(account.rows()).toMatchObject([{ id }]);
});

test.each([
  ['{}', 0],
  ['[null, 7, {"kind": "upsert"}]', 0],
  ['not JSON', 0],
])('a queue file with %s counts as empty, and new uploads still work', async (text, pending) => {
  await mkdir(paths.profileRoot(), { recursive: true });
  await writeFile(paths.syncQueuePath(), text);
  expect((await getStatus()).pending).toBe(pending);
  await enqueueUpsert(await saveCharacter(testCompanion()));
  await drain();
  expect(account.rows()).toHaveLength(1);
});

test('uploads queued by an older version still arrive', async () => {
  const [renamed, hidden] = [
    await saveCharacter(testCompanion({ name: 'Mira' })),
    await saveCharacter(testCompanion({ name: 'Nova' })),
  ];
  await drain();
  for (const row of account.rows()) row.shared = true;
  const queuedAt = new Date().toISOString();
  const old = { kind: 'upsert', attempts: 0, queuedAt, nextAttemptAt: queuedAt };
  const change = (id: string, fields: Partial<Character>) =>
    patchCharacter(id, (it) => ({ ...it, ...fields }), { onlyHere: true });
  await change(renamed.id, { name: 'Stella', description: 'Likes snow.' });
  await change(hidden.id, { shared: false });
  const queue = [
    { ...old, uuid: renamed.id },
    { ...old, uuid: hidden.id, becomes: 'private' },
  ];
  await writeFile(paths.syncQueuePath(), JSON.stringify(queue));
  const [row] = account.rows();
  const persona = new Date(Date.parse(queuedAt) + 1000).toISOString();
  Object.assign(row ?? {}, {
    persona_source: 'Changed elsewhere.',
    metadata: { edited_at: { persona } },
  });
  // A newer change replaces the queued one, and includes it.
  vi.setSystemTime(Date.parse(queuedAt) + 2000);
  await patchCharacter(renamed.id, (it) => ({ ...it, username: 'stella' }));
  await drain();
  expect(account.rows()).toMatchObject([
    {
      name: 'Stella',
      username: 'stella',
      shared: true,
      persona_source: 'Changed elsewhere.',
      metadata: { description: 'Likes snow.' },
    },
    { name: 'Nova', shared: false },
  ]);
});

test('an upload queued with a wrong clock still runs', async () => {
  const { id } = await saveCharacter(testCompanion());
  const later = '2099-01-01T00:00:00.000Z';
  const [operation] = JSON.parse(await readFile(paths.syncQueuePath(), 'utf8'));
  const wrong = { ...operation, queuedAt: later, nextAttemptAt: later };
  await writeFile(paths.syncQueuePath(), JSON.stringify([wrong]));
  await drain();
  expect(account.rows()).toMatchObject([{ id }]);
  expect(await getCharacter(id)).not.toBeNull();
});
