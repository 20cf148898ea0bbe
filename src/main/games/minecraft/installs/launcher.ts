import { stat } from 'node:fs/promises';
import { join } from 'node:path';
import type { OpenLauncherResult } from '#shared/minecraft/installs';
import { logger } from '../../../service/log';
import { localDir, type Machine, pathExists, programDirs, thisMachine } from '../../machine';
import { LAUNCHER_STORE_PACKAGE } from './folders';

/** A way to open the official launcher. */
export interface LauncherCandidate {
  kind: Extract<OpenLauncherResult, { ok: true }>['launcher'];
  /** Whether `target` is a path or one of the system's ids. */
  via: 'path' | 'bundle-id' | 'aumid';
  target: string;
}

/** The time limit for listing processes and opening programs. */
const COMMAND_TIMEOUT_MS = 5000;

/**
 * Returns the launchers to try, the best first. If two are installed, `mcDir` shows which one the
 * player uses.
 */
export async function launcherCandidates(
  machine: Machine,
  mcDir: string | null,
): Promise<LauncherCandidate[]> {
  if (machine.platform === 'darwin') return macCandidates(machine);
  if (machine.platform !== 'win32') return [];
  const [store, classic] = [await storeLauncher(machine, mcDir), await classicLauncher(machine)];
  const found = [store, classic].flatMap((candidate) => candidate ?? []);
  return store && classic && mcDir && (await isClassicInUse(mcDir)) ? found.reverse() : found;
}

async function macCandidates({ home }: Machine): Promise<LauncherCandidate[]> {
  const places = [
    '/Applications/Minecraft.app',
    join(home, 'Applications', 'Minecraft.app'),
    '/Applications/Minecraft Launcher.app',
  ];
  const found: LauncherCandidate[] = [];
  for (const target of places) {
    if (await pathExists(target)) found.push({ kind: 'mac', via: 'path', target });
  }
  return [...found, { kind: 'mac', via: 'bundle-id', target: 'com.mojang.minecraftlauncher' }];
}

async function storeLauncher(
  machine: Machine,
  mcDir: string | null,
): Promise<LauncherCandidate | null> {
  const places = [
    join(localDir(machine), 'Packages', LAUNCHER_STORE_PACKAGE),
    join(`${machine.env.SystemDrive || 'C:'}\\`, 'XboxGames', 'Minecraft Launcher'),
    ...(mcDir ? [join(mcDir, 'launcher_profiles_microsoft_store.json')] : []),
  ];
  for (const place of places) {
    if (await pathExists(place)) {
      return {
        kind: 'windows-store',
        via: 'aumid',
        target: `${LAUNCHER_STORE_PACKAGE}!Minecraft`,
      };
    }
  }
  return null;
}

async function classicLauncher(machine: Machine): Promise<LauncherCandidate | null> {
  for (const folder of programDirs(machine)) {
    const target = join(folder, 'Minecraft Launcher', 'MinecraftLauncher.exe');
    if (await pathExists(target)) return { kind: 'windows', via: 'path', target };
  }
  return null;
}

/** Whether the player uses the classic launcher: the launcher in use has the newer files. */
async function isClassicInUse(mcDir: string): Promise<boolean> {
  for (const name of ['launcher_accounts', 'launcher_profiles']) {
    const [classic, store] = await Promise.all([
      changedAt(join(mcDir, `${name}.json`)),
      changedAt(join(mcDir, `${name}_microsoft_store.json`)),
    ]);
    if (classic || store) return classic > store;
  }
  return false;
}

const changedAt = (path: string): Promise<number> =>
  stat(path).then(
    ({ mtimeMs }) => mtimeMs,
    () => 0,
  );

/** Opens the first launcher that works, and returns it. Rejects with the reasons if none does. */
export async function openFirst(
  candidates: readonly LauncherCandidate[],
): Promise<LauncherCandidate> {
  const failures: string[] = [];
  for (const candidate of candidates) {
    try {
      await openLauncher(candidate);
      return candidate;
    } catch (error) {
      failures.push(`${candidate.kind}/${candidate.via}: ${(error as Error).message}`);
    }
  }
  throw new Error(failures.join('; '));
}

async function openLauncher({ kind, via, target }: LauncherCandidate): Promise<void> {
  const { execa } = await import('execa');
  if (kind === 'mac') {
    const option = via === 'bundle-id' ? '-b' : '-a';
    await execa('/usr/bin/open', [option, target], { timeout: COMMAND_TIMEOUT_MS });
  } else if (via === 'aumid') {
    // Explorer exits with an error code even after opening the program.
    const explorer = await execa('explorer.exe', [`shell:AppsFolder\\${target}`], {
      reject: false,
    });
    if (explorer.exitCode === undefined) throw new Error(explorer.shortMessage);
  } else {
    const { shell } = await import('electron');
    const failure = await shell.openPath(target);
    if (failure) throw new Error(failure);
  }
}

export async function openMinecraftLauncher(machine = thisMachine()): Promise<OpenLauncherResult> {
  const candidates = await launcherCandidates(machine, null);
  if (candidates.length === 0) return { ok: false, reason: 'no_launcher' };
  try {
    const { kind } = await openFirst(candidates);
    return { ok: true, launcher: kind };
  } catch (error) {
    logger.warn(`mcLauncher: could not open a launcher: ${(error as Error).message}`);
    return { ok: false, reason: 'launch_failed' };
  }
}

const MAC_LAUNCHER = 'Minecraft( Launcher)?\\.app/Contents/MacOS/';
/** Patterns in the command line of the game. */
const MAC_GAME = [
  'minecraft\\.launcher\\.brand',
  'net\\.minecraft\\.client\\.main\\.Main',
  'net\\.fabricmc\\.loader\\.impl\\.launch\\.knot\\.KnotClient',
];

/** Returns `null` if the processes can't be listed. */
async function isRunning(
  platform: NodeJS.Platform,
  macPatterns: readonly string[],
  windowsNames: readonly string[],
): Promise<boolean | null> {
  if (platform !== 'darwin' && platform !== 'win32') return null;
  const { execa } = await import('execa');
  const options = { timeout: COMMAND_TIMEOUT_MS, reject: false } as const;
  if (platform === 'darwin') {
    const { exitCode } = await execa('/usr/bin/pgrep', ['-f', macPatterns.join('|')], options);
    return exitCode === 0 || (exitCode === 1 ? false : null);
  }
  const { failed, stdout } = await execa('tasklist', ['/FO', 'CSV', '/NH'], options);
  if (failed) return null;
  const names = stdout
    .toLowerCase()
    .split(/\r?\n/)
    .map((line) => /^"([^"]+)"/.exec(line)?.[1]);
  return windowsNames.some((name) => names.includes(name));
}

const WINDOWS_LAUNCHER = ['minecraftlauncher.exe', 'minecraft.exe'];

/** Check this before changing profiles: an open launcher overwrites them with its own copy. */
export const isLauncherRunning = async (platform = process.platform): Promise<boolean> =>
  (await isRunning(platform, [MAC_LAUNCHER], WINDOWS_LAUNCHER)) ?? false;

export const isLauncherOrGameRunning = (platform = process.platform): Promise<boolean | null> =>
  isRunning(platform, [MAC_LAUNCHER, ...MAC_GAME], [...WINDOWS_LAUNCHER, 'javaw.exe']);
