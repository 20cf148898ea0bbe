import { expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import { listCharacters } from '../companions/characters';
import { loadConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { SCOPE_LOCAL, setActiveScope } from '../profile/scope';
import { addPlaytimeMs, backfillTotalPlaytimeOnce } from './playtime';

const account = '0f8fad5b-d9cb-469f-a165-70867728950e';

vi.mock('../companions/characters', { spy: true });
freshUserData();

test('playtime counts in the profile where the game was played', async () => {
  for (const ms of [1500.4, 1500.5, 0, -5, Number.NaN, Number.POSITIVE_INFINITY]) {
    await addPlaytimeMs(ms);
  }
  setActiveScope(account);
  await addPlaytimeMs(9, SCOPE_LOCAL);
  expect((await loadConfig()).total_playtime_ms).toBe(0);
  setActiveScope(SCOPE_LOCAL);
  expect((await loadConfig()).total_playtime_ms).toBe(3010);
});

test('the total playtime starts once with that of the companions, and never shrinks', async () => {
  const total = async () => (await loadConfig()).total_playtime_ms;
  const backfill = (...times: number[]) => {
    const companions = times.map((playtime_ms) => ({ playtime_ms }) as Character);
    vi.mocked(listCharacters).mockResolvedValue(companions);
    return backfillTotalPlaytimeOnce();
  };
  await addPlaytimeMs(400);
  vi.mocked(listCharacters).mockRejectedValueOnce(new Error('no list'));
  await backfillTotalPlaytimeOnce();
  expect(await total()).toBe(400);
  await backfill(1000, 0, 2500);
  expect(await total()).toBe(3500);
  await backfill(9000);
  expect(await total()).toBe(3500);

  setActiveScope(account);
  await addPlaytimeMs(5000);
  await backfill(3500);
  expect(await total()).toBe(5000);
});
