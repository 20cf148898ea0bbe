import { constants } from 'node:fs';
import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { localDir, type Machine, pathExists, thisMachine } from '../../machine';
import { curseforgePaths, LAUNCHER_STORE_PACKAGE } from './folders';

/** Newest first. */
const LAUNCHER_RUNTIMES = [
  'java-runtime-epsilon',
  'java-runtime-delta',
  'java-runtime-gamma',
  'java-runtime-beta',
  'java-runtime-alpha',
  'jre-legacy',
];

/** Finds a Java to run programs, preferably the game's own. Returns `null` if there is none. */
export async function findJava(mcDir: string, machine = thisMachine()): Promise<string | null> {
  const { JAVA_HOME } = machine.env;
  return (
    (await firstRunnable(await launcherJavas(mcDir, machine))) ??
    (await javaOnPath()) ??
    (await firstRunnable(JAVA_HOME ? binsOf(JAVA_HOME, machine) : [])) ??
    (await firstRunnable(await vendorJavas(machine))) ??
    (await searchForJava(join(machine.home, '.lunarclient', 'jre'), machine))
  );
}

async function firstRunnable(candidates: readonly string[]): Promise<string | null> {
  for (const path of candidates) if (await pathExists(path, constants.X_OK)) return path;
  return null;
}

const binsOf = (javaHome: string, { platform }: Machine): string[] =>
  (platform === 'win32' ? ['javaw.exe', 'java.exe'] : ['java']).map((name) =>
    join(javaHome, 'bin', name),
  );

/** Returns the possible paths of the official launcher's own Java. */
async function launcherJavas(mcDir: string, machine: Machine): Promise<string[]> {
  const { platform, env } = machine;
  const bases = [join(mcDir, 'runtime')];
  if (platform === 'win32') {
    const programs = env['ProgramFiles(x86)'] || 'C:\\Program Files (x86)';
    const store = join('Packages', LAUNCHER_STORE_PACKAGE, 'LocalCache', 'Local', 'runtime');
    bases.push(join(localDir(machine), store), join(programs, 'Minecraft Launcher', 'runtime'));
  }
  const curseforge = await curseforgePaths(machine, true);
  bases.push(...curseforge.map((path) => join(path, 'Install', 'runtime')));
  return bases.flatMap((base) =>
    LAUNCHER_RUNTIMES.flatMap((name) =>
      binsOf(join(base, name, launcherSystemOf(platform), name, javaHomeIn(platform)), machine),
    ),
  );
}

const javaHomeIn = (platform: NodeJS.Platform) =>
  platform === 'darwin' ? join('jre.bundle', 'Contents', 'Home') : '';

/** Returns the launcher's name for this system. */
function launcherSystemOf(platform: NodeJS.Platform): string {
  const isArm = process.arch === 'arm64';
  if (platform === 'darwin') return isArm ? 'mac-os-arm64' : 'mac-os';
  if (platform === 'win32') return isArm ? 'windows-arm64' : 'windows-x64';
  return 'linux';
}

async function javaOnPath(): Promise<string | null> {
  const { execa } = await import('execa');
  const { failed } = await execa('java', ['-version'], { timeout: 30_000, reject: false });
  return failed ? null : 'java';
}

async function vendorJavas(machine: Machine): Promise<string[]> {
  if (machine.platform !== 'win32') return [];
  const programs = machine.env.ProgramFiles || 'C:\\Program Files';
  const found: string[] = [];
  for (const vendor of ['Java', 'Eclipse Adoptium', 'Microsoft']) {
    const names = await readdir(join(programs, vendor)).catch(() => []);
    const homes = names
      .filter((name) => /^(jdk|jre)/i.test(name))
      .sort()
      .reverse();
    found.push(...homes.flatMap((name) => binsOf(join(programs, vendor, name), machine)));
  }
  return found;
}

const MAX_DEPTH = 6;
const MAX_FOLDERS = 200;

/** Searches subfolders, since Lunar Client's Java has no fixed path. */
async function searchForJava(
  folder: string,
  machine: Machine,
  depth = 0,
  budget = { folders: MAX_FOLDERS },
): Promise<string | null> {
  if (depth > MAX_DEPTH || budget.folders-- <= 0) return null;
  const java = await firstRunnable(binsOf(folder, machine));
  if (java) return java;
  const entries = await readdir(folder, { withFileTypes: true }).catch(() => []);
  for (const entry of entries) {
    if (!entry.isDirectory() || entry.name === 'bin' || entry.name.startsWith('.')) continue;
    const found = await searchForJava(join(folder, entry.name), machine, depth + 1, budget);
    if (found) return found;
  }
  return null;
}
