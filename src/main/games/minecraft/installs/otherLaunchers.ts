import { readdir } from 'node:fs/promises';
import { isAbsolute, join } from 'node:path';
import { isRecord } from '#shared/json';
import type { McExtras, OtherInstance } from '#shared/minecraft/installs';
import { readIfThere, readObject } from '../../../storage/files';
import {
  anyExists,
  comparablePath,
  localDir,
  type Machine,
  macSupportDir,
  pathExists,
  programDirs,
  roamingDir,
  thisMachine,
} from '../../machine';
import { LAUNCHER_STORE_PACKAGE } from './folders';

// Finds launchers to which we can't add a profile. The setup then tells the user what to do.

const MAX_INSTANCES = 50;
const BEDROCK_PACKAGE = 'Microsoft.MinecraftUWP_8wekyb3d8bbwe';
const DRIVES = [...'CDEFGH'].map((letter) => `${letter}:\\`);

type Launcher = OtherInstance['launcher'];
type Loader = OtherInstance['loader'];

export async function scanMcExtras(machine = thisMachine()): Promise<McExtras> {
  const [others, bedrock, launcherInstalled] = await Promise.all([
    scanOtherLaunchers(machine),
    anyExists(bedrockPaths(machine)),
    anyExists(launcherPaths(machine)),
  ]);
  return { others, bedrock, launcherInstalled };
}

const onAnyDrive = (game: string) => DRIVES.map((drive) => join(drive, 'XboxGames', game));

const bedrockPaths = (machine: Machine): string[] =>
  machine.platform === 'win32'
    ? [
        join(localDir(machine), 'Packages', BEDROCK_PACKAGE),
        join(roamingDir(machine), 'Minecraft Bedrock'),
        ...onAnyDrive('Minecraft for Windows'),
      ]
    : [];

function launcherPaths(machine: Machine): string[] {
  const programs = programDirs(machine);
  switch (machine.platform) {
    case 'win32':
      return [
        join(localDir(machine), 'Packages', LAUNCHER_STORE_PACKAGE),
        ...onAnyDrive('Minecraft Launcher'),
        ...programs.map((folder) => join(folder, 'Minecraft Launcher', 'MinecraftLauncher.exe')),
      ];
    case 'darwin':
      return ['/Applications', join(machine.home, 'Applications')].flatMap((folder) => [
        join(folder, 'Minecraft.app'),
        join(folder, 'Minecraft Launcher.app'),
      ]);
    default:
      return [];
  }
}

/** Returns the folder where a program keeps the user's data. */
function dataDir(machine: Machine, name: string): string {
  if (machine.platform === 'win32') return join(roamingDir(machine), name);
  if (machine.platform === 'darwin') return join(macSupportDir(machine), name);
  return join(machine.env.XDG_DATA_HOME || join(machine.home, '.local', 'share'), name);
}

function multimcRoots(machine: Machine): string[] {
  if (machine.platform !== 'win32') {
    return [dataDir(machine, machine.platform === 'darwin' ? 'MultiMC' : 'multimc')];
  }
  // MultiMC has no installer, and stays where it was unpacked.
  const parents = ['', 'Desktop', 'Downloads', 'Documents'].map((folder) =>
    join(machine.home, folder),
  );
  return [...parents, localDir(machine)].map((parent) => join(parent, 'MultiMC'));
}

async function instanceFolders(machine: Machine): Promise<[Launcher, string][]> {
  const isLinux = machine.platform === 'linux';
  const flatpak = join(machine.home, '.var/app/org.prismlauncher.PrismLauncher/data/PrismLauncher');
  const prismRoots = [dataDir(machine, 'PrismLauncher'), ...(isLinux ? [flatpak] : [])];
  const atlauncherNames = ['ATLauncher', ...(isLinux ? ['atlauncher'] : [])];
  const inFolder = (launcher: Launcher, roots: string[], folder: string) =>
    roots.map((root): [Launcher, string] => [launcher, join(root, folder)]);
  return [
    ...(await Promise.all(
      prismRoots.map(
        async (root): Promise<[Launcher, string]> => ['prism', await prismInstanceDir(root)],
      ),
    )),
    ...inFolder('multimc', multimcRoots(machine), 'instances'),
    ...inFolder(
      'modrinth',
      ['ModrinthApp', 'com.modrinth.theseus'].map((name) => dataDir(machine, name)),
      'profiles',
    ),
    ...inFolder(
      'atlauncher',
      atlauncherNames.map((name) => dataDir(machine, name)),
      'instances',
    ),
  ];
}

