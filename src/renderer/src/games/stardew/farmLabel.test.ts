import { afterEach, expect, test } from 'vitest';
import { useLangStore } from '../../i18n/lang';
import { farmLabel } from './farmLabel';

afterEach(() => useLangStore.getState().setLang('en'));

test.each([
  ['en', 'Clover Farm, spring 3'],
  ['ru', '«Clover», весна, день 3'],
  ['ja', 'Clover牧場、春3日'],
] as const)('describes the open farm in %s', async (language, label) => {
  await useLangStore.getState().setLang(language);
  const farm = { farmName: 'Clover', season: 'spring', day: 3 };
  expect(farmLabel({ game: 'stardew', kind: 'open', ...farm })).toBe(label);
});
