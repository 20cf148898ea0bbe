import { uiLanguageForLocale } from '#shared/i18n/languages';
import { loadConfig, updateConfig } from '../config/store';
import { systemLanguage } from '../config/systemLanguage';
import { getActiveScope, SCOPE_LOCAL } from '../profile/scope';

/**
 * Keeps the interface's language after a sign-out. After a sign-in, an account keeps its own, unless
 * the user has chosen another one since the last sign-out.
 */
export async function keepLanguage(previousScope: string): Promise<void> {
  const isSignIn = previousScope === SCOPE_LOCAL;
  if (!isSignIn && getActiveScope() !== SCOPE_LOCAL) return;
  const { ui_language, ui_language_chosen } = await loadConfig({ scope: previousScope });
  if (!ui_language) return;
  await updateConfig((config) => {
    const isKept = isSignIn && config.ui_language && !ui_language_chosen;
    return isKept ? config : { ...config, ui_language, ui_language_chosen: undefined };
  });
  if (!isSignIn || !ui_language_chosen) return;
  await updateConfig((config) => ({ ...config, ui_language_chosen: undefined }), {
    scope: previousScope,
  });
}

/** Sets the interface's language to the system's if none is set. */
export async function applyLocaleDetection(): Promise<void> {
  try {
    if ((await loadConfig()).ui_language) return;
    // Use only the first preferred language, even if it is English.
    const detected = uiLanguageForLocale(systemLanguage());
    if (!detected) return;
    await updateConfig((config) => ({ ...config, ui_language: config.ui_language ?? detected }));
  } catch {
    // Stay in English, and try again at the next start.
  }
}
