import { createHash } from 'node:crypto';
import { mkdir, writeFile } from 'node:fs/promises';
import { dirname } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { LibraryResult } from '#shared/faces/avatarLibrary';
import { saveCharacter } from '../../companions/characters';
import { testAccount } from '../../companions/cloud/testAccount';
import { testCompanion } from '../../companions/testCompanion';
import { noteScopeChanged } from '../../profile/barrier';
import { paths } from '../../profile/paths';
import { faceSourceOf } from '../faces/faceSource';
import { getAvatarManifest, importAvatarZip, removeAvatar } from '../store';
import { live2dFiles, testPng, zipOf } from '../testModel';
import {
  addLocalModel,
  addPortrait,
  modelRemoved,
  removeFromLibrary,
  setFlags,
  setPick,
} from './changes';
import { onPlayingAvatarChanged, syncLibrary, viewLibrary } from './follow';

const waits: number[] = [];
vi.mock('node:timers/promises', () => ({ setTimeout: async (ms: number) => void waits.push(ms) }));

const account = testAccount();
const MODEL = zipOf(live2dFiles());
const OTHER_MODEL = zipOf(live2dFiles({ Physics: '' }));

let id = '';
beforeEach(async () => {
  waits.length = 0;
  const companion = testCompanion();
  id = companion.id;
  await saveCharacter({ ...companion, portrait_image: `${id}.png` }, { onlyHere: true });
  account.cloud.accounts.state.tables.characters = [{ id, owner: account.userId, shared: true }];
  await giveCard(testPng());
});

/** Gives her a card picture here and in the cloud. */
async function giveCard(card: Uint8Array): Promise<void> {
  await mkdir(dirname(paths.portraitPath(id)), { recursive: true });
  await writeFile(paths.portraitPath(id), card);
  account.cloud.accounts.state.files[`portraits/${account.userId}/${id}.png`] = {
    type: 'image/png',
    cacheControl: '',
    base64: Buffer.from(card).toString('base64'),
  };
}

const listed = async () => (await viewLibrary(id, { fresh: true })).list?.avatars ?? [];
const uploads = () =>
  account.cloud.requests.filter(({ method, path }) => method === 'PUT' && path.includes('staging'));
const idOf = async (kind: string) =>
  (await listed()).find((avatar) => avatar.kind === kind)?.id ?? '';
const failed = (error: string): LibraryResult => ({ ok: false, error });

/** Shows the same companion to a user who doesn't own her. */
async function visit(): Promise<void> {
  await account.signInAs('zoe@example.com');
  await saveCharacter({ ...testCompanion(), id }, { onlyHere: true });
}

test('an owner’s portraits are stored, and the default one provides the face', async () => {
  expect(await syncLibrary(id)).toMatchObject({
    state: 'ready',
    list: { is_owner: true, avatars: [{ source: 'card' }] },
  });
  expect(await addPortrait(id, testPng({ side: 16 }), 'At the sea')).toMatchObject({ ok: true });
  const [card, sea] = await listed();
  expect(sea).toMatchObject({ name: 'At the sea', is_public: true });

  expect((await faceSourceOf(id))?.avatarId).toBe(card?.id);
  await setFlags(id, sea?.id ?? '', { is_default: true });
  expect(await faceSourceOf(id)).toEqual({
    ref: `avatar:${sea?.id}:${sea?.rev}`,
    avatarId: sea?.id,
  });

  await setFlags(id, card?.id ?? '', { is_public: false });
  expect(await setFlags(id, sea?.id ?? '', { is_public: false })).toEqual(failed('last_public'));
  expect(await removeFromLibrary(id, card?.id ?? '')).toEqual(failed('card_avatar'));
});

test('listeners are notified when the face changes, also through a new card picture', async () => {
  const listener = vi.fn();
  onTestFinished(onPlayingAvatarChanged(listener));
  await syncLibrary(id);
  const before = await faceSourceOf(id);
  expect(listener).not.toHaveBeenCalled();
  await giveCard(testPng({ side: 32 }));
  await syncLibrary(id);
  expect(listener).toHaveBeenCalledExactlyOnceWith(id);
  expect((await faceSourceOf(id))?.ref).not.toBe(before?.ref);
});

