import { app } from 'electron';
import { expect, test, vi } from 'vitest';
import type { UiLanguage } from '#shared/i18n/languages';
import { loadConfig, updateConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { setActiveScope } from '../profile/scope';
import { applyLocaleDetection } from './localeDetect';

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

test.each<[name: string, language: UiLanguage | undefined]>([
  ['', 'ja'],
  ['Sam', undefined],
])(
  'after a sign-in in Japanese, the profile of "%s" is in %s',
  async (preferred_name, language) => {
    vi.spyOn(app, 'getPreferredSystemLanguages').mockReturnValue(['en-US']);
    await updateConfig((config) => ({ ...config, ui_language: 'ja' }));
    setActiveScope(crypto.randomUUID());
    await updateConfig((config) => ({ ...config, preferred_name }));
    await applyLocaleDetection();
    expect((await loadConfig()).ui_language).toBe(language);
  },
);
