import { afterEach, expect, test } from 'vitest';
import { useLangStore } from './lang';
import { commaList, nameList, percentage, quoted, withLabel } from './sentences';

afterEach(() => useLangStore.getState().setLang('en'));

test.each([
  ['en', 'a, b', 'a: b', 'Juk and Iris', '"Kez"', '40%'],
  ['zh', 'a，b', 'a：b', 'Juk 和 Iris', '“Kez”', '40%'],
  ['ja', 'a、b', 'a：b', 'Juk、Iris', '「Kez」', '40%'],
  ['es', 'a, b', 'a: b', 'Juk e Iris', '«Kez»', '40 %'],
] as const)(
  'writes lists, names, quotation marks and percentages in %s',
  async (language, ...written) => {
    await useLangStore.getState().setLang(language);
    const names = nameList(['Juk', 'Iris']);
    const short = [commaList('a', '', 'b'), withLabel('a', 'b')];
    expect([...short, names, quoted('Kez'), percentage(40)]).toEqual(written);
  },
);
