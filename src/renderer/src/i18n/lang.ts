import { useCallback } from 'react';
import { create } from 'zustand';
import { DICTIONARIES } from '#shared/i18n/dictionaries';
import type { Dictionary } from '#shared/i18n/dictionary';
import { formatMessage, type MessageParams } from '#shared/i18n/format';
import { documentLanguage, type UiLanguage, uiLocaleTag } from '#shared/i18n/languages';
import type { EnglishText } from '#shared/i18n/message';

/**
 * Translates an English text into the interface's language. `formatMessage` describes the
 * parameters.
 */
export type Translate = <S extends string>(en: EnglishText<S>, params?: MessageParams) => string;

interface LangState {
  lang: UiLanguage;
  /** The texts of the language. English ones are in the code. */
  dictionary: Dictionary;
  /** Changes the language after its texts are loaded. */
  setLang(lang: UiLanguage): Promise<void>;
}

let requestedLanguage: UiLanguage = 'en';

/** The interface language of this page. */
export const useLangStore = create<LangState>()((set) => ({
  lang: 'en',
  dictionary: {},
  async setLang(lang) {
    requestedLanguage = lang;
    const dictionary = lang === 'en' ? {} : (await DICTIONARIES[lang]()).default;
    if (lang !== requestedLanguage) return;
    if (typeof document !== 'undefined') document.documentElement.lang = documentLanguage(lang);
    set({ lang, dictionary });
  },
}));

function translate({ lang, dictionary }: LangState, en: string, params?: MessageParams): string {
  return formatMessage(dictionary[en] ?? en, params, lang);
}

/** Translates into the current language, for event handlers and code outside components. */
export const t: Translate = (en, params) => translate(useLangStore.getState(), en, params);

/** Returns a function that translates for a component, and renders it after a language change. */
export function useT(): Translate {
  const language = useLangStore();
  return useCallback<Translate>((en, params) => translate(language, en, params), [language]);
}

export const uiLanguage = (): UiLanguage => useLangStore.getState().lang;

/** Returns the tag for formatting dates and numbers. */
export const uiLocale = (): string => uiLocaleTag(uiLanguage());