test('refuses pictures that are invalid, animated or too large', async () => {
  await syncLibrary(id);
  expect(await addPortrait(id, Buffer.from('GIF89a'))).toEqual(failed('bad_content'));
  expect(await addPortrait(id, testPng({ animated: true }))).toEqual(failed('bad_content'));
  expect(await addPortrait(id, testPng({ side: 4097 }))).toEqual(failed('too_big'));
  expect(uploads()).toEqual([]);
});

test('uploads a model only when it is added to the library', async () => {
  await importAvatarZip(id, MODEL);
  await syncLibrary(id);
  expect(uploads()).toEqual([]);

  expect(await addLocalModel(id)).toMatchObject({ ok: true });
  const model = (await listed()).find(({ kind }) => kind === 'live2d');
  expect(model?.is_default).toBe(true);
  const { library } = (await getAvatarManifest(id)) ?? {};
  expect(library).toEqual({ avatarId: model?.id, rev: model?.rev });

  await removeAvatar(id);
  if (library) await modelRemoved(id, library);
  expect((await listed()).map(({ kind }) => kind)).toEqual(['portrait']);
});

test('doesn’t link a model that was replaced during its upload', async () => {
  await importAvatarZip(id, MODEL);
  account.cloud.hold(`/avatars/v1/${id}/commit`, importAvatarZip(id, OTHER_MODEL));
  expect(await addLocalModel(id)).toMatchObject({ ok: true });
  expect((await getAvatarManifest(id))?.library).toBeUndefined();
});

test('uses the owner’s default model until the user picks another avatar', async () => {
  await syncLibrary(id);
  await importAvatarZip(id, MODEL);
  await addLocalModel(id);
  const model = await idOf('live2d');

  await visit();
  await syncLibrary(id);
  expect((await getAvatarManifest(id))?.library?.avatarId).toBe(model);
  expect(await setPick(id, await idOf('portrait'))).toMatchObject({ ok: true });
  expect(await getAvatarManifest(id)).toBeNull();
  await setPick(id, null);
  expect((await getAvatarManifest(id))?.library?.avatarId).toBe(model);

  await importAvatarZip(id, OTHER_MODEL);
  await syncLibrary(id);
  expect((await getAvatarManifest(id))?.library).toBeUndefined();
});

test('a sync stores no model if the account changes while it runs', async () => {
  await syncLibrary(id);
  await importAvatarZip(id, MODEL);
  await addLocalModel(id);
  await visit();
  const isAsked = () => expect(account.cloud.requests.at(-1)?.path).toMatch(/^\/avatars\/files/);
  account.cloud.hold('/avatars/files', vi.waitFor(isAsked).then(noteScopeChanged));
  await expect(syncLibrary(id)).rejects.toThrow('ACCOUNT_SWITCHING');
  expect(await getAvatarManifest(id)).toBeNull();
});

test('a broken model is downloaded only once', async () => {
  await visit();
  const zip = Buffer.from('no archive');
  const sha256 = createHash('sha256').update(zip).digest('hex');
  const url = `${account.cloud.apiUrl}/broken`;
  const avatars = [{ id, kind: 'rig', sha256, url, is_default: true }];
  account.cloud.answer({ character_id: id, avatars }, { when: `/avatars/v1/${id}`, always: true });
  account.cloud.answer(new Response(zip), { when: '/broken' });
  await syncLibrary(id);
  await syncLibrary(id);
  expect(account.cloud.requests.filter(({ path }) => path === '/broken')).toHaveLength(1);
});

test('retries an upload while the service is busy or still checks the file', async () => {
  await syncLibrary(id);
  const when = `/avatars/v1/${id}/commit`;
  const png = testPng({ side: 16 });
  for (let i = 0; i < 3; i++) account.cloud.fail(503, { error: 'busy' }, { when });
  expect(await addPortrait(id, png)).toEqual(failed('busy'));
  expect(waits).toEqual([5000, 15_000]);

  waits.length = 0;
  account.cloud.fail(202, { state: 'processing' }, { when });
  expect(await addPortrait(id, png)).toEqual(failed('processing'));
  expect(waits).toEqual(Array(6).fill(10_000));
});

test('still shows the library after the service has become unreachable', async () => {
  account.cloud.fail(500, {}, { when: '/avatars' });
  expect(await viewLibrary(id)).toMatchObject({ state: 'failed' });
  await syncLibrary(id);
  account.cloud.fail(500, {}, { when: '/avatars', always: true });
  expect(await viewLibrary(id, { fresh: true })).toMatchObject({ state: 'ready' });
  expect(await addPortrait(id, testPng())).toEqual(failed('server'));
});
