import { existsSync, readFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { velopackLog } from '../velopack/log';

export const log = (line: string): void => velopackLog(`[migration] ${line}`);

/** The older Windows installer puts this file beside the program. */
export const NSIS_UNINSTALLER = 'Uninstall Kez.exe';

export interface NsisInstall {
  dir: string;
  /** Whether it is installed for all users. Then this user can't change it. */
  perMachine: boolean;
}

const normalize = (path: string) => path.replaceAll('\\', '/').replace(/\/+$/, '').toLowerCase();

/** Whether a folder contains a path. Compares like Windows, without case. */
export const isWithin = (folder: string, path: string): boolean =>
  normalize(path).startsWith(`${normalize(folder)}/`);

export const isOrHolds = (folder: string, path: string): boolean =>
  isWithin(folder, path) || normalize(folder) === normalize(path);

/** Returns the folder of the new installation, or undefined if the user has none for programs. */
export function newRoot(): string | undefined {
  const { LOCALAPPDATA } = process.env;
  return LOCALAPPDATA && join(LOCALAPPDATA, 'Kez');
}

/** Returns the installation of the older installer that a program belongs to. */
export function nsisInstallFor(execPath: string): NsisInstall | null {
  const dir = dirname(execPath);
  const root = newRoot();
  const isOld =
    existsSync(join(dir, NSIS_UNINSTALLER)) &&
    basename(dir).toLowerCase() !== 'current' &&
    !(root && isWithin(root, dir));
  if (!isOld) return null;
  const { ProgramFiles, ProgramW6432, 'ProgramFiles(x86)': x86 } = process.env;
  const shared = [ProgramFiles, ProgramW6432, x86];
  return { dir, perMachine: shared.some((folder) => folder && isWithin(folder, dir)) };
}

/** Returns the program of the new installation, or `null` if there is none. */
export function newProgram(): string | null {
  const root = newRoot();
  const programs = root ? [join(root, 'Kez.exe'), join(root, 'current/Kez.exe')] : [];
  return programs.find((program) => existsSync(program)) ?? null;
}

export function newVersion(): string | null {
  try {
    const manifest = readFileSync(join(newRoot() ?? '', 'current/sq.version'), 'utf8');
    return /<version>([^<]+)<\/version>/.exec(manifest)?.[1] ?? null;
  } catch {
    return null;
  }
}
