import { spawn } from 'node:child_process';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, test, vi } from 'vitest';
import {
  clientOf,
  gameFolderOf,
  hasForgeLaunchTarget,
  isPlayed,
  modsAmong,
  readHostClient,
} from './hostClient';

const main = 'net.minecraft.client.main.Main';

test.each([
  [`java -cp a.jar ${main} --version 1.21`, 'vanilla', false],
  [`java net.fabricmc.loader.impl.launch.knot.KnotClient ${main}`, 'fabric', false],
  [`java -Duser.home=/home/sam/.lunarclient net.fabricmc.loader`, 'lunar', false],
  ['java org.quiltmc.loader.impl.launch.knot.KnotClient', 'quilt', false],
  ['java cpw.mods.bootstraplauncher.BootstrapLauncher --launchTarget forgeclient', 'forge', true],
  ['java cpw.mods.modlauncher.Launcher --launchTarget fmlserver', 'forge', false],
  ['java -cp neoforge.jar --fml.neoForgeVersion 21.1.5', 'neoforge', true],
  ['java --fml.forgeVersionX 1', 'unknown', false],
  ['java net.neoforged.fml.startup.Client', 'neoforge', true],
])('the command line "%s" belongs to the client %s', (commandLine, client, launchesForge) => {
  expect(clientOf(commandLine)).toBe(client);
  expect(hasForgeLaunchTarget(commandLine)).toBe(launchesForge);
});

test.each([
  [`java -cp lwjgl-3.3.3.jar ${main} --version 1.21 --assetIndex 17`, true],
  ['java -Djava.library.path=/home/sam/instances/hut/natives org.launcher.EntryPoint', true],
  ['java -Xmx4G -jar server.jar nogui', false],
  ['java net.fabricmc.loader.impl.launch.server.FabricServerLauncher', false],
  ['java -cp a.jar cpw.mods.modlauncher.Launcher --gameDir . --launchTarget forgeserver', false],
])('the command line "%s" is a game and not a server: %s', (commandLine, expected) => {
  expect(isPlayed(commandLine)).toBe(expected);
});

test.each([
  ['java --gameDir "C:\\Users\\Sam Lee\\mc" --version 1', 'C:\\Users\\Sam Lee\\mc'],
  ['java --gameDir /home/Sam Lee/mc --version 1', '/home/Sam Lee/mc'],
  ['java --gameDir /home/sam/mc', '/home/sam/mc'],
  ['java --gamedir /home/sam/mc', null],
])('finds the game folder of %s', (commandLine, folder) => {
  expect(gameFolderOf(commandLine)).toBe(folder);
});

test('finds the mods of a game in a folder with special characters', async () => {
  const folder = join(await mkdtemp(join(tmpdir(), 'kez-')), 'Große Spiele');
  await mkdir(join(folder, 'mods'), { recursive: true });
  await writeFile(join(folder, 'mods', 'sodium.jar'), '');
  // As for a program that was started by a click, which has no locale.
  vi.stubEnv('LANG', undefined);
  vi.stubEnv('LC_ALL', undefined);
  const args = ['-e', 'setInterval(() => {}, 1000)', 'net.fabricmc', '--gameDir', folder];
  const game = spawn(process.execPath, args);
  try {
    // On Windows, the first start of PowerShell may exceed the time limit.
    await expect.poll(() => readHostClient(game.pid ?? 0)).toMatchObject({ otherModCount: 1 });
  } finally {
    game.kill();
    await rm(dirname(folder), { recursive: true });
  }
});

test('counts the mods without the skin mod', () => {
  const files = ['CustomSkinLoader_Fabric-14.20.jar', 'sodium.JAR', 'readme.txt'];
  expect(modsAmong(files)).toEqual({ kezSkinMod: true, otherModCount: 1 });
});
