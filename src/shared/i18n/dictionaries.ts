import type { Dictionary } from './dictionary';
import type { UiLanguage } from './languages';

/** The dictionary of each language. Loaded only when it is needed. */
export const DICTIONARIES: Readonly<
  Record<Exclude<UiLanguage, 'en'>, () => Promise<{ default: Dictionary }>>
> = {
  zh: () => import('./dictionaries/zh'),
  ja: () => import('./dictionaries/ja'),
  ru: () => import('./dictionaries/ru'),
  'pt-BR': () => import('./dictionaries/pt-BR'),
  es: () => import('./dictionaries/es'),
  it: () => import('./dictionaries/it'),
};
