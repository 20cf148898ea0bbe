import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { copyFile, mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { basename, join, parse, resolve, sep } from 'node:path';
import { app } from 'electron';
import semver from 'semver';
import { parseObjectText } from '#shared/json';
import { spawnWhenFree } from '../../processes/spawnWhenFree';
import { capture } from '../../telemetry/analytics';
import { isInstalling, MAX_INSTALL_ATTEMPTS } from './boot';
import { isOrHolds, log, NSIS_UNINSTALLER, newProgram, newRoot } from './places';
import { retargetPins } from './shortcuts';
import { type MoveState, readState, writeState } from './state';

const MAX_CLEANUP_ATTEMPTS = 3;
const UNINSTALL_MS = 5 * 60_000;

/** Removes the copy of the older installer, once this one has replaced it. */
export async function removeOldInstall(): Promise<void> {
  const found = readState();
  if (!found?.nsisDir || (await isInstalling(found))) return;
  if (found.phase !== 'installed' && found.phase !== 'installing') return;
  const { nsisDir } = found;
  // The old copy may have been closed before it could record the end of the installation.
  const state: MoveState = { ...found, phase: 'installed', pid: undefined };

  if (!hasProgram(nsisDir)) return writeState({ ...state, phase: 'done' });
  const version = versionIn(nsisDir);
  if (version && semver.gt(version, app.getVersion())) {
    log(`NSIS copy at ${nsisDir} is ${version}, newer than this copy; keeping it`);
    const error = `nsis copy ${version} is newer than velopack ${app.getVersion()}`;
    const attempts = Math.max(state.attempts, MAX_INSTALL_ATTEMPTS);
    return writeState({ ...state, phase: 'failed', attempts, error });
  }
  const hasGivenUp = state.cleanupAttempts >= MAX_CLEANUP_ATTEMPTS;
  if (state.perMachine || hasGivenUp) {
    log(`NSIS copy at ${nsisDir} left in place (${hasGivenUp ? 'gave-up' : 'keep'})`);
    return writeState(state);
  }

  const attempts = state.cleanupAttempts + 1;
  writeState({ ...state, cleanupAttempts: attempts });
  await retargetPins(nsisDir, newProgram() ?? process.execPath);
  await uninstall(nsisDir);
  if (hasProgram(nsisDir)) return log(`NSIS copy still present after attempt ${attempts}`);
  if (existsSync(nsisDir) && isSafeToRemove(nsisDir)) removeFolder(nsisDir);
  writeState({ ...state, cleanupAttempts: attempts, phase: 'done', error: undefined });
  capture('velopack_migration', { phase: 'cleaned', attempts });
}

const hasProgram = (dir: string) => existsSync(join(dir, 'Kez.exe'));

/** Reads the version from `app.asar`, which the shell can read like a folder. */
function versionIn(dir: string): string | null {
  try {
    const manifest = readFileSync(join(dir, 'resources/app.asar/package.json'), 'utf8');
    return semver.valid(String(parseObjectText(manifest)?.version));
  } catch {
    return null;
  }
}

/** Runs a copy of the uninstaller, since it deletes its own folder. */
async function uninstall(dir: string): Promise<void> {
  const temp = await mkdtemp(join(tmpdir(), 'kez-uninstall-'));
  try {
    const program = join(temp, 'Kez.exe');
    await copyFile(join(dir, NSIS_UNINSTALLER), program);
    // The uninstaller takes everything after "_?=" as the folder, without quotes.
    const args = ['/S', '--updated', '/KEEP_APP_DATA', '--keep-shortcuts', `_?=${dir}`];
    const started = await spawnWhenFree(() =>
      spawn(program, args, {
        argv0: `"${program}"`,
        windowsVerbatimArguments: true,
        stdio: 'ignore',
        timeout: UNINSTALL_MS,
      }),
    );
    if (!started.ok) throw new Error(started.error);
    const [code] = await once(started.value, 'exit');
    log(`NSIS uninstaller: ${code === null ? 'timed out' : `exit ${code}`}`);
  } catch (error) {
    log(`NSIS uninstaller: ${(error as Error).message}`);
  } finally {
    await rm(temp, { recursive: true, force: true, maxRetries: 5 }).catch(() => {});
  }
}

/** Whether a folder may be deleted. The path comes from a file, so only accept our own folders. */
export function isSafeToRemove(dir: string): boolean {
  const path = resolve(dir);
  const { LOCALAPPDATA, APPDATA, USERPROFILE, SystemRoot } = process.env;
  const { ProgramFiles, ProgramW6432, 'ProgramFiles(x86)': x86 } = process.env;
  const folders = [LOCALAPPDATA, APPDATA, USERPROFILE, SystemRoot, ProgramFiles, ProgramW6432, x86];
  const ownFolders = [newRoot(), APPDATA && join(APPDATA, 'Kez')];
  const { root } = parse(path);
  const levels = path.slice(root.length).split(sep).filter(Boolean).length;
  return (
    levels >= 2 &&
    /kez/i.test(basename(path)) &&
    !folders.some((folder) => folder && isOrHolds(path, folder)) &&
    !ownFolders.some((folder) => folder && isOrHolds(folder, path))
  );
}

/**
 * Deletes a folder. Turns off the shell's support for `.asar`, which would treat the archive as a
 * folder.
 */
function removeFolder(dir: string): void {
  process.noAsar = true;
  try {
    rmSync(dir, { recursive: true, force: true });
  } catch (error) {
    log(`could not remove ${dir}: ${(error as Error).message}`);
  } finally {
    process.noAsar = false;
  }
}
