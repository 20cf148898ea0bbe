import { joinSentences } from '#shared/i18n/languages';
import { uiLanguage } from './lang';

/** Translated sentences as one text; some languages put no blank between them. */
export const sentences = (...all: readonly string[]): string =>
  all.reduce((text, next) => joinSentences(uiLanguage(), text, next), '');
