import { existsSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import sharp from 'sharp';
import { afterEach, expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { IpcChannel } from '#shared/ipc/contract';
import type { CloudRequest } from '../../../../dev/cloud/script';
import { loadConfig } from '../../config/store';
import { invalidateTosCache } from '../../hosted/cloudWrites';
import { withScopedTurn } from '../../profile/barrier';
import { paths } from '../../profile/paths';
import { pushTo } from '../../windows/push';
import { getCharacter, patchCharacter, saveCharacter } from '../characters';
import { ensureLocallyCached } from '../cloud/localCopies';
import { getStatus } from '../cloud/syncQueue';
import { processNext } from '../cloud/syncWorker';
import { testAccount } from '../cloud/testAccount';
import { applyPortrait } from '../portraits/versions';
import { deleteCharacter } from '../removal';
import { saveForUser } from '../saveForUser';
import { testCompanion } from '../testCompanion';
import { browse } from './browse';
import { addToLibrary, removeFromLibrary } from './library';
import { characterOverviewInfo } from './overview';
import { remoderateResetSharedCharactersOnSignIn, setShared } from './publishing';

vi.mock('../../windows/push');

const account = testAccount();
afterEach(() => vi.useRealTimers());

const PAGE = { query: '', limit: 10, offset: 0, sort: 'popular' } as const;

/** Creates a companion that Ana shares. The user who was signed in stays signed in. */
async function anas(): Promise<string> {
  const ana = await account.signInAs('ana@example.com');
  account.cloud.accounts.state.tables.profiles = [{ user_id: ana, preferred_name: 'Ana' }];
  const { id } = await saveCharacter(
    testCompanion({ name: '\u202eMira', owner: ana, shared: false }),
  );
  const picture = { width: 64, height: 64, channels: 3 as const, background: 'red' };
  await applyPortrait(id, await sharp({ create: picture }).png().toBuffer());
  await setShared({ id, shared: true });
  expect(await getCharacter(id)).toMatchObject({ shared: true });
  await account.signInAs('mia@example.com');
  return id;
}

test('another user’s companion can be found, added and removed, and her memory stays', async () => {
  const id = await anas();
  const [entry] = (await browse(PAGE)).entries;
  expect(entry).toMatchObject({
    id,
    // A name can't turn the text around it.
    name: 'Mira',
    creatorLabel: 'by Ana',
    inMyLibrary: false,
    addCount: 0,
  });

  await withScopedTurn(() => addToLibrary(id));
  expect((await loadConfig()).added_world_ids).toEqual([id]);
  expect(await getCharacter(id)).toMatchObject({ name: 'Mira' });
  expect(await characterOverviewInfo(id)).toMatchObject({ creatorName: 'Ana' });
  expect((await browse(PAGE)).entries[0]?.inMyLibrary).toBe(true);

  const notes = join(paths.memoryDir(id), 'MEMORY.md');
  await writeFile(notes, 'likes tea');
  await removeFromLibrary(id);
  expect(await getCharacter(id)).toBeNull();
  expect(existsSync(notes)).toBe(true);
});

test('a companion is invited before her picture has arrived', async () => {
  const id = await anas();
  let arrive = () => {};
  account.cloud.hold(
    '/supabase/storage/v1/object/portraits',
    new Promise<void>((resolve) => (arrive = resolve)),
  );
  const copied = ensureLocallyCached(id);
  await vi.waitFor(async () => expect(await getCharacter(id)).not.toBeNull());
  await withScopedTurn(() => addToLibrary(id));
  expect((await loadConfig()).added_world_ids).toEqual([id]);
  expect(existsSync(paths.portraitPath(id))).toBe(false);
  arrive();
  await copied;
  expect(existsSync(paths.portraitPath(id))).toBe(true);
});

test('the user’s own companions can’t be removed like guests', async () => {
  const { id } = await saveCharacter(testCompanion({ owner: account.userId }));
  await expect(removeFromLibrary(id)).rejects.toThrow('can only be deleted');
  expect(await getCharacter(id)).not.toBeNull();
});

test('a new portrait of a public companion also gets a new thumbnail', async () => {
  const { id } = await saveCharacter(testCompanion({ owner: account.userId, shared: false }));
  await setShared({ id, shared: true });
  const smallOf = async (r: number) => {
    const picture = { width: 64, height: 64, channels: 3 as const, background: { r, g: 0, b: 0 } };
    await applyPortrait(id, await sharp({ create: picture }).png().toBuffer());
    await processNext();
    return account.cloud.accounts.state.files[`portraits/${account.userId}/${id}.thumb.webp`];
  };
  const first = await smallOf(0);
  expect(first).toBeTruthy();
  expect(await smallOf(200)).not.toEqual(first);
});

test('a companion whose publishing fails stays private', async () => {
  const { id } = await saveCharacter(testCompanion({ owner: account.userId, shared: false }));
  account.cloud.fail(500, undefined, {
    when: ({ method, path }) => method === 'PATCH' && path.endsWith('/characters'),
    always: true,
  });
  await expect(setShared({ id, shared: true })).rejects.toThrow("couldn't publish");
  expect(await getCharacter(id)).toMatchObject({ shared: false });
});

test('a companion whose publishing got no answer is public, or becomes private again', async () => {
  const { id } = await saveCharacter(testCompanion({ owner: account.userId, shared: false }));
  const publishing = ({ method, body }: CloudRequest) =>
    method === 'PATCH' && (body as Character | undefined)?.shared === true;
  account.cloud.loseAnswer({ when: publishing });
  await setShared({ id, shared: true });
  expect(await getCharacter(id)).toMatchObject({ shared: true });
  await setShared({ id, shared: false });

  account.cloud.loseAnswer({ when: publishing });
  let isPublished = false;
  const isAfterwards = (request: CloudRequest) => {
    const wasPublished = isPublished;
    isPublished ||= publishing(request);
    return wasPublished;
  };
  account.cloud.refuse({ when: isAfterwards, always: true });
  await expect(setShared({ id, shared: true })).rejects.toThrow("couldn't publish");
  expect(account.rows()).toMatchObject([{ shared: true }]);
  expect((await getStatus()).becoming).toEqual({ [id]: 'private' });
  account.cloud.reset();
  for (let passes = 0; passes < 3; passes++) await processNext();
  expect(account.rows()).toMatchObject([{ shared: false }]);
  expect(await getCharacter(id)).toMatchObject({ shared: false });
});

test('a visibility change that doesn’t reach the cloud is reported, and repeated later', async () => {
  const { id } = await saveCharacter(testCompanion({ owner: account.userId, shared: false }));
  await setShared({ id, shared: true });
  const drain = async () => {
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 });
    for (let passes = 0; passes < 4; passes++) await processNext();
  };
  const publishing = ({ method, path }: { method: string; path: string }) =>
    method === 'PATCH' && path.endsWith('/characters');
  await drain();

  account.cloud.fail(500, undefined, { when: publishing });
  const published = await getCharacter(id);
  const renamed = saveForUser({ ...published, name: 'Ada' } as never, { skipExpansion: true });
  await expect(renamed).rejects.toThrow('Kez will keep trying');
  expect((await getStatus()).becoming).toEqual({ [id]: 'public' });
  await drain();
  expect(pushTo).toHaveBeenCalledWith('main', IpcChannel.chars.arrived, { characterId: id });
  expect(await getCharacter(id)).toMatchObject({ name: 'Ada', shared: true });
  expect(account.rows()).toMatchObject([{ name: 'Ada', shared: true }]);

  account.cloud.refuse({ when: publishing });
  await setShared({ id, shared: false });
  expect((await getStatus()).becoming).toEqual({ [id]: 'private' });
  expect(account.rows()).toMatchObject([{ shared: true }]);
  await drain();
  expect(account.rows()).toMatchObject([{ shared: false }]);
  expect((await getStatus()).becoming).toEqual({});
});

