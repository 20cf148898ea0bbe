import { access, readdir } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { app } from 'electron';
import { codeOf } from '#shared/codedError';
import { logger } from '../service/log';

/** What the folders of programs depend on. */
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

/** How a path is compared: most Windows and Mac disks take no notice of capitals. */
export function comparablePath(path: string, platform: NodeJS.Platform = process.platform): string {
  const plain = resolve(path).replace(/[/\\]+$/, '');
  return platform === 'linux' ? plain : plain.toLowerCase();
}

/** Both folders that 32-bit and 64-bit programs are installed to on Windows. */
export const programDirs = ({ env }: Machine): string[] =>
  [env['ProgramFiles(x86)'], env.ProgramFiles].flatMap((folder) => folder || []);

/** `mode` asks for more, as whether it can be run. */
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

/** The names in a folder; none where it isn't there or can't be listed. */
export async function namesIn(folder: string): Promise<string[]> {
  try {
    return await readdir(folder);
  } catch (error) {
    const code = codeOf(error);
    if (code !== 'ENOENT') logger.warn(`a game's folder can't be listed (${code})`);
    return [];
  }
}
