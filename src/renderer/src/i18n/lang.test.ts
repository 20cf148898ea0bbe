import { expect, test, vi } from 'vitest';
import { t, useLangStore } from './lang';

const late = vi.hoisted(() => ({ arrive: () => {} }));
vi.mock('#shared/i18n/dictionaries', () => ({
  DICTIONARIES: {
    zh: async () => ({ default: { 'Hello {name}': '你好，{name}', s: '' } }),
    ja: () =>
      new Promise((resolve) => {
        late.arrive = () => resolve({ default: { 'Hello {name}': 'こんにちは、{name}' } });
      }),
  },
}));

test('a text comes in the language of the page, in English where it has no translation', async () => {
  const { setLang } = useLangStore.getState();
  expect(t('Hello {name}', { name: 'Juk' })).toBe('Hello Juk');
  const overtaken = setLang('ja');
  await setLang('zh');
  late.arrive();
  await overtaken;
  expect(t('Hello {name}', { name: 'Juk' })).toBe('你好，Juk');
  expect(t('s')).toBe('');
  expect(t('Play')).toBe('Play');
});
