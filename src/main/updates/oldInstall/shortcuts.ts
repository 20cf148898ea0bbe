import { readdir } from 'node:fs/promises';
import { dirname, join, sep } from 'node:path';
import { app, shell } from 'electron';
import { isWithin, log } from './places';

const PINNED = 'Microsoft/Internet Explorer/Quick Launch/User Pinned';
/** How many levels of folders to search in the start menu. */
const MAX_DEPTH = 4;

/** Changes the user's shortcuts into a folder to another program. Returns how many were changed. */
export async function retargetPins(fromDir: string, target: string): Promise<number> {
  const { APPDATA } = process.env;
  const menus = ['TaskBar', 'StartMenu'].map((name) => `${PINNED}/${name}`);
  const folders = APPDATA
    ? [...menus, 'Microsoft/Windows/Start Menu/Programs'].map((menu) => join(APPDATA, menu))
    : [];
  const found = await Promise.all([
    shortcutsIn(app.getPath('desktop'), 0),
    ...folders.map((folder) => shortcutsIn(folder, MAX_DEPTH)),
  ]);
  const to = { target, cwd: dirname(target) };
  return found.flat().filter((link) => {
    try {
      if (!isWithin(fromDir, shell.readShortcutLink(link).target)) return false;
      return shell.writeShortcutLink(link, 'update', to);
    } catch (error) {
      log(`pin retarget failed: ${(error as Error).message}`);
      return false;
    }
  }).length;
}

async function shortcutsIn(folder: string, depth: number): Promise<string[]> {
  const files = await readdir(folder, { recursive: depth > 0 }).catch(() => []);
  return files
    .filter((file) => /\.lnk$/i.test(file) && file.split(sep).length <= depth + 1)
    .map((file) => join(folder, file));
}
