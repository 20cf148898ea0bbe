import { app } from 'electron';

/**
 * Returns the user's preferred language in the system, such as "de-AT". `app.getLocale()` and pages
 * only know languages of the interface: the installed program lacks Chromium's texts for others.
 */
export const systemLanguage = (): string => app.getPreferredSystemLanguages()[0] ?? app.getLocale();
