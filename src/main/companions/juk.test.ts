import { beforeEach, expect, test, vi } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { CharacterSchema } from '#shared/character';
import { countsAsHomeSlot } from '#shared/homeSlots';
import { logger } from '../app/log';
import { loadConfig } from '../config/store';
import { runUuidRenameMigration } from '../migration/uuidRename';
import { freshUserData } from '../profile/freshUserData';
import { migrateGlobalToProfile } from '../profile/partition';
import { listCharacters, saveCharacter } from './characters';
import { ensureJuk } from './juk';
import { deleteCharacter } from './removal';

freshUserData();
beforeEach(async () => {
  vi.spyOn(logger, 'info').mockReturnValue();
  await migrateGlobalToProfile();
  await runUuidRenameMigration();
});

const onHome = async () => {
  const { added_default_ids, added_world_ids } = await loadConfig();
  const slots = {
    currentUserId: null,
    addedDefaultIds: new Set(added_default_ids),
    addedWorldIds: new Set(added_world_ids),
  };
  return (await listCharacters()).filter((it) => countsAsHomeSlot(it, slots)).map(({ id }) => id);
};

test('a new profile finds Juk at home, once', async () => {
  await ensureJuk();
  await ensureJuk();
  expect(await onHome()).toEqual([DEFAULT_CHARACTER_UUIDS.juk]);
  await deleteCharacter(DEFAULT_CHARACTER_UUIDS.juk);
  await ensureJuk();
  expect(await onHome()).toEqual([]);
});

test('a profile with companions of its own stays as it is', async () => {
  const own = CharacterSchema.parse({
    id: '00000000-0000-4000-8000-000000000001',
    name: 'Own',
    persona: { source: 'Likes tea.' },
    created: '2025-01-01T00:00:00.000Z',
  });
  await saveCharacter(own);
  await ensureJuk();
  await deleteCharacter(own.id);
  await ensureJuk();
  expect(await onHome()).toEqual([]);
});
