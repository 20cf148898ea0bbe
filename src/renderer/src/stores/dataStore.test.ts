import { beforeEach, expect, test, vi } from 'vitest';
import { useDataStore } from './dataStore';

const main = vi.hoisted(() => ({ listCharacters: vi.fn(), getCharacter: vi.fn() }));
vi.mock('../link/kez', () => ({ kez: main }));

const juk = (name: string) => ({ id: 'juk', name });
const { loadCharacters, refreshCharacter, reset } = useDataStore.getState();
const names = () => useDataStore.getState().characters.map(({ name }) => name);

beforeEach(reset);

test('a listing from before a change does not undo it', async () => {
  let answer = (_: unknown) => {};
  const old = new Promise((resolve) => {
    answer = resolve;
  });
  main.listCharacters.mockReturnValueOnce(old).mockResolvedValueOnce([juk('new')]);
  const listing = loadCharacters();
  await refreshCharacter('juk');
  answer([juk('old')]);
  await listing;
  expect(names()).toEqual(['new']);
});

test('a companion of the last profile does not come along into the next', async () => {
  main.listCharacters.mockResolvedValue([]);
  await loadCharacters();
  main.getCharacter.mockResolvedValue(juk('of the last profile'));
  const refresh = refreshCharacter('juk');
  reset();
  await loadCharacters();
  await refresh;
  expect(names()).toEqual([]);
});

test('a companion that is gone leaves, one that can’t be read stays', async () => {
  main.listCharacters.mockResolvedValue([juk('Juk')]);
  await loadCharacters();
  main.getCharacter.mockRejectedValueOnce(new Error('EACCES'));
  await refreshCharacter('juk');
  expect(names()).toEqual(['Juk']);
  main.getCharacter.mockResolvedValueOnce(null);
  await refreshCharacter('juk');
  expect(names()).toEqual([]);
});
