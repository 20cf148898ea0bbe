import { stat } from 'node:fs/promises';
import { join } from 'node:path';
import type { OpenLauncherResult } from '#shared/minecraft/installs';
import { logger } from '../../../service/log';
import { localDir, type Machine, pathExists, programDirs, thisMachine } from '../../machine';
import { LAUNCHER_STORE_PACKAGE } from './folders';

/** A way to open the official launcher. */
export interface LauncherCandidate {
  kind: Extract<OpenLauncherResult, { ok: true }>['launcher'];
  /** A program's file, or the name under which the system knows it. */
  via: 'path' | 'bundle-id' | 'aumid';
  target: string;
}

/** What looks at processes, or asks the system to open something, takes no longer. */
const ASK_MS = 5000;

/** The best way first. The player's Minecraft folder tells which of two launchers they use. */
export async function launcherCandidates(
  machine: Machine,
  mcDir: string | null,
): Promise<LauncherCandidate[]> {
  if (machine.platform === 'darwin') return macCandidates(machine);
  if (machine.platform !== 'win32') return [];
  const [store, classic] = [await storeLauncher(machine, mcDir), await classicLauncher(machine)];
  const found = [store, classic].flatMap((candidate) => candidate ?? []);
  return store && classic && mcDir && (await usesClassic(mcDir)) ? found.reverse() : found;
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

/** Each launcher keeps files of its own in the game's folder; the newer ones are of the one in use. */
async function usesClassic(mcDir: string): Promise<boolean> {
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

/** Opens the first that can be, and tells which; rejects with what kept each of them shut. */
export async function openFirst(
  candidates: readonly LauncherCandidate[],
): Promise<LauncherCandidate> {
  const failures: string[] = [];
  for (const candidate of candidates) {
    try {
      await open(candidate);
      return candidate;
    } catch (error) {
      failures.push(`${candidate.kind}/${candidate.via}: ${(error as Error).message}`);
    }
  }
  throw new Error(failures.join('; '));
}

async function open({ kind, via, target }: LauncherCandidate): Promise<void> {
  const { execa } = await import('execa');
  if (kind === 'mac') {
    const how = via === 'bundle-id' ? '-b' : '-a';
    await execa('/usr/bin/open', [how, target], { timeout: ASK_MS });
  } else if (via === 'aumid') {
    // It ends with an error of its own even where it has opened the program.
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
/** What stands in the command line of the game. */
const MAC_GAME = [
  'minecraft\\.launcher\\.brand',
  'net\\.minecraft\\.client\\.main\\.Main',
  'net\\.fabricmc\\.loader\\.impl\\.launch\\.knot\\.KnotClient',
];

/** Null where nobody can tell. */
async function isRunning(
  platform: NodeJS.Platform,
  onMac: readonly string[],
  onWindows: readonly string[],
): Promise<boolean | null> {
  if (platform !== 'darwin' && platform !== 'win32') return null;
  const { execa } = await import('execa');
  const options = { timeout: ASK_MS, reject: false } as const;
  if (platform === 'darwin') {
    const { exitCode } = await execa('/usr/bin/pgrep', ['-f', onMac.join('|')], options);
    return exitCode === 0 || (exitCode === 1 ? false : null);
  }
  const { failed, stdout } = await execa('tasklist', ['/FO', 'CSV', '/NH'], options);
  if (failed) return null;
  const names = stdout
    .toLowerCase()
    .split(/\r?\n/)
    .map((line) => /^"([^"]+)"/.exec(line)?.[1]);
  return onWindows.some((name) => names.includes(name));
}

const WINDOWS_LAUNCHER = ['minecraftlauncher.exe', 'minecraft.exe'];

/** An open launcher writes its own copy of the profiles back, over whatever was changed meanwhile. */
export const isLauncherRunning = async (platform = process.platform): Promise<boolean> =>
  (await isRunning(platform, [MAC_LAUNCHER], WINDOWS_LAUNCHER)) ?? false;

export const isLauncherOrGameRunning = (platform = process.platform): Promise<boolean | null> =>
  isRunning(platform, [MAC_LAUNCHER, ...MAC_GAME], [...WINDOWS_LAUNCHER, 'javaw.exe']);
