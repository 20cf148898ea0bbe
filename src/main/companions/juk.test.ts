import { writeFile } from 'node:fs/promises';
import { beforeEach, expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { countsAsHomeSlot } from '#shared/homeSlots';
import { loadConfig } from '../config/store';
import { migrateGlobalToProfile } from '../migration/partition';
import { runUuidRenameMigration } from '../migration/uuidRename';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { listCharacters, saveCharacter } from './characters';
import { ensureJuk } from './juk';
import { deleteCharacter } from './removal';
import { testCompanion } from './testCompanion';

freshUserData();
beforeEach(async () => {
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

test('Juk is added to a new profile once', async () => {
  await ensureJuk();
  await ensureJuk();
  expect(await onHome()).toEqual([DEFAULT_CHARACTER_UUIDS.juk]);
  await deleteCharacter(DEFAULT_CHARACTER_UUIDS.juk);
  await ensureJuk();
  expect(await onHome()).toEqual([]);
});

test('a damaged file of Juk is replaced by the built-in version', async () => {
  await ensureJuk();
  const [juk] = await listCharacters();
  const path = paths.characterPath(DEFAULT_CHARACTER_UUIDS.juk);
  for (const file of [path, `${path}.bak`]) await writeFile(file, '{"na');
  await ensureJuk();
  expect(await listCharacters()).toMatchObject([{ persona: juk?.persona }]);
});

test('Juk isn’t added to a profile that has companions', async () => {
  const own = await saveCharacter(testCompanion());
  await ensureJuk();
  await deleteCharacter(own.id);
  await ensureJuk();
  expect(await onHome()).toEqual([]);
});
