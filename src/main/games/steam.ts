import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type Machine, macSupportDir, programDirs } from './machine';
import { registryValues } from './windowsRegistry';

// Finds Steam's games.

/** Steam's text format: quoted words, with braces around blocks. */
interface Block {
  [key: string]: string | Block;
}

function parseBlocks(text: string): Block {
  const tokens = text.match(/"(?:\\.|[^"\\])*"|[{}]/g) ?? [];
  const word = (token: string) => token.slice(1, -1).replace(/\\(["\\])/g, '$1');
  let at = 0;
  const read = (): Block => {
    const block: Block = {};
    while (at < tokens.length) {
      const token = tokens[at++] ?? '';
      if (token === '}') break;
      if (token === '{') continue;
      const next = tokens[at];
      if (next === undefined || next === '}') continue;
      at++;
      block[word(token)] = next === '{' ? read() : word(next);
    }
    return block;
  };
  return read();
}

interface Library {
  path: string;
  apps: string[];
}

export function parseLibraryFolders(text: string): Library[] {
  const top = parseBlocks(text);
  const table = top.libraryfolders ?? top.LibraryFolders ?? top;
  if (typeof table === 'string') return [];
  return Object.entries(table).flatMap(([key, value]): Library[] => {
    if (typeof value === 'string') return /^\d+$/.test(key) ? [{ path: value, apps: [] }] : [];
    const { path, apps } = value;
    if (typeof path !== 'string') return [];
    return [{ path, apps: typeof apps === 'object' ? Object.keys(apps) : [] }];
  });
}

function defaultRoots(machine: Machine): string[] {
  if (machine.platform === 'win32') return programDirs(machine).map((dir) => join(dir, 'Steam'));
  if (machine.platform === 'darwin') return [join(macSupportDir(machine), 'Steam')];
  return ['.steam/steam', '.local/share/Steam', '.steam/root'].map((dir) =>
    join(machine.home, dir),
  );
}

/** Returns Steam's library folders, those with this game first. */
export async function steamLibraries(machine: Machine, appId: number): Promise<string[]> {
  const [configured = ''] = await registryValues(machine, [
    ['HKEY_CURRENT_USER\\Software\\Valve\\Steam', 'SteamPath'],
  ]);
  const withGame: string[] = [];
  const others: string[] = [];
  for (const root of new Set([...(configured ? [configured] : []), ...defaultRoots(machine)])) {
    const file = join(root, 'steamapps', 'libraryfolders.vdf');
    const libraries = parseLibraryFolders(await readFile(file, 'utf8').catch(() => ''));
    for (const { path, apps } of libraries) {
      // The last library in the file counts first.
      if (apps.includes(`${appId}`)) withGame.unshift(path);
      else others.push(path);
    }
    others.push(root);
  }
  return [...new Set([...withGame, ...others])];
}

export const steamGameIn = (library: string, folder: string) =>
  join(library, 'steamapps', 'common', folder);
