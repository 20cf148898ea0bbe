import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { cp, mkdir, readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { execa } from 'execa';

const GAME = join(import.meta.dirname, 'game');
export const MOD_FOLDER = join(import.meta.dirname, '../../packs/stardew/KezCompanion');

/**
 * The assemblies, in build order. Each is named as in the game, so that the mod's references fit.
 * They have no versions, because .NET loads no mod that was built for a newer version.
 */
const ASSEMBLIES = [
  'MonoGame.Framework',
  'StardewValley.GameData',
  'SMAPI.Toolkit.CoreInterfaces',
  '0Harmony',
  'Stardew Valley',
  'StardewModdingAPI',
];

const sourcesIn = async (folder: string) =>
  (await readdir(folder)).filter((name) => name.endsWith('.cs')).map((name) => join(folder, name));

async function compile(out: string, sources: string[], folder: string, references: string[]) {
  // `mcs` is a batch file on Windows, which Node can't start directly.
  await execa('mcs', [
    out.endsWith('.exe') ? '-target:exe' : '-target:library',
    '-langversion:7',
    `-out:${out}`,
    `-lib:${folder}`,
    ...references.map((name) => `-r:${name}`),
    ...sources,
  ]);
}

/**
 * Builds a stand-in for Stardew Valley, with only what the game has, and our mod against it.
 * Returns the mod's folder.
 */
export async function buildGame(folder: string): Promise<string> {
  const mod = join(folder, 'Mods', 'KezCompanion');
  await mkdir(mod, { recursive: true });
  const built: string[] = [];
  for (const name of ASSEMBLIES) {
    const file = `${name}.${name === 'StardewModdingAPI' ? 'exe' : 'dll'}`;
    const single = join(GAME, `${name}.cs`);
    const sources = name === 'Stardew Valley' ? await sourcesIn(join(GAME, name)) : [single];
    await compile(join(folder, file), sources, folder, built);
    built.push(file);
  }
  await compile(join(mod, 'KezCompanion.dll'), await sourcesIn(MOD_FOLDER), folder, built);
  await cp(join(MOD_FOLDER, 'manifest.json'), join(mod, 'manifest.json'));
  return mod;
}

/** The running game with our mod. */
export class Game {
  /** Everything that a player would see, as [what, who, text], the latest last. */
  readonly shown: string[][] = [];
  private readonly mono: ReturnType<typeof spawn>;

  /** At a speed of 10, ten seconds pass in the game for each real one. */
  constructor(folder: string, mod: string, speed = 1) {
    this.mono = spawn('mono', [join(folder, 'StardewModdingAPI.exe'), mod, `${speed}`], {
      stdio: ['pipe', 'pipe', 'inherit'],
    });
    if (!this.mono.stdout) throw new Error('the game is mute');
    createInterface({ input: this.mono.stdout }).on('line', (line) =>
      this.shown.push(line.split('\t')),
    );
  }

  /** Sends one of the commands listed at the top of `game/StardewModdingAPI.cs`. */
  send(command: string): void {
    this.mono.stdin?.write(`${command}\n`);
  }

  /** Returns the texts that were shown in this way. */
  texts(what: string): string[] {
    return this.shown.filter(([kind]) => kind === what).map(([, , text = '']) => text);
  }

  async stop(): Promise<void> {
    this.mono.stdin?.end();
    if (this.mono.exitCode === null) await once(this.mono, 'exit');
  }
}