test('publishing without a connection fails at once, and doesn’t ask for a sign-in', async () => {
  const { id } = await saveCharacter(testCompanion({ shared: false }));
  invalidateTosCache();
  account.cloud.refuse({ when: () => true, always: true });
  const before = account.cloud.requests.length;
  await expect(setShared({ id, shared: true })).rejects.toThrow("couldn't publish");
  // Repeated requests would take seconds.
  expect(account.cloud.requests.length - before).toBe(1);
});

test('a new companion whose publishing failed is published later', async () => {
  account.cloud.fail(500, undefined, { when: '/supabase/rest/v1/characters' });
  const companion = testCompanion({ shared: true });
  const save = saveForUser(companion, { skipExpansion: true });
  await expect(save).rejects.toThrow('Kez will keep trying');
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 });
  for (let passes = 0; passes < 4; passes++) await processNext();
  expect(account.rows()).toMatchObject([{ shared: true }]);
  expect(await getCharacter(companion.id)).toMatchObject({ shared: true });
});

test('a companion made private while being published stays private', async () => {
  const companion = await saveCharacter(testCompanion({ owner: account.userId, shared: false }));
  const { id } = companion;
  account.cloud.fail(500, undefined, { when: ({ method }) => method === 'PATCH' });
  const save = saveForUser({ ...companion, shared: true }, { skipExpansion: true });
  await expect(save).rejects.toThrow('Kez will keep trying');

  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 });
  const asked = () => account.cloud.requests.length;
  const before = asked();
  let arrive = () => {};
  account.cloud.hold(
    '/supabase/rest/v1/characters',
    new Promise<void>((resolve) => (arrive = resolve)),
  );
  const publishing = processNext();
  await expect.poll(asked).toBeGreaterThan(before);
  const hiding = setShared({ id, shared: false });
  setTimeout(arrive, 100);
  await Promise.all([publishing, hiding]);
  expect(await getCharacter(id)).toMatchObject({ shared: false });
  expect(account.rows()).toMatchObject([{ shared: false }]);
});

