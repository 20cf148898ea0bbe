import { uiLanguageForLocale } from '#shared/i18n/languages';
import { loadConfig, updateConfig } from '../config/store';
import { systemLanguage } from '../config/systemLanguage';
import { SCOPE_LOCAL } from '../profile/scope';

/**
 * Sets the interface's language if none is set. A first run uses the system's. An account that is
 * new on this computer uses the one from the sign-in.
 */
export async function applyLocaleDetection(): Promise<void> {
  try {
    const { ui_language, preferred_name } = await loadConfig();
    if (ui_language) return;
    const signIn = preferred_name ? undefined : await loadConfig({ scope: SCOPE_LOCAL });
    // Use only the first preferred language, even if it is English.
    const detected = signIn?.ui_language ?? uiLanguageForLocale(systemLanguage());
    if (!detected) return;
    await updateConfig((config) => ({ ...config, ui_language: config.ui_language ?? detected }));
  } catch {
    // Stay in English, and try again at the next start.
  }
}
