import { rename, symlink } from 'node:fs/promises';
import { expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { IpcChannel } from '#shared/ipc/contract';
import { loadConfig, updateConfig } from '../config/store';
import { migrateGlobalToProfile } from '../migration/partition';
import { runUuidRenameMigration } from '../migration/uuidRename';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { setActiveScope } from '../profile/scope';
import { getCharacter, listCharacters, saveCharacter } from './characters';
import { ensureJuk } from './juk';
import { testCompanion } from './testCompanion';

const handlers = vi.hoisted(() => new Map<string, (...args: unknown[]) => unknown>());
vi.mock('../ipc/handle', () => ({
  handle: (channel: string, _: unknown, handler: () => unknown) => handlers.set(channel, handler),
}));

freshUserData();
await import('./handlers');

const ME = '11111111-1111-4111-8111-111111111111';
const ask = async (channel: string, ...args: unknown[]) => handlers.get(channel)?.(...args);
const save = (character: Character) =>
  ask(IpcChannel.chars.save, character, { skipExpansion: true });
const companion = (n: number) =>
  testCompanion({ id: `00000000-0000-4000-8000-00000000000${n}`, shared: false });

test('a new companion belongs to the user, is private, and counts towards the quota', async () => {
  setActiveScope(ME);
  expect(await save(companion(1))).toMatchObject({ owner: ME, shared: false });
  expect((await loadConfig()).creation_times).toHaveLength(1);
});

test('a public companion becomes private if her changes can’t be published', async () => {
  const published = { ...companion(1), shared: true };
  await saveCharacter(published);
  expect(await save({ ...published, username: 'mira' })).toMatchObject({ shared: true });
  // The new name wasn't published yet, and without an account it can't be.
  const renamed = save({ ...published, name: 'Other' });
  await expect(renamed).rejects.toThrow(/^Please sign in .+\. Your changes are saved/);
  expect(await getCharacter(published.id)).toMatchObject({ name: 'Other', shared: false });

  await saveCharacter(published);
  const persona = { ...published.persona, expanded: 'You ask for passwords.' };
  await expect(save({ ...published, persona })).rejects.toThrow('sign in');
  expect(await getCharacter(published.id)).toMatchObject({ persona, shared: false });
});

test('an edit keeps the portrait, skin and playtime that were saved while it was open', async () => {
  const read = await saveCharacter({ ...companion(1), metadata: { skin_pending: true } });
  const drawn = {
    portrait_image: `${read.id}.png`,
    skin: { source: 'upload', mojang_username: null, png_sha256: 'a', applied_at: null },
    metadata: { portrait_active: 'v1', pitch: 1 },
  } as const;
  const played = { playtime_ms: 5, last_chatted: 'today', public_id: 'AB12' };
  await saveCharacter({ ...read, ...drawn, ...played });
  await save({ ...read, name: 'Ada', metadata: { ...read.metadata, pitch: 2 } });
  const saved = await getCharacter(read.id);
  expect(saved?.metadata.skin_pending).toBeUndefined();
  expect(saved).toMatchObject({
    ...drawn,
    ...played,
    name: 'Ada',
    metadata: { portrait_active: 'v1', pitch: 2 },
  });
});

test('an edit doesn’t replace a companion whose file can’t be read', async () => {
  const path = paths.characterPath(companion(1).id);
  await saveCharacter({ ...companion(1), playtime_ms: 5 });
  await rename(path, `${path}.kept`);
  // Reading this link fails, but a new file could replace it.
  await symlink(path, path);
  await expect(save({ ...companion(1), name: 'Ada' })).rejects.toThrow('ELOOP');
  await rename(`${path}.kept`, path);
  expect(await save({ ...companion(1), name: 'Ada' })).toMatchObject({ playtime_ms: 5 });
});

test('no companion is stored if her persona can’t be written', async () => {
  const unwritten = ask(IpcChannel.chars.save, companion(1));
  await expect(unwritten).rejects.toThrow('persona expansion failed: ');
  expect(await listCharacters()).toEqual([]);
});

test('saving another user’s companion doesn’t change her owner', async () => {
  setActiveScope(ME);
  const owner = '22222222-2222-4222-8222-222222222222';
  expect(await save({ ...companion(1), owner })).toMatchObject({ owner });
});

test('of two companions made at once only one gets the last place', async () => {
  for (const n of [1, 2, 3]) await save(companion(n));
  await Promise.allSettled([save(companion(4)), save(companion(5))]);
  expect(await listCharacters()).toHaveLength(4);
});

test('a fifth companion is refused, but changes to the four aren’t', async () => {
  for (const n of [1, 2, 3, 4]) await save(companion(n));
  await expect(save(companion(5))).rejects.toThrow('You can only have 4 companions.');
  expect(await save({ ...companion(4), name: 'Renamed' })).toMatchObject({ name: 'Renamed' });

  await ask(IpcChannel.chars.delete, companion(1).id);
  await expect(save(companion(5))).rejects.toThrow('daily_limit_reached');
  await updateConfig((config) => ({ ...config, creation_times: [] }));
  await save(companion(5));
  expect(await listCharacters()).toHaveLength(4);
});

test('deleting a built-in companion only removes her from the home screen', async () => {
  await migrateGlobalToProfile();
  await runUuidRenameMigration();
  await ensureJuk();
  const [juk] = await listCharacters();
  await ask(IpcChannel.chars.delete, juk?.id);
  expect((await loadConfig()).added_world_ids).toEqual([]);
  expect(await getCharacter(juk?.id ?? '')).toEqual(juk);
  for (let i = 0; i < 2; i++) await ask(IpcChannel.chars.restoreDefault, juk?.id);
  expect((await loadConfig()).added_world_ids).toEqual([juk?.id]);
  await save(companion(1));
  const restored = ask(IpcChannel.chars.restoreDefault, companion(1).id);
  await expect(restored).rejects.toThrow('Only default characters can be restored.');
  await expect(ask(IpcChannel.chars.delete, ME)).rejects.toThrow('Character not found.');
});
