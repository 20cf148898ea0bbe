import { randomUUID } from 'node:crypto';
import { existsSync } from 'node:fs';
import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { beforeEach, expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { AVATAR_MANIFEST } from '#shared/faces/storedAvatar';
import {
  getCharacter,
  listCharacters,
  patchCharacter,
  saveCharacter,
} from '../../companions/characters';
import { readDrafts } from '../../companions/drafts';
import { ensureJuk } from '../../companions/juk';
import { testCompanion } from '../../companions/testCompanion';
import { loadConfig, updateConfig } from '../../config/store';
import { readGoals, writeGoals } from '../../conversation/nextStep/goals';
import { setAuthState } from '../../hosted/authState';
import { listKnowledge } from '../../knowledge/store';
import { readKept, writeKept } from '../../memory/keptWorlds';
import { migrateGlobalToProfile } from '../../migration/partition';
import { runUuidRenameMigration } from '../../migration/uuidRename';
import { freshUserData } from '../../profile/freshUserData';
import { pathsOf } from '../../profile/paths';
import { SCOPE_LOCAL, setActiveScope } from '../../profile/scope';
import { readObject } from '../../storage/files';
import { leaveAccount, moveCompanionsOfDeleted, noteDeleted } from './deletedAccounts';
import { giveOwnIds } from './giveOwnIds';
import { importLocalProfileInto } from './importLocalProfile';
import { localImportPartyFit, peekProfile } from './localProfile';
import { markLocalImportOffered, wasLocalImportOffered } from './offers';

freshUserData();
const account = 'aaaaaaaa-aaaa-4aaa-8aaa-aaaaaaaaaaaa';
const other = 'bbbbbbbb-bbbb-4bbb-8bbb-bbbbbbbbbbbb';
const { juk } = DEFAULT_CHARACTER_UUIDS;
const local = () => pathsOf(SCOPE_LOCAL);
const theirs = () => pathsOf(account);
const documentId = 'dddddddd-dddd-4ddd-8ddd-dddddddddddd';

async function put(path: string, text: string): Promise<void> {
  await mkdir(dirname(path), { recursive: true });
  await writeFile(path, text);
}

/** Creates a companion with a chat, a note, a document and a portrait in a profile. */
async function befriend(scope: string, id: string, text: string, ts: number): Promise<void> {
  const { memoryDir, knowledgeDir, portraitPath } = pathsOf(scope);
  await saveCharacter(testCompanion({ id, name: text }), { scope });
  await put(join(memoryDir(id), 'chat.jsonl'), `{"role":"user","text":"${text}","ts":${ts}}\n`);
  await put(join(memoryDir(id), 'MEMORY.md'), `# Memory\n\n- ${text}\n`);
  await put(join(memoryDir(id), 'bridge.json'), '{"summary":"They met.","summarizedCount":1}');
  await put(join(knowledgeDir(id), `${documentId}.md`), text);
  await put(
    join(knowledgeDir(id), 'index.json'),
    JSON.stringify({ version: 1, entries: [{ id: documentId, title: text }] }),
  );
  await put(portraitPath(id), text);
}

beforeEach(async () => {
  await migrateGlobalToProfile();
  await runUuidRenameMigration();
  await ensureJuk();
});

test('companions move into the account with all their data', async () => {
  const { id } = testCompanion();
  await befriend(SCOPE_LOCAL, id, 'Nova', 1);
  await put(join(local().clipsDir(), id, 'goal.webm'), 'a goal');
  await updateConfig((config) => ({ ...config, preferred_name: 'Sam', mc_username: 'sam_mc' }));
  setActiveScope(account);
  await updateConfig((config) => ({ ...config, mc_username: 'own' }));

  const peek = await peekProfile(SCOPE_LOCAL);
  expect(peek).toMatchObject({
    migratableCharacterIds: [juk, id],
    memoryOnlyCharacterIds: [],
    hasData: true,
    preferredName: 'Sam',
    untouchedSeedIds: [juk],
  });
  expect(await importLocalProfileInto(account)).toEqual({
    imported: [id],
    failed: [],
    copiedOnboarding: true,
  });
  expect(await getCharacter(id)).toMatchObject({ name: 'Nova', owner: account });
  expect(await readFile(join(theirs().memoryDir(id), 'chat.jsonl'), 'utf8')).toContain('Nova');
  expect(await readFile(theirs().portraitPath(id), 'utf8')).toBe('Nova');
  expect(await readdir(join(theirs().clipsDir(), id))).toEqual(['goal.webm']);
  expect(await readdir(join(local().clipsDir(), id))).toEqual([]);
  expect(await loadConfig()).toMatchObject({
    preferred_name: 'Sam',
    mc_username: 'own',
  });
  expect(existsSync(theirs().syncQueuePath())).toBe(false);
  // The guide stays, since the user hasn't talked to her and every profile has its own.
  expect(await listCharacters(SCOPE_LOCAL)).toMatchObject([{ id: juk }]);
  expect(await importLocalProfileInto(account)).toMatchObject({ imported: [], failed: [] });
});

test('rooms, drafts and earlier portraits move too, even the guide’s', async () => {
  const { id } = testCompanion();
  await befriend(SCOPE_LOCAL, id, 'Nova', 1);
  const file = `${id}-v1.png`;
  await put(local().draftsPath(), JSON.stringify({ drafts: { [`${id}:persona`]: 'Bakes' } }));
  const version = { file, created_at: '2026-01-01T00:00:00Z', source: 'upload' };
  await patchCharacter(id, (it) => ({ ...it, metadata: { portrait_versions: [version] } }));
  await put(join(local().portraitsDir(), file), 'earlier');
  for (const her of [id, juk]) await put(local().kezlinkRoomPath(her), `room of ${her}`);
  setActiveScope(account);
  expect(await importLocalProfileInto(account)).toMatchObject({ imported: [juk, id] });
  expect(await readFile(join(theirs().portraitsDir(), file), 'utf8')).toBe('earlier');
  expect(await readDrafts()).toEqual({ [`${id}:persona`]: 'Bakes' });
  for (const her of [id, juk]) {
    expect(await readFile(theirs().kezlinkRoomPath(her), 'utf8')).toBe(`room of ${her}`);
  }
  // After signing out, the World still offers the guide.
  expect(await listCharacters(SCOPE_LOCAL)).toMatchObject([{ id: juk }]);
  expect(await peekProfile(SCOPE_LOCAL)).toMatchObject({ hasCompanionData: false });
});

test('a companion that the account already has keeps her data, and gets more memories', async () => {
  const { id } = testCompanion();
  await befriend(account, id, 'Ours', 2);
  await befriend(SCOPE_LOCAL, id, 'Theirs', 1);
  setActiveScope(account);
  expect(await importLocalProfileInto(account, { characterIds: [id] })).toMatchObject({
    imported: [id],
  });
  expect(await getCharacter(id)).toMatchObject({ name: 'Ours' });
  expect(await readFile(theirs().portraitPath(id), 'utf8')).toBe('Ours');
  const memory = theirs().memoryDir(id);
  const chat = (await readFile(join(memory, 'chat.jsonl'), 'utf8')).trim().split('\n');
  expect(chat.map((line) => JSON.parse(line).text)).toEqual(['Theirs', 'Ours']);
  expect(await readFile(join(memory, 'MEMORY.md'), 'utf8')).toBe('# Memory\n\n- Ours\n- Theirs\n');
  // The count starts again, because the merged lines have other positions.
  expect(JSON.parse(await readFile(join(memory, 'bridge.json'), 'utf8'))).toMatchObject({
    summary: 'They met.',
    summarizedCount: 0,
  });
  expect(existsSync(local().memoryDir(id))).toBe(false);
  expect(existsSync(local().characterPath(id))).toBe(false);
});

test('a companion still knows the worlds and goals from both places', async () => {
  const { id } = testCompanion();
  for (const [scope, world, at] of [
    [account, 'farm', 2000],
    [SCOPE_LOCAL, 'island', 1000],
  ] as const) {
    await befriend(scope, id, 'Nova', 1);
    const folder = pathsOf(scope).memoryDir(id);
    await writeKept(folder, world, { chest: world });
    await writeKept(folder, 'both', { chest: scope });
    await writeGoals(folder, 'minecraft', [{ at, text: `build on the ${world}` }]);
  }
  setActiveScope(account);
  await importLocalProfileInto(account, { characterIds: [id] });
  const folder = theirs().memoryDir(id);
  expect(await readKept(folder, 'farm')).toEqual({ chest: 'farm' });
  expect(await readKept(folder, 'island')).toEqual({ chest: 'island' });
  expect(await readKept(folder, 'both')).toEqual({ chest: account });
  expect((await readGoals(folder, 'minecraft')).map(({ text }) => text)).toEqual([
    'build on the island',
    'build on the farm',
  ]);
});

test('damaged and missing lists of documents lose no document', async () => {
  const { id } = testCompanion();
  await befriend(SCOPE_LOCAL, id, 'Nova', 1);
  await rm(join(local().knowledgeDir(id), 'index.json'));
  await put(join(theirs().knowledgeDir(id), 'index.json'), '{"version": 1, "entr');
  await put(join(theirs().knowledgeDir(id), `${randomUUID()}.md`), 'Tea');
  setActiveScope(account);
  const imported = await importLocalProfileInto(account, { characterIds: [id] });
  expect(imported).toMatchObject({ imported: [id] });
  const known = (await listKnowledge(id)).map(({ title }) => title);
  expect(known.sort()).toEqual(['Nova', 'Tea']);
  expect(await readFile(join(theirs().knowledgeDir(id), `${documentId}.md`), 'utf8')).toBe('Nova');
});

test('an import moves nothing unless the account has room for all companions', async () => {
  for (const scope of [SCOPE_LOCAL, SCOPE_LOCAL, account, account, account]) {
    await saveCharacter(testCompanion(), { scope });
  }
  setActiveScope(account);
  const { migratableCharacterIds: ids } = await peekProfile(SCOPE_LOCAL);
  expect(await localImportPartyFit(account, ids)).toEqual({
    count: 3,
    incoming: 3,
    limit: 4,
    fits: false,
  });
  expect(await importLocalProfileInto(account)).toMatchObject({ skipped: 'party_full' });
  expect(await listCharacters(SCOPE_LOCAL)).toHaveLength(3);
  await expect(importLocalProfileInto(SCOPE_LOCAL)).rejects.toThrow('refusing');
  setActiveScope(SCOPE_LOCAL);
  await expect(importLocalProfileInto(account)).rejects.toThrow('active scope');
});

test('companions of a deleted account become local, and can move to another account', async () => {
  const { id } = testCompanion();
  await befriend(account, id, 'Nova', 1);
  await patchCharacter(
    id,
    (it) => ({ ...it, owner: account, shared: true, cloud_updated_at: '2026-01-01T00:00:00Z' }),
    { scope: account },
  );
  await put(theirs().apiKeyPath(), 'secret');
  await noteDeleted(account);
  await moveCompanionsOfDeleted();
  expect(existsSync(theirs().profileRoot())).toBe(false);
  expect(await getCharacter(id)).toMatchObject({
    owner: null,
    cloud_updated_at: null,
    // The companion was only public in the deleted account.
    shared: false,
  });
  expect(await readFile(join(local().memoryDir(id), 'chat.jsonl'), 'utf8')).toContain('Nova');

  setActiveScope(account);
  await moveCompanionsOfDeleted();
  expect(await importLocalProfileInto(account)).toMatchObject({ imported: [id] });
  expect(await getCharacter(id)).toMatchObject({ name: 'Nova', owner: account });
});

/** Leaves an account whose sign-in has ended, together with its companions. */
async function leave(id: string): Promise<void> {
  setActiveScope(SCOPE_LOCAL);
  const lapsed = { id, email: '', emailVerified: true, createdAt: '' };
  setAuthState({ kind: 'local', lapsed });
  await leaveAccount();
}

test('a companion has an id of her own in each account, and her latest state everywhere', async () => {
  const { id } = testCompanion();
  await befriend(account, id, 'Nova', 1);
  const model = (scope: string, id: string) => join(pathsOf(scope).avatarsDir(id), AVATAR_MANIFEST);
  await put(model(account, id), '{"name": "her model"}');
  const edited_at = { shared: '2026-01-01T00:00:00.000Z' };
  const asOwn = {
    portrait_image: `${id}.png`,
    owner: account,
    public_id: 'NOVA',
    shared: true,
    edited_at,
  };
  await patchCharacter(id, (it) => ({ ...it, ...asOwn }), { scope: account });
  await leave(account);

  setActiveScope(other);
  expect(await importLocalProfileInto(other)).toMatchObject({ imported: [id] });
  const [theirs] = await listCharacters();
  const newId = theirs?.id ?? '';
  expect(newId).not.toBe(id);
  expect(theirs).toMatchObject({ owner: other, public_id: null, portrait_image: `${newId}.png` });
  expect(await readFile(pathsOf(other).portraitPath(newId), 'utf8')).toBe('Nova');
  expect(await readObject(model(other, newId))).toEqual({ name: 'her model' });
  await patchCharacter(newId, (it) => ({ ...it, name: 'Nova of the other account' }));
  await leave(other);

  setActiveScope(account);
  await importLocalProfileInto(account);
  const [back] = await listCharacters();
  expect(back).toMatchObject({
    id,
    name: 'Nova of the other account',
    owner: account,
    public_id: 'NOVA',
  });
  // Her page said that she was private, so the new name must not become public.
  expect(back?.edited_at?.shared).toBe(back?.edited_at?.name);
  expect(await readFile(join(pathsOf(account).memoryDir(id), 'chat.jsonl'), 'utf8')).toContain(
    'Nova',
  );
});

test('a companion whom an earlier version left with the id of another account gets her own', async () => {
  const { id } = testCompanion();
  await befriend(other, id, 'Nova', 1);
  await patchCharacter(id, (it) => ({ ...it, owner: other }), { scope: other });
  setActiveScope(other);
  await giveOwnIds();
  expect(await listCharacters()).toMatchObject([{ id }]);
  // The account that she came from has exchanged her portrait with the cloud.
  await put(`${theirs().portraitPath(id)}.uploaded.json`, '{}');
  await giveOwnIds();
  const [companion] = await listCharacters();
  expect(companion).toMatchObject({ name: 'Nova', owner: other });
  expect(companion?.id).not.toBe(id);
  await giveOwnIds();
  expect(await listCharacters()).toEqual([companion]);
});

test('the profile of a deleted account stays until all its companions could be read', async () => {
  const { id } = testCompanion();
  await put(theirs().indexPath(), JSON.stringify({ version: 1, order: [id] }));
  await put(theirs().characterPath(id), '{"name": "No');
  await noteDeleted(account);
  await moveCompanionsOfDeleted();
  expect(existsSync(theirs().characterPath(id))).toBe(true);

  await put(theirs().characterPath(id), JSON.stringify(testCompanion({ id })));
  await moveCompanionsOfDeleted();
  expect(await getCharacter(id)).not.toBeNull();
  expect(existsSync(theirs().profileRoot())).toBe(false);
});

test('an account is offered the import once', async () => {
  expect(await wasLocalImportOffered(account)).toBe(false);
  await markLocalImportOffered(account.toUpperCase(), new Date(0));
  await markLocalImportOffered(account);
  expect(await wasLocalImportOffered(account)).toBe(true);
  expect(await wasLocalImportOffered(SCOPE_LOCAL)).toBe(true);
});
