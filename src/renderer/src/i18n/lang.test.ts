import { expect, test, vi } from 'vitest';
import { t, useLangStore } from './lang';

vi.mock('./dictionaries', () => ({
  DICTIONARIES: { zh: { 'Hello {name}': '你好，{name}', s: '' } },
}));

test('a text comes in the language of the page, in English where it has no translation', () => {
  expect(t('Hello {name}', { name: 'Juk' })).toBe('Hello Juk');
  useLangStore.getState().setLang('zh');
  expect(t('Hello {name}', { name: 'Juk' })).toBe('你好，Juk');
  expect(t('s')).toBe('');
  expect(t('Play')).toBe('Play');
});
