import { DICTIONARIES } from '#shared/i18n/dictionaries';
import type { UiLanguage } from '#shared/i18n/languages';

/**
 * Gives what companions are told of the program with the window's texts as the user reads them
 * there. They stand in double quotes.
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
