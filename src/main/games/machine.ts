import { access, readdir } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { app } from 'electron';
import { codeOf } from '#shared/codedError';
import { logger } from '../service/log';

/** What the paths of programs depend on. */
export interface Machine {
  platform: NodeJS.Platform;
  home: string;
  env: Partial<Record<string, string>>;
}

export const thisMachine = (): Machine => ({
  platform: process.platform,
  home: app.getPath('home'),
  env: process.env,
});

export const roamingDir = ({ env, home }: Machine) =>
  env.APPDATA || join(home, 'AppData', 'Roaming');
export const localDir = ({ env, home }: Machine) =>
  env.LOCALAPPDATA || join(home, 'AppData', 'Local');
export const macSupportDir = ({ home }: Machine) => join(home, 'Library', 'Application Support');

/** Returns a path in a form to compare. Windows and macOS mostly ignore case. */
export function comparablePath(path: string, platform: NodeJS.Platform = process.platform): string {
  const absolute = resolve(path).replace(/[/\\]+$/, '');
  return platform === 'linux' ? absolute : absolute.toLowerCase();
}

/** The folders for 32-bit and 64-bit programs on Windows. */
export const programDirs = ({ env }: Machine): string[] =>
  [env['ProgramFiles(x86)'], env.ProgramFiles].flatMap((folder) => folder || []);

/** `mode` can check more than existence, such as `X_OK`. */
export const pathExists = (path: string, mode?: number): Promise<boolean> =>
  access(path, mode).then(
    () => true,
    () => false,
  );

export async function firstExisting(candidates: readonly string[]): Promise<string | undefined> {
  for (const path of candidates) if (await pathExists(path)) return path;
  return undefined;
}

export const anyExists = async (candidates: readonly string[]): Promise<boolean> =>
  (await firstExisting(candidates)) !== undefined;

/** Returns the names in a folder. A missing or unreadable folder has none. */
export async function namesIn(folder: string): Promise<string[]> {
  try {
    return await readdir(folder);
  } catch (error) {
    const code = codeOf(error);
    if (code !== 'ENOENT') logger.warn(`a game's folder can't be listed (${code})`);
    return [];
  }
}