async function prismInstanceDir(root: string): Promise<string> {
  const settings = await readIfThere(join(root, 'prismlauncher.cfg')).catch(() => undefined);
  const configured = /^InstanceDir=(.+)$/m.exec(settings ?? '')?.[1]?.trim();
  if (!configured) return join(root, 'instances');
  return isAbsolute(configured) ? configured : join(root, configured);
}

async function scanOtherLaunchers(machine: Machine): Promise<OtherInstance[]> {
  const found: OtherInstance[] = [];
  const seenFolders = new Set<string>();
  for (const [launcher, folder] of await instanceFolders(machine)) {
    const key = comparablePath(folder);
    if (seenFolders.has(key)) continue;
    seenFolders.add(key);
    const entries = await readdir(folder, { withFileTypes: true }).catch(() => []);
    const instances = entries.filter((entry) => entry.isDirectory() && !/^[._]/.test(entry.name));
    for (const { name } of instances.slice(0, MAX_INSTANCES)) {
      const facts = await READERS[launcher](join(folder, name));
      if (facts) found.push({ launcher, label: name, ...facts });
    }
  }
  return found;
}

type Facts = Pick<OtherInstance, 'mc_version' | 'loader'>;

const readDocument = (path: string) => readObject(path).catch(() => undefined);

async function readMmcInstance(folder: string): Promise<Facts | null> {
  if (!(await pathExists(join(folder, 'instance.cfg')))) return null;
  return parseMmcPack(await readDocument(join(folder, 'mmc-pack.json')));
}

/** Reads an instance of each launcher. Returns `null` if the folder holds none. */
const READERS: Record<Launcher, (folder: string) => Promise<Facts | null>> = {
  prism: readMmcInstance,
  multimc: readMmcInstance,
  async modrinth(folder) {
    const metadata = (await readDocument(join(folder, 'profile.json')))?.metadata;
    const { game_version, loader } = isRecord(metadata) ? metadata : {};
    return { mc_version: releaseOf(game_version), loader: loaderFromName(loader) };
  },
  async atlauncher(folder) {
    const instance = await readDocument(join(folder, 'instance.json'));
    if (!instance) return null;
    const { launcher } = instance;
    const version = isRecord(launcher) ? launcher.loaderVersion : null;
    const type = isRecord(version) ? version.type : null;
    return { mc_version: releaseOf(instance.id), loader: loaderFromName(type) ?? 'vanilla' };
  },
};

const LOADER_COMPONENTS: Partial<Record<string, Loader>> = {
  'net.fabricmc.fabric-loader': 'fabric',
  'org.quiltmc.quilt-loader': 'quilt',
  'net.neoforged': 'neoforge',
  'net.minecraftforge': 'forge',
};

export function parseMmcPack(document: Record<string, unknown> | undefined): Facts {
  const facts: Facts = { mc_version: null, loader: null };
  if (!Array.isArray(document?.components)) return facts;
  facts.loader = 'vanilla';
  for (const component of document.components.filter(isRecord)) {
    const { uid, version, cachedVersion } = component;
    if (uid === 'net.minecraft') {
      const known = [version, cachedVersion].find((value) => typeof value === 'string');
      facts.mc_version = (known as string | undefined) ?? null;
    }
    facts.loader = LOADER_COMPONENTS[`${uid}`] ?? facts.loader;
  }
  return facts;
}

const releaseOf = (value: unknown): string | null =>
  typeof value === 'string' && /^\d+\.\d+(\.\d+)?$/.test(value) ? value : null;

/** "neoforge" must come first, because it contains "forge". */
const LOADERS = ['neoforge', 'forge', 'quilt', 'fabric', 'vanilla'] as const;

const loaderFromName = (name: unknown): Loader =>
  LOADERS.find((loader) => typeof name === 'string' && name.toLowerCase().includes(loader)) ?? null;
