import { once } from 'node:events';
import { readFileSync, rmSync, statSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { join } from 'node:path';
import { app, BrowserWindow } from 'electron';
import { z } from 'zod';
import { normalizeUiLanguage, type UiLanguage } from '#shared/i18n/languages';
import { parseText } from '#shared/json';
import { loadConfig } from '../../config/store';
import { paths } from '../../profile/paths';
import { settlesWithin } from '../../service/settlesWithin';
import { writeJson } from '../../storage/files';
import { onMainWindow } from '../../windows/mainWindow';
import { createSplashWindow } from '../../windows/splash';
import type { VelopackPaths } from './installPaths';
import { log } from './log';
import { overlayShown, prepareOverlay } from './overlay';
import type { LocalUpdate } from './ready';
import { updateScreenTexts } from './screenTexts';
import { startApply } from './updateTool';

const SPLASH_MS = 1000;
const LAST_SPLASH_MS = 15_000;
const NOTE_MAX_AGE_MS = 10 * 60_000;

/** The texts for the next start, which shows whether the update succeeded. */
const noteFile = () => join(paths.userData(), 'update-splash.json');
const NoteSchema = z.object({ target: z.string(), updating: z.string(), error: z.string() });

export async function interfaceLanguage(): Promise<UiLanguage> {
  const config = await loadConfig().catch(() => null);
  return normalizeUiLanguage(config?.ui_language);
}

/**
 * Replaces the program's windows by the update screen, and starts the update tool. The tool keeps
 * the screen open while the program is closed. Afterwards the caller must quit. If the tool doesn't
 * start, shows the windows again and returns false.
 */
export async function launchApplyWithScreen(
  install: VelopackPaths,
  { packagePath, version }: LocalUpdate,
): Promise<boolean> {
  const language = await interfaceLanguage();
  const { updating = '', error = '' } = updateScreenTexts(language);
  const splash = await createSplashWindow(updating);
  if (splash) await settlesWithin(once(splash, 'show'), SPLASH_MS);
  const hidden = BrowserWindow.getAllWindows().filter((it) => it !== splash && it.isVisible());
  for (const window of hidden) window.hide();
  try {
    const overlay = splash !== null && (await prepareOverlay(install.overlayDir, splash, language));
    await writeJson(noteFile(), { target: version, updating, error }).catch(() => {});
    startApply(install, { packagePath, restart: true, overlay });
    log(`apply ${version} with restart, overlay=${overlay ? 'yes' : 'no'}`);
    if (overlay) await overlayShown(install.overlayDir);
    return true;
  } catch (error) {
    log(`update screen failed: ${(error as Error).message}`);
    await rm(noteFile(), { force: true }).catch(() => {});
    const restorable = hidden.filter((window) => !window.isDestroyed());
    for (const window of restorable) window.show();
    // Keep the splash until there is another window: the shell quits after the last one closes.
    if (restorable.length > 0) splash?.destroy();
    else app.once('browser-window-created', () => splash?.destroy());
    return false;
  }
}

/** Returns the text about the update before this start, or `null` if there was none. */
function statusOfUpdate(): string | null {
  try {
    const age = Date.now() - statSync(noteFile()).mtimeMs;
    const text = readFileSync(noteFile(), 'utf8');
    rmSync(noteFile());
    if (age > NOTE_MAX_AGE_MS) return null;
    const note = NoteSchema.parse(parseText(text));
    return note.target === app.getVersion() ? note.updating : note.error;
  } catch {
    return null;
  }
}

/** Keeps the update screen open after the update, until the main window appears. */
export async function endUpdateScreen(): Promise<void> {
  const status = statusOfUpdate();
  const splash = status ? await createSplashWindow(status) : null;
  if (!splash) return;
  const close = () => splash.destroy();
  const timeout = setTimeout(close, LAST_SPLASH_MS);
  splash.once('closed', () => clearTimeout(timeout));
  onMainWindow((window) => window.once('show', close));
}
