import { app } from 'electron';
import { uiLanguageForLocale } from '#shared/i18n/languages';
import { loadConfig, updateConfig } from '../config/store';

/** Gives a first run the system's own language, as long as nothing has set the interface's. */
export async function applyLocaleDetection(): Promise<void> {
  try {
    if ((await loadConfig()).ui_language) return;
    // Somebody whose first language is English wants English, whatever comes second.
    const [locale = app.getLocale()] = app.getPreferredSystemLanguages();
    const detected = uiLanguageForLocale(locale);
    if (!detected) return;
    await updateConfig((config) => ({ ...config, ui_language: config.ui_language ?? detected }));
  } catch {
    // The interface stays English, and the next start tries again.
  }
}
