import { existsSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

/** The program's folder: the nearest one above this code that has a package.json. */
export const appFolder = ((): string => {
  let folder = import.meta.dirname;
  while (!existsSync(join(folder, 'package.json'))) {
    if (dirname(folder) === folder) return import.meta.dirname;
    folder = dirname(folder);
  }
  return folder;
})();

export const manifest: { name?: string; productName?: string; version?: string } = JSON.parse(
  readFileSync(join(appFolder, 'package.json'), 'utf8'),
);
