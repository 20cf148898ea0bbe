import { existsSync, readFileSync, rmSync } from 'node:fs';
import { homedir } from 'node:os';
import { basename, join, resolve, sep } from 'node:path';
import { app, shell } from 'electron';
import { userDataRoot } from '../profile/scope';
import { logger } from '../service/log';

const SPOTLIGHT_MS = 5000;

/**
 * Moves old copies to the Trash after a Mac's program was moved to the Applications folder. Runs in
 * the background.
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
  // The executable is in the bundle's `Contents/MacOS`.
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
  const { execa } = await import('execa');
  const query = `kMDItemFSName == "${name}"`;
  const options = { timeout: SPOTLIGHT_MS, lines: true, reject: false } as const;
  const { failed, stdout } = await execa('mdfind', [query], options);
  return failed ? [] : stdout;
}

/**
 * Returns the other copies of the program in the user's home. Copies elsewhere may belong to other
 * users or the system.
 */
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
