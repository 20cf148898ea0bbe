import { useCallback } from 'react';
import { create } from 'zustand';
import { formatMessage, type MessageParams } from '#shared/i18n/format';
import { documentLanguage, type UiLanguage, uiLocaleTag } from '#shared/i18n/languages';
import type { EnglishText } from '#shared/i18n/message';
import { DICTIONARIES } from './dictionaries';

/** Gives an English text in the interface's language; see `formatMessage` for the parameters. */
export type Translate = <S extends string>(en: EnglishText<S>, params?: MessageParams) => string;

interface LangState {
  lang: UiLanguage;
  setLang(lang: UiLanguage): void;
}

/** The interface language of this page. */
export const useLangStore = create<LangState>()((set) => ({
  lang: 'en',
  setLang(lang) {
    if (typeof document !== 'undefined') document.documentElement.lang = documentLanguage(lang);
    set({ lang });
  },
}));

function translate(lang: UiLanguage, en: string, params?: MessageParams): string {
  const translated = lang === 'en' ? undefined : DICTIONARIES[lang][en];
  return formatMessage(translated ?? en, params, lang);
}

/** Translates into the language of this moment: for event handlers and code outside components. */
export const t: Translate = (en, params) => translate(uiLanguage(), en, params);

/** Translates for a component, which is drawn again when the language changes. */
export function useT(): Translate {
  const lang = useLangStore((state) => state.lang);
  return useCallback<Translate>((en, params) => translate(lang, en, params), [lang]);
}

export const uiLanguage = (): UiLanguage => useLangStore.getState().lang;

/** The tag for formatting dates and numbers. */
export const uiLocale = (): string => uiLocaleTag(uiLanguage());
