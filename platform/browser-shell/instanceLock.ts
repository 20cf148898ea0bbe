import {
  existsSync,
  type FSWatcher,
  linkSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmdirSync,
  rmSync,
  watch,
  writeFileSync,
} from 'node:fs';
import { join } from 'node:path';
import { getPath } from './paths';

const READ_POLL_MS = 10;

/** What a second launch sends to the first. */
interface Launch {
  argv: string[];
  cwd: string;
  data: unknown;
}

let held: { folder: string; watcher: FSWatcher } | undefined;

/**
 * Makes this process the only one with its user-data folder. If another one already is, sends it
 * this launch and returns false.
 */
export function takeLock(data: unknown, onLaunch: (launch: Launch) => void): boolean {
  if (held) return true;
  // Other users of the machine must not read this folder.
  mkdirSync(getPath('userData'), { recursive: true, mode: 0o700 });
  const folder = join(getPath('userData'), 'Singleton');
  const launch: Launch = { argv: process.argv, cwd: process.cwd(), data };
  if (!claimOrNotify(folder, launch)) return false;
  const readNotes = () => {
    for (const name of readdirSync(folder).filter((name) => name.endsWith('.launch'))) {
      const launch: Launch = JSON.parse(readFileSync(join(folder, name), 'utf8'));
      rmSync(join(folder, name));
      onLaunch(launch);
    }
  };
  const watcher = watch(folder, { persistent: false }, (_event, name) => {
    if (name?.endsWith('.launch') && held) readNotes();
  });
  held = { folder, watcher };
  readNotes(); // a launch may have come before the watcher started
  return true;
}

export function releaseLock(): void {
  if (!held) return;
  const { folder, watcher } = held;
  held = undefined;
  watcher.close();
  try {
    rmSync(join(folder, 'owner'));
    // This fails if another launch is using the folder.
    rmdirSync(folder);
  } catch {
    // The program may have deleted its data. A lock without a running owner blocks nobody.
  }
}

/** Claims the folder, or leaves a note in it for the process that has done so. */
function claimOrNotify(folder: string, launch: Launch): boolean {
  const owner = join(folder, 'owner');
  const note = join(folder, `${process.pid}`);
  for (;;) {
    mkdirSync(folder, { recursive: true });
    try {
      if (claim(owner)) {
        // The last owner may have ended without reading it.
        rmSync(`${note}.launch`, { force: true });
        return true;
      }
      writeFileSync(`${note}.draft`, JSON.stringify(launch));
      renameSync(`${note}.draft`, `${note}.launch`);
      if (isRead(`${note}.launch`, owner)) return false;
    } catch (error) {
      // The other process has just ended, and removed the folder.
      if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error;
    }
  }
}

/** Waits until the owner has read a note. Returns false if the owner ends before that. */
function isRead(note: string, owner: string): boolean {
  const clock = new Int32Array(new SharedArrayBuffer(4));
  while (existsSync(note)) {
    if (!isRunning(ownerOf(owner))) return false;
    Atomics.wait(clock, 0, 0, READ_POLL_MS);
  }
  return true;
}

/** Writes this process into the file at `path`, unless it names a running one. */
function claim(path: string): boolean {
  // Nobody must see a half-written file, and on Windows few users may create symbolic links.
  const draft = `${path}.${process.pid}`;
  writeFileSync(draft, identity(process.pid));
  try {
    for (;;) {
      try {
        linkSync(draft, path);
        return true;
      } catch (error) {
        if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
      }
      if (isRunning(ownerOf(path))) return false;
      rmSync(path, { force: true });
    }
  } finally {
    rmSync(draft, { force: true });
  }
}

function ownerOf(path: string): string | undefined {
  try {
    return readFileSync(path, 'utf8');
  } catch {
    return undefined;
  }
}

const isRunning = (owner: string | undefined): boolean =>
  Boolean(owner) && identity(Number.parseInt(owner ?? '', 10)) === owner;

/** Identifies a process by its id and, if available, its start time, because ids are reused. */
function identity(pid: number): string {
  if (!existsSync('/proc/self/stat')) return isAlive(pid) ? `${pid}` : 'gone';
  try {
    const stat = readFileSync(`/proc/${pid}/stat`, 'utf8');
    return `${pid}-${stat.slice(stat.lastIndexOf(')')).split(' ')[20]}`;
  } catch {
    return 'gone';
  }
}

export function isAlive(pid: number): boolean {
  try {
    return process.kill(pid, 0);
  } catch {
    return false;
  }
}
