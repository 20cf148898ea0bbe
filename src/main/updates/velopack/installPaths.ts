import { existsSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { app } from 'electron';

/** Where an installed copy, its update tool and the versions to come lie. */
export interface VelopackPaths {
  root: string;
  packagesDir: string;
  updateExe: string;
  /** Unpacked versions, and what the tool says of them. */
  stageDir: string;
  /** The pictures that the tool shows while the program is gone. */
  overlayDir: string;
}

/** Null for a program that doesn't lie in the folder `current` of an install. */
export function velopackPathsFor(execPath: string): VelopackPaths | null {
  const folder = dirname(execPath);
  if (basename(folder).toLowerCase() !== 'current') return null;
  const root = dirname(folder);
  const packagesDir = join(root, 'packages');
  return {
    root,
    packagesDir,
    updateExe: join(root, 'Update.exe'),
    stageDir: join(packagesDir, 'KezStaged'),
    overlayDir: join(packagesDir, 'KezOverlay'),
  };
}

let paths: VelopackPaths | null | undefined;

/** Of this copy; null unless the Windows installer made it. */
export function velopackPaths(): VelopackPaths | null {
  if (paths === undefined) {
    const ours = process.platform === 'win32' && app.isPackaged;
    const found = ours ? velopackPathsFor(process.execPath) : null;
    // Each package brings this file. The tool itself may just be missing, where its renewal was cut off.
    paths = found && existsSync(join(dirname(process.execPath), 'sq.version')) ? found : null;
  }
  return paths;
}

export const velopackInstalled = (): boolean => velopackPaths() !== null;
