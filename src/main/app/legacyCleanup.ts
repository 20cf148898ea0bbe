import { execFile } from 'node:child_process';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { homedir } from 'node:os';
import { basename, join, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { app, shell } from 'electron';
import { userDataRoot } from '../profile/scope';
import { logger } from './log';
import { ownsLoginItem, readRecord } from './openAtLogin/record';

const execute = promisify(execFile);

const SPOTLIGHT_MS = 5000;

/**
 * A Mac's program that moved to the Applications folder left word of where it came from. The
 * copies left behind go to the Trash, in the background.
 */
export function cleanupRelocationLeftover(): void {
  if (process.platform !== 'darwin' || !app.isPackaged) return;
  const source = takeRelocationSource();
  if (source !== null && app.isInApplicationsFolder()) void trashLeftovers(source);
}

function takeRelocationSource(): string | null {
  const sentinel = join(userDataRoot(), '.relocation-cleanup-pending');
  try {
    return readFileSync(sentinel, 'utf8').trim();
  } catch {
    return null;
  } finally {
    rmSync(sentinel, { force: true });
  }
}

async function trashLeftovers(source: string): Promise<void> {
  // The program lies in the bundle's Contents/MacOS.
  const bundle = resolve(process.execPath, '../../..');
  const name = basename(bundle);
  const candidates = [source, join(homedir(), 'Downloads', name), ...(await findByName(name))];
  for (const path of strayCopies(candidates, bundle)) {
    try {
      await shell.trashItem(path);
      logger.info(`relocate: trashed leftover copy at ${path}`);
    } catch (error) {
      logger.warn(`relocate: could not trash ${path}: ${(error as Error).message}`);
    }
  }
}

async function findByName(name: string): Promise<string[]> {
  try {
    const query = `kMDItemFSName == "${name}"`;
    const { stdout } = await execute('mdfind', [query], { timeout: SPOTLIGHT_MS });
    return stdout
      .split('\n')
      .map((line) => line.trim())
      .filter(Boolean);
  } catch {
    return [];
  }
}

/** Each once. What lies outside the user's home may be somebody else's, or the system's. */
export function strayCopies(candidates: string[], bundle: string, home = homedir()): string[] {
  const paths = new Set(candidates.map((path) => resolve(path)));
  return [...paths].filter(
    (path) =>
      path !== bundle &&
      basename(path) === basename(bundle) &&
      path.startsWith(home + sep) &&
      existsSync(path),
  );
}

type LoginItems = Pick<typeof app, 'isPackaged' | 'setLoginItemSettings'>;
type Run = Pick<typeof process, 'platform' | 'execPath'>;

/** An earlier version could open in the tray at login. Its settings go, and its login item. */
export function cleanupLegacyTraySettings(items: LoginItems = app, run: Run = process): void {
  const file = join(userDataRoot(), 'tray-settings.json');
  try {
    if (!existsSync(file)) return;
    if (items.isPackaged && registeredLoginItem(file)) removeTrayLoginItem(items, run);
    rmSync(file);
    logger.info('legacy tray cleanup: removed tray settings');
  } catch (error) {
    const { message } = error as Error;
    logger.warn(`legacy tray cleanup: failed, retrying next launch: ${message}`);
  }
}

function registeredLoginItem(file: string): boolean {
  const text = readFileSync(file, 'utf8');
  try {
    return JSON.parse(text).login_item_registered === true;
  } catch {
    return false;
  }
}

function removeTrayLoginItem(items: LoginItems, { platform, execPath }: Run): void {
  if (platform === 'win32') {
    items.setLoginItemSettings({ openAtLogin: false, path: execPath, args: ['--hidden'] });
  }
  // A Mac has one item for a program, which may have another purpose by now.
  if (platform === 'darwin' && !ownsLoginItem(readRecord())) {
    items.setLoginItemSettings({ openAtLogin: false });
  }
}
