import { readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import {
  getCharacter,
  listCharacters,
  onCharacterSaved,
  patchCharacter,
  removeCharacter,
  saveCharacter,
} from './characters';
import { deleteCharacter } from './removal';
import { testCompanion } from './testCompanion';

freshUserData();

const idOf = (n: number) => `00000000-0000-4000-8000-00000000000${n}`;
const companion = (n: number) => testCompanion({ id: idOf(n), name: `Companion ${n}` });
const names = async () => (await listCharacters()).map(({ name }) => name);
const indexText = () => readFile(paths.indexPath(), 'utf8');

test('companions are listed in the order in which they were made', async () => {
  expect(await listCharacters()).toEqual([]);
  await Promise.all([3, 1, 2].map((n) => saveCharacter(companion(n))));
  const order = JSON.parse(await indexText()).order;
  await saveCharacter({ ...companion(1), name: 'Renamed' });
  expect((await listCharacters()).map(({ id }) => id)).toEqual(order);
  expect((await getCharacter(idOf(1)))?.name).toBe('Renamed');
});

test('companions missing from the index are added at its end', async () => {
  for (const n of [1, 2, 3]) await saveCharacter(companion(n));
  await writeFile(paths.indexPath(), JSON.stringify({ version: 1, order: [idOf(9), idOf(2)] }));
  expect(await names()).toEqual(['Companion 2', 'Companion 1', 'Companion 3']);
  const healed = await indexText();
  await listCharacters();
  expect(await indexText()).toBe(healed);

  await writeFile(paths.indexPath(), '{"ver');
  expect(await names()).toHaveLength(3);
});

test('a companion keeps what only a newer version of the program knows', async () => {
  await saveCharacter(companion(1));
  const stored = JSON.parse(await readFile(paths.characterPath(idOf(1)), 'utf8'));
  await writeFile(paths.characterPath(idOf(1)), JSON.stringify({ ...stored, birthday: 'May 4' }));
  await patchCharacter(idOf(1), (it) => ({ ...it, name: 'Renamed' }));
  expect(await getCharacter(idOf(1))).toMatchObject({ name: 'Renamed', birthday: 'May 4' });
});

test('invalid companion files are skipped, but never deleted', async () => {
  for (const n of [1, 2, 3]) await saveCharacter(companion(n));
  await writeFile(paths.characterPath(idOf(1)), '{"name": ');
  await rm(`${paths.characterPath(idOf(1))}.bak`);
  await writeFile(paths.characterPath(idOf(2)), '{"name":"Old","persona_prompt":"Likes tea."}');
  await expect(getCharacter(idOf(2))).rejects.toThrow('has legacy shape');
  expect(await names()).toEqual(['Companion 3']);
  expect((await readdir(paths.charactersDir())).sort()).toEqual([
    `${idOf(1)}.json`,
    `${idOf(2)}.json.bak`,
    `${idOf(2)}.json.legacy`,
    `${idOf(3)}.json`,
    `${idOf(3)}.json.bak`,
    'index.json',
  ]);
});

test('a damaged companion is restored from her last save', async () => {
  await saveCharacter(companion(1));
  await patchCharacter(idOf(1), (it) => ({ ...it, playtime_ms: 5 }));
  const path = paths.characterPath(idOf(1));
  for (const damage of ['', '{"name": ', '\0\0\0']) {
    await writeFile(path, damage);
    const play = (it: Character) => ({ ...it, playtime_ms: it.playtime_ms + 1 });
    const before = await Promise.all([getCharacter(idOf(1)), patchCharacter(idOf(1), play)]);
    expect(before.map((it) => it?.name)).toEqual(['Companion 1', 'Companion 1']);
    expect(await readFile(`${path}.damaged`, 'utf8')).toBe(damage);
  }
  expect(await getCharacter(idOf(1))).toMatchObject({ playtime_ms: 8 });
});

test('a companion whose file is missing is restored, but not a deleted one', async () => {
  for (const n of [1, 2]) await saveCharacter(companion(n));
  for (const file of [paths.characterPath(idOf(1)), paths.indexPath()]) await rm(file);
  expect((await names()).sort()).toEqual(['Companion 1', 'Companion 2']);
  await writeFile(`${paths.characterPath(idOf(1))}.bak`, '{"name": ');
  await rm(paths.characterPath(idOf(1)));
  expect(await getCharacter(idOf(1))).toBeNull();
  await removeCharacter(paths.characterPath(idOf(2)), paths.indexPath());
  expect(await names()).toEqual([]);
});

test('simultaneous changes all apply, and none after a deletion', async () => {
  const saved = vi.fn();
  await saveCharacter(companion(1));
  const end = onCharacterSaved(saved);
  const play = (it: Character) => ({ ...it, playtime_ms: it.playtime_ms + 1 });
  await Promise.all(Array.from({ length: 20 }, () => patchCharacter(idOf(1), play)));
  expect((await getCharacter(idOf(1)))?.playtime_ms).toBe(20);
  expect(saved).toHaveBeenCalledTimes(20);
  await expect(patchCharacter(idOf(1), (it) => ({ ...it, name: '' }))).rejects.toThrow();

  const patch = () => patchCharacter(idOf(1), play);
  await Promise.all([patch(), deleteCharacter(idOf(1)), patch()]);
  expect(await patch()).toBeNull();
  expect(await listCharacters()).toEqual([]);
  end();
});
