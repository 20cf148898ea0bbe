import { join } from 'node:path';
import { app, dialog } from 'electron';
import { normalizeUiLanguage } from '#shared/i18n/languages';
import { SAVE_COPY } from '#shared/i18n/mainTexts';
import { loadConfig } from '../../config/store';
import { fileNameOf } from '../../service/fileName';
import { writeFileDurable } from '../../storage/durable';
import { windowNamed } from '../../windows/named';
import { getCharacter } from '../characters';
import { readPortrait } from '../portraits/picture';

/**
 * Saves a companion's picture where the user chooses. Returns the path, or `null` if nothing was
 * saved.
 */
export async function exportPortrait(id: string): Promise<string | null> {
  const character = await getCharacter(id);
  const art = character && (await readPortrait(character));
  if (!art) return null;
  const { ui_language } = await loadConfig();
  const options = {
    defaultPath: join(desktopFolder(), `${fileNameOf(character.name, 'companion')}.png`),
    filters: [{ name: SAVE_COPY[normalizeUiLanguage(ui_language)].picture, extensions: ['png'] }],
  };
  const window = windowNamed('main');
  const { canceled, filePath } = await (window
    ? dialog.showSaveDialog(window, options)
    : dialog.showSaveDialog(options));
  if (canceled || !filePath) return null;
  // Photos are stored as JPEG or WebP, and some programs refuse those under the name of a PNG.
  const { default: sharp } = await import('sharp');
  await writeFileDurable(filePath, await sharp(art).png().toBuffer());
  return filePath;
}

function desktopFolder(): string {
  try {
    return app.getPath('desktop');
  } catch {
    return app.getPath('downloads');
  }
}
