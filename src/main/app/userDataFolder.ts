import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, dialog } from 'electron';
import { uiLanguageForLocale } from '#shared/i18n/languages';
import { LOCKED_FOLDER_COPY } from '#shared/i18n/mainTexts';
import { logger } from '../service/log';

/** Whether the program can write to its folder. If not, shows an error. */
export function canStoreUserData(folder: string): boolean {
  try {
    // Only this user may read the folder.
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    const probe = join(folder, `.probe-${process.pid}`);
    writeFileSync(probe, '');
    rmSync(probe);
    return true;
  } catch (error) {
    logger.error(`nothing can be stored: ${(error as Error).message}`);
    // `app.getLocale()` doesn't work before the shell is ready.
    const [locale] = app.getPreferredSystemLanguages();
    const { title, body } = LOCKED_FOLDER_COPY[uiLanguageForLocale(locale) ?? 'en'];
    dialog.showErrorBox(title, `${body}\n\n${folder}`);
    return false;
  }
}
