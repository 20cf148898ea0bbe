import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { app, dialog } from 'electron';
import { fetchPicture } from '../../hosted/pictures';
import { paths } from '../../profile/paths';
import { fileOf, INTERFACE_URL } from '../../windows/interface';
import { windowNamed } from '../../windows/named';
import { getCharacter } from '../characters';

/** Saves a companion's picture where the user wants it; null when there is none, or they don't. */
export async function exportPortrait(id: string): Promise<string | null> {
  const character = await getCharacter(id);
  const art = character?.portrait_image && (await readArt(character.portrait_image, id));
  if (!art) return null;
  const name = character.name.replace(/[^A-Za-z0-9]+/g, '-').replace(/^-|-$/g, '') || 'companion';
  const options = {
    defaultPath: join(desktopFolder(), `${name}.png`),
    filters: [{ name: 'PNG image', extensions: ['png'] }],
  };
  const window = windowNamed('main');
  const { canceled, filePath } = await (window
    ? dialog.showSaveDialog(window, options)
    : dialog.showSaveDialog(options));
  if (canceled || !filePath) return null;
  await writeFile(filePath, art);
  return filePath;
}

function desktopFolder(): string {
  try {
    return app.getPath('desktop');
  } catch {
    return app.getPath('downloads');
  }
}

/** The picture behind a reference: in the cloud, packaged with the program, or of the profile. */
async function readArt(reference: string, id: string): Promise<Buffer | null> {
  if (/^https?:\/\//i.test(reference)) return fetchPicture(reference);
  // References come from other users too: no packaged picture is outside its folder.
  const file = reference.includes('/')
    ? fileOf(new URL(reference, INTERFACE_URL).href)
    : paths.portraitPath(id);
  return file ? readFile(file).catch(() => null) : null;
}
