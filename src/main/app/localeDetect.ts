import { app } from 'electron';
import { uiLanguageForLocale } from '#shared/i18n/languages';
import { loadConfig, updateConfig } from '../config/store';
import { SCOPE_LOCAL } from '../profile/scope';

/**
 * Gives a first run the system's own language, as long as nothing has set the interface's, and an
 * account that is new on this computer the one in which its user has just signed in.
 */
export async function applyLocaleDetection(): Promise<void> {
  try {
    const { ui_language, preferred_name } = await loadConfig();
    if (ui_language) return;
    const signIn = preferred_name ? undefined : await loadConfig({ scope: SCOPE_LOCAL });
    // Somebody whose first language is English wants English, whatever comes second.
    const [locale = app.getLocale()] = app.getPreferredSystemLanguages();
    const detected = signIn?.ui_language ?? uiLanguageForLocale(locale);
    if (!detected) return;
    await updateConfig((config) => ({ ...config, ui_language: config.ui_language ?? detected }));
  } catch {
    // The interface stays English, and the next start tries again.
  }
}