test('changes made while a companion is being published reach the cloud', async () => {
  const { id } = await saveCharacter(testCompanion({ owner: account.userId, shared: false }));
  const publishDuring = async (event: () => Promise<unknown>, colour: string) => {
    const picture = { width: 64, height: 64, channels: 3 as const, background: colour };
    await applyPortrait(id, await sharp({ create: picture }).png().toBuffer());
    let arrive = () => {};
    const upload = '/supabase/storage/v1/object/upload';
    account.cloud.hold(upload, new Promise<void>((resolve) => (arrive = resolve)));
    const publishing = setShared({ id, shared: true }).catch(() => {});
    await vi.waitFor(() => expect(account.cloud.requests.at(-1)?.path).toContain(upload));
    await event();
    await processNext();
    arrive();
    await publishing;
  };
  await publishDuring(() => patchCharacter(id, (it) => ({ ...it, name: 'Newer' })), 'red');
  expect(account.rows()).toMatchObject([{ name: 'Newer', shared: true }]);
  await publishDuring(() => deleteCharacter(id), 'blue');
  expect(account.rows()).toEqual([]);
});

test.each(['flagged', 'needs_review'])(
  'a companion that a moderator has marked as %s stays so',
  async (moderation_status) => {
    const { id } = await saveCharacter(testCompanion({ owner: account.userId, shared: false }));
    await setShared({ id, shared: true });
    for (const row of account.rows()) Object.assign(row, { moderation_status });
    await patchCharacter(id, (it) => ({ ...it, name: 'Newer' }));
    for (let passes = 0; passes < 4; passes++) await processNext();
    expect(account.rows()).toMatchObject([{ name: 'Newer', shared: true, moderation_status }]);
    await setShared({ id, shared: false });
    await expect(setShared({ id, shared: true })).rejects.toThrow("couldn't publish");
    expect(account.rows()).toMatchObject([{ shared: false, moderation_status }]);
  },
);

test('public companions hidden by a moderation reset are checked again at the sign-in', async () => {
  const { id } = await saveCharacter(testCompanion({ owner: account.userId, shared: false }));
  await setShared({ id, shared: true });
  for (const row of account.rows()) row.moderation_status = null;
  await remoderateResetSharedCharactersOnSignIn(account.userId);
  expect(account.rows()).toMatchObject([{ id, moderation_status: 'clean' }]);
});

test('a search in full-width letters finds the usual ones', async () => {
  await browse({ ...PAGE, query: 'Ｍｉｒａ' });
  expect(account.cloud.requests.at(-1)?.body).toMatchObject({ search_query: 'Mira' });
});

test('a backend that can’t sort is asked again after ten minutes', async () => {
  const asked = () =>
    account.cloud.requests.flatMap(({ path }) => /rpc\/(search\w+)$/.exec(path)?.[1] ?? []);
  const sorted = '/supabase/rest/v1/rpc/search_public_characters_sorted';
  account.cloud.fail(404, { code: 'PGRST202', message: 'no such function' }, { when: sorted });
  expect(await browse(PAGE)).toMatchObject({ entries: [], sorted: false });
  expect(await browse({ ...PAGE, sort: 'recent' })).toMatchObject({ sorted: true });
  expect(asked()).toHaveLength(3);
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 600_001 });
  expect(await browse(PAGE)).toMatchObject({ sorted: true });
  expect(asked()).toHaveLength(4);

  account.cloud.fail(500, undefined, { when: '/supabase/rest/v1/rpc/search', always: true });
  expect(await browse(PAGE)).toMatchObject({ entries: [], failure: 'rpc_failed' });
});
