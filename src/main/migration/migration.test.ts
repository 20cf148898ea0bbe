import { mkdir, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS, DEFAULT_CHARACTERS_OWNER } from '#shared/builtIns';
import { getCharacter, listCharacters } from '../companions/characters';
import { ensureJuk } from '../companions/juk';
import { companionsHaveIds } from '../companions/legacyShape';
import { loadConfig, updateConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { setActiveScope, userDataRoot } from '../profile/scope';
import { logger } from '../service/log';
import { renameWithRetry } from '../storage/durable';
import { runDefaultsToWorldMigration } from './defaultsToWorld';
import { migrateGlobalToProfile } from './partition';
import { runUuidRenameMigration } from './uuidRename';

vi.mock('../storage/durable', { spy: true });

const OWN = '00000000-0000-4000-8000-000000000001';
const ACCOUNT = '0f8fad5b-d9cb-469f-a165-70867728950e';
const { juk, vido, zidu } = DEFAULT_CHARACTER_UUIDS;

freshUserData();

async function put(path: string, content: string | object): Promise<void> {
  const file = join(userDataRoot(), path);
  await mkdir(dirname(file), { recursive: true });
  await writeFile(file, typeof content === 'string' ? content : JSON.stringify(content));
}

const oldCompanion = (id: string, more = {}) => ({
  id,
  name: id,
  persona: { source: 'Likes tea.' },
  created: '2024-01-01T00:00:00.000Z',
  ...more,
});

/** Creates the files of an installation of the first builds. */
async function oldInstallation(): Promise<void> {
  await put('characters/index.json', { version: 1, order: ['mira', OWN, 'vido', 'gone'] });
  await put('characters/mira.json', {
    ...oldCompanion('mira'),
    portrait_image: `data:image/jpeg;base64,${btoa('a face')}`,
  });
  await put(`characters/${OWN}.json`, oldCompanion(OWN));
  await put('characters/vido.json', oldCompanion('vido', { is_default: true }));
  await put('memory/mira/chat.jsonl', 'hello');
  await put('skins/mira.png', 'a skin');
  await put('defaults-seeded.json', { ids: ['juk', 'vido', 'mira'] });
}

async function start(): Promise<void> {
  await migrateGlobalToProfile();
  await runUuidRenameMigration().catch((error) => logger.warn(error.message));
  await runDefaultsToWorldMigration().catch((error) => logger.warn(error.message));
  await ensureJuk();
}

const names = async () => (await listCharacters()).map(({ name }) => name);

test('companions of the first builds are migrated with all their data', async () => {
  await oldInstallation();
  await start();

  expect(await names()).toEqual(['mira', OWN, 'vido']);
  const [mira] = await listCharacters();
  const id = mira?.id ?? '';
  expect(mira).toMatchObject({ slug: 'mira', portrait_image: `${id}.png` });
  expect(await readFile(paths.portraitPath(id), 'utf8')).toBe('a face');
  expect(await readFile(paths.skinPngPath(id), 'utf8')).toBe('a skin');
  expect(await readFile(join(paths.memoryDir(id), 'chat.jsonl'), 'utf8')).toBe('hello');

  expect(await getCharacter(vido)).toMatchObject({
    is_default: false,
    owner: DEFAULT_CHARACTERS_OWNER,
  });
  expect(await loadConfig()).toMatchObject({ added_default_ids: [], added_world_ids: [vido] });
  const stored = async (path: string) => JSON.parse(await readFile(path, 'utf8'));
  expect(await stored(paths.indexPath())).toEqual({ version: 1, order: [id, OWN, vido] });
  expect(await stored(paths.defaultsSeededPath())).toEqual({ version: 1, ids: [juk, vido, id] });
  // The user had deleted this companion.
  expect(await getCharacter(juk)).toBeNull();
});

test('an incomplete migration is finished at the next start, even with another account', async () => {
  await oldInstallation();
  vi.mocked(renameWithRetry).mockImplementation(async (from, to) => {
    if (from.endsWith('mira')) throw new Error('busy');
    await rename(from, to);
  });
  // A folder in place of the companion's file makes it unreadable.
  await put('characters/rex.json/busy', '');
  await start();
  expect(companionsHaveIds()).toBe(false);
  expect(await names()).toEqual([OWN, 'vido']);
  const [portrait] = await readdir(paths.portraitsDir());

  vi.mocked(renameWithRetry).mockImplementation(rename);
  await rm(join(paths.charactersDir(), 'rex.json'), { recursive: true });
  await put('profiles/local/characters/rex.json', oldCompanion('rex'));
  setActiveScope(ACCOUNT);
  await start();
  setActiveScope();
  await start();
  expect(await names()).toEqual(['mira', OWN, 'vido', 'rex']);
  expect((await listCharacters())[0]?.portrait_image).toBe(portrait);
  expect(await readdir(paths.portraitsDir())).toEqual([portrait]);
  expect((await loadConfig()).added_world_ids).toEqual([vido]);
});

test('a built-in companion that is temporarily unreadable stays on the home screen', async () => {
  await start();
  await updateConfig((config) => ({
    ...config,
    added_defaults_backfilled: false,
    defaults_to_world_migrated: false,
  }));
  await put(`profiles/local/characters/${vido}.json/busy`, '');
  await put(`profiles/local/characters/${OWN}.json`, oldCompanion(OWN, { is_default: true }));
  await put(`profiles/local/characters/${zidu}.json`, oldCompanion(zidu, { is_default: true }));
  await start();
  // The unreadable companion doesn't block the others.
  const home = { added_default_ids: [OWN], added_world_ids: [juk, zidu] };
  expect(await loadConfig()).toMatchObject(home);
  await rm(paths.characterPath(vido), { recursive: true });
  await put(`profiles/local/characters/${vido}.json`, oldCompanion(vido, { is_default: true }));
  await start();
  expect((await loadConfig()).added_world_ids).toEqual([juk, zidu, vido]);
});

test('a converted copy keeps the user’s changes', async () => {
  await start();
  const stamp = { cloud_updated_at: '2025-01-01T00:00:00.000Z', shared: false };
  await put(`profiles/local/characters/${vido}.json`, oldCompanion(vido, { ...stamp, owner: OWN }));
  await start();
  expect(await getCharacter(vido)).toMatchObject({ ...stamp, owner: DEFAULT_CHARACTERS_OWNER });

  const portrait = { portrait_image: './vido.png' };
  await put(
    `profiles/local/characters/${vido}.json`,
    oldCompanion(vido, { ...stamp, ...portrait }),
  );
  await start();
  expect(await getCharacter(vido)).toMatchObject({ portrait_image: null, cloud_updated_at: null });
});
