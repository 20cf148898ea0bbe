import { execFileSync } from 'node:child_process';
import { homedir, tmpdir } from 'node:os';
import { isAbsolute, join } from 'node:path';
import type { App } from 'electron';
import { manifest } from './appInfo';

type PathName = Parameters<App['getPath']>[0];

let name = manifest.productName ?? manifest.name ?? 'App';
const chosen = new Map<string, string>();

/** Returns one of the user's own folders, as set on the desktop. */
function userFolder(kind: string, usual: string): string {
  try {
    return execFileSync('xdg-user-dir', [kind], { encoding: 'utf8' }).trim();
  } catch {
    return join(homedir(), usual);
  }
}

const usual: Partial<Record<PathName, () => string>> = {
  home: homedir,
  appData: () => process.env.XDG_CONFIG_HOME || join(homedir(), '.config'),
  userData: () => join(getPath('appData'), name),
  sessionData: () => getPath('userData'),
  temp: tmpdir,
  exe: () => process.execPath,
  module: () => process.execPath,
  desktop: () => userFolder('DESKTOP', 'Desktop'),
  documents: () => userFolder('DOCUMENTS', 'Documents'),
  downloads: () => userFolder('DOWNLOAD', 'Downloads'),
  music: () => userFolder('MUSIC', 'Music'),
  pictures: () => userFolder('PICTURES', 'Pictures'),
  videos: () => userFolder('VIDEOS', 'Videos'),
  logs: () => join(getPath('userData'), 'logs'),
  crashDumps: () => join(getPath('userData'), 'Crashpad'),
};

export function getPath(which: PathName): string {
  const path = chosen.get(which) ?? usual[which]?.();
  if (path === undefined) throw new Error(`Failed to get '${which}' path`);
  return path;
}

export function setPath(which: string, path: string): void {
  if (!isAbsolute(path)) throw new Error('Path must be absolute');
  if (!(which in usual)) throw new Error(`Failed to set path: '${which}' is unknown`);
  chosen.set(which, path);
}

export const setName = (to: string): void => {
  name = to;
};
