import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import type { LanHost } from '#shared/minecraft/lanHost';
import { outputOf } from '../../../processes/outputOf';
import { harmlessModsIn } from '../installs/setupState';

/**
 * What the world's process shows about its client. The number of Forge mods comes from a ping
 * instead.
 */
export interface HostClient extends Omit<LanHost, 'forgeModCount'> {
  /** Whether it is a player's game, and not a server. */
  isPlayed: boolean;
}

export const UNKNOWN_CLIENT: HostClient = {
  client: 'unknown',
  kezSkinMod: false,
  otherModCount: null,
  forgeLaunchTarget: false,
  isPlayed: false,
};

/** Returns the client that a process runs, or `null` if its command line is unreadable. */
export async function readHostClient(pid: number): Promise<HostClient | null> {
  const commandLine = await commandLineOf(pid).catch(() => '');
  if (!commandLine.trim()) return null;
  const client = clientOf(commandLine);
  return {
    ...UNKNOWN_CLIENT,
    client,
    forgeLaunchTarget: hasForgeLaunchTarget(commandLine),
    isPlayed: isPlayed(commandLine),
    ...(client === 'fabric' && (await readMods(gameFolderOf(commandLine)))),
  };
}

/** Without this locale, `ps` garbles non-ASCII letters in the path of the game's folder. */
const LOCALE = process.platform === 'darwin' ? 'en_US.UTF-8' : 'C.UTF-8';

const commandLineOf = (pid: number): Promise<string> =>
  process.platform === 'win32'
    ? outputOf('powershell.exe', [
        '-NoProfile',
        '-NonInteractive',
        '-Command',
        '[Console]::OutputEncoding = [Text.Encoding]::UTF8; ' +
          `(Get-CimInstance Win32_Process -Filter 'ProcessId = ${pid}').CommandLine`,
      ])
    : // "-ww" turns off the limit on line length.
      outputOf('ps', ['-ww', '-o', 'command=', '-p', `${pid}`], { env: { LC_ALL: LOCALE } });

/** The first match counts: Lunar also loads Fabric, and NeoForge mentions Forge. */
const CLIENTS: readonly (readonly [LanHost['client'], RegExp])[] = [
  ['lunar', /lunarclient|moonsworth/i],
  ['neoforge', /neoforge/i],
  ['quilt', /org\.quiltmc|quilt-loader/i],
  ['fabric', /net\.fabricmc|fabric-loader/i],
  ['forge', /cpw\.mods\.(bootstraplauncher|modlauncher)|minecraftforge|fml\.loading|fmlclient/i],
  ['vanilla', /net\.minecraft\.client\.main\.main/i],
];

export const clientOf = (commandLine: string): LanHost['client'] =>
  CLIENTS.find(([, pattern]) => pattern.test(commandLine))?.[0] ?? 'unknown';

/** Only a game with graphics loads pictures, sounds and native libraries. */
export const isPlayed = (commandLine: string): boolean =>
  /--assetIndex|lwjgl|-Djava\.library\.path/i.test(commandLine);

const FORGE_TARGETS = [
  /--launchtarget["'\s=]+(neo)?(forge|fml)[a-z_]*client/i,
  /--fml\.(neo)?forgeversion(?!\w)/i,
  /(net\.minecraftforge|cpw\.mods)\.fml\.common\.launcher\.fmltweaker/i,
  /(?<!\w)net\.neoforged\.fml\.startup\./i,
];

/** Whether the process starts Forge, and doesn't only mention it. */
export const hasForgeLaunchTarget = (commandLine: string): boolean =>
  FORGE_TARGETS.some((pattern) => pattern.test(commandLine));

/** Returns the game's folder. Without quotes, it ends at the next option. */
export function gameFolderOf(commandLine: string): string | null {
  const [, quoted, unquoted] =
    /--gameDir\s+(?:"([^"]*)"|(.+?)(?=\s+--|$))/m.exec(commandLine) ?? [];
  return (quoted ?? unquoted)?.trim() || null;
}

type Mods = Pick<LanHost, 'kezSkinMod' | 'otherModCount'>;

async function readMods(gameFolder: string | null): Promise<Mods> {
  const unreadable = { kezSkinMod: false, otherModCount: null };
  if (!gameFolder) return unreadable;
  try {
    const folder = join(gameFolder, 'mods');
    const [names, harmless] = await Promise.all([readdir(folder), harmlessModsIn(folder)]);
    return modsAmong(names.filter((name) => !harmless.includes(name)));
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'ENOENT' ? modsAmong([]) : unreadable;
  }
}

export function modsAmong(files: readonly string[]): Mods {
  const mods = files.filter((name) => /\.jar$/i.test(name));
  const others = mods.filter((name) => !/^CustomSkinLoader[_-]/i.test(name));
  return { kezSkinMod: others.length < mods.length, otherModCount: others.length };
}
