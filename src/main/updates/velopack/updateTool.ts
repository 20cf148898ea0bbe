import { spawn } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { VelopackPaths } from './installPaths';
import { log } from './log';

/** Contains the tool's process id during an update, for copies of the program that start then. */
export const APPLYING_MARK = 'applying.pid';
/** Makes the tool start the program after the update, even if it wasn't told to. */
export const RELAUNCH_MARK = 'relaunch';

interface ApplyOptions {
  packagePath: string;
  /** Whether to start the new version after the update. */
  restart: boolean;
  /** Whether to show the overlay's pictures during the update. */
  overlay?: boolean;
}

export function applyArgs(
  { root, packagesDir, overlayDir }: VelopackPaths,
  { packagePath, restart, overlay }: ApplyOptions,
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

/** Whether this run has already started an update. A second one would conflict with it. */
export const applyStarted = (): boolean => started;

/** Starts the update tool, which replaces this version once this process has ended. */
export function startApply(paths: VelopackPaths, options: ApplyOptions): void {
  const tool = spawn(paths.updateExe, applyArgs(paths, options), {
    cwd: paths.root,
    detached: true,
    stdio: 'ignore',
  });
  // A process that didn't start has no `pid`, and emits the error later.
  tool.on('error', ({ message }) => log(`the update tool didn't start: ${message}`));
  if (tool.pid === undefined) throw new Error('Update.exe failed to start');
  started = true;
  tool.unref();
  try {
    // The tool writes this too, but too late for a copy that starts right now.
    writeFileSync(join(paths.stageDir, APPLYING_MARK), `${tool.pid}`);
  } catch {}
}
