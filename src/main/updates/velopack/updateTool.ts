import { spawn } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { VelopackPaths } from './installPaths';
import { log } from './log';

/** Names the tool while it applies an update, for copies of the program that start meanwhile. */
export const APPLYING_MARK = 'applying.pid';
/** Asks the tool to start the program when it is done, whatever it was told before. */
export const RELAUNCH_MARK = 'relaunch';

interface Order {
  packagePath: string;
  /** Otherwise it is left to the user to start the new version. */
  restart: boolean;
  /** Shows the pictures of the overlay meanwhile. */
  overlay?: boolean;
}

export function applyArgs(
  { root, packagesDir, overlayDir }: VelopackPaths,
  { packagePath, restart, overlay }: Order,
): string[] {
  return [
    'apply',
    '--package',
    packagePath,
    '--waitPid',
    `${process.pid}`,
    '--silent',
    ...(restart ? [] : ['--norestart']),
    '--root',
    root,
    '--packageDir',
    packagesDir,
    '--noHooks',
    ...(overlay ? ['--kezOverlay', overlayDir] : []),
  ];
}

let started = false;

/** Whether this run ends in an update already; a second one would be in its way. */
export const applyStarted = (): boolean => started;

/** Has the update tool put a version in this one's place, once this process has ended. */
export function startApply(paths: VelopackPaths, order: Order): void {
  const tool = spawn(paths.updateExe, applyArgs(paths, order), {
    cwd: paths.root,
    detached: true,
    stdio: 'ignore',
  });
  // A tool that didn't start has no id, and tells why a moment later.
  tool.on('error', ({ message }) => log(`the update tool didn't start: ${message}`));
  if (tool.pid === undefined) throw new Error('Update.exe failed to start');
  started = true;
  tool.unref();
  try {
    // The tool does so too, but a copy that starts right now would miss it.
    writeFileSync(join(paths.stageDir, APPLYING_MARK), `${tool.pid}`);
  } catch {}
}
