import { app } from 'electron';
import { expect, test, vi } from 'vitest';
import type { UiLanguage } from '#shared/i18n/languages';
import { saveConfigFromRenderer } from '../config/ownership';
import { loadConfig, updateConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { getActiveScope, SCOPE_LOCAL, setActiveScope } from '../profile/scope';
import { applyLocaleDetection, keepLanguage } from './localeDetect';

freshUserData();

test.each<[system: string[], set: UiLanguage | undefined, language: UiLanguage | undefined]>([
  [['pt-PT', 'en-GB'], undefined, 'pt-BR'],
  [['en-US', 'ja-JP'], undefined, undefined],
  [['ja-JP'], 'en', 'en'],
  [[], undefined, 'ru'],
])(
  'with the system in %j and the setting %s, the interface starts in %s',
  async (system, set, language) => {
    vi.spyOn(app, 'getPreferredSystemLanguages').mockReturnValue(system);
    vi.spyOn(app, 'getLocale').mockReturnValue('ru');
    if (set) await updateConfig((config) => ({ ...config, ui_language: set }));
    await applyLocaleDetection();
    expect((await loadConfig()).ui_language).toBe(language);
  },
);

test('a chosen language is kept through sign-ins and sign-outs', async () => {
  const choose = async (ui_language: UiLanguage) =>
    saveConfigFromRenderer({ ui_language }, getActiveScope());
  const open = async (scope: string) => {
    const previous = getActiveScope();
    setActiveScope(scope);
    await keepLanguage(previous);
    return (await loadConfig()).ui_language;
  };
  const [ana, sam] = [crypto.randomUUID(), crypto.randomUUID()];
  await choose('ja');
  expect(await open(ana)).toBe('ja');
  await choose('es');
  expect(await open(SCOPE_LOCAL)).toBe('es');
  expect(await open(sam)).toBe('es');
  await choose('ru');
  expect(await open(SCOPE_LOCAL)).toBe('ru');
  expect(await open(ana)).toBe('es');
  await open(SCOPE_LOCAL);
  await choose('it');
  expect(await open(ana)).toBe('it');
  await open(SCOPE_LOCAL);
  expect(await open(sam)).toBe('ru');
});
