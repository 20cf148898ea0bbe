import { existsSync, readFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { velopackLog } from '../velopack/log';

export const log = (line: string): void => velopackLog(`[migration] ${line}`);

/** What the older Windows installer leaves beside the program. */
export const NSIS_UNINSTALLER = 'Uninstall Kez.exe';

export interface NsisInstall {
  dir: string;
  /** For all users of the computer, which this one may not change. */
  perMachine: boolean;
}

const plain = (path: string) => path.replaceAll('\\', '/').replace(/\/+$/, '').toLowerCase();

/** As Windows compares them. */
export const isWithin = (folder: string, path: string): boolean =>
  plain(path).startsWith(`${plain(folder)}/`);

export const isOrHolds = (folder: string, path: string): boolean =>
  isWithin(folder, path) || plain(folder) === plain(path);

/** Where the new installer puts the program; undefined where this user has no place for it. */
export function newRoot(): string | undefined {
  const { LOCALAPPDATA } = process.env;
  return LOCALAPPDATA && join(LOCALAPPDATA, 'Kez');
}

/** The older installer's copy that a program belongs to. */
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

/** What is to be started of the new install; null where there is none. */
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
