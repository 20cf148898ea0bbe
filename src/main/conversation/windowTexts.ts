import { DICTIONARIES } from '#shared/i18n/dictionaries';
import type { UiLanguage } from '#shared/i18n/languages';

/**
 * Returns a function for texts about the program. It translates the names of buttons and screens,
 * which are in double quotes, into the user's language.
 */
export async function windowTextsIn(
  language: UiLanguage = 'en',
): Promise<(told: string) => string> {
  if (language === 'en') return (told) => told;
  const { default: dictionary } = await DICTIONARIES[language]();
  return (told) =>
    told.replace(/"([^"]+)"/g, (quoted, text) => {
      const shown = dictionary[text];
      return shown ? `"${shown}"` : quoted;
    });
}
