import { mkdir, readFile, utimes } from 'node:fs/promises';
import { join } from 'node:path';
import { app } from 'electron';
import { execa } from 'execa';
import { beforeEach, expect, test, vi } from 'vitest';
import { writeGameFile } from '../../writeGameFile';
import { minecraft, playersMinecraft, putInto } from '../testMinecraft';
import {
  isLauncherOrGameRunning,
  isLauncherRunning,
  launcherCandidates,
  openMinecraftLauncher,
} from './launcher';
import { startMinecraft } from './startMinecraft';

vi.mock('execa', () => ({ execa: vi.fn() }));
vi.mock('../../writeGameFile', { spy: true });
const answer = (result: object) => vi.mocked(execa).mockResolvedValueOnce(result as never);

playersMinecraft();
beforeEach(() => {
  vi.mocked(execa).mockReset();
});

test('of two launchers on Windows, the one in use goes first', async () => {
  const home = app.getPath('home');
  const env = { LOCALAPPDATA: join(home, 'local'), ProgramFiles: join(home, 'programs') };
  const kinds = async () =>
    (await launcherCandidates({ platform: 'win32', home, env }, minecraft())).map(
      ({ kind }) => kind,
    );
  expect(await kinds()).toEqual([]);
  await putInto(env.ProgramFiles, { 'Minecraft Launcher/MinecraftLauncher.exe': '' });
  expect(await kinds()).toEqual(['windows']);
  await mkdir(join(env.LOCALAPPDATA, 'Packages/Microsoft.4297127D64EC6_8wekyb3d8bbwe'), {
    recursive: true,
  });
  await putInto(minecraft(), {
    'launcher_accounts.json': '',
    'launcher_accounts_microsoft_store.json': '',
  });
  await utimes(minecraft('launcher_accounts.json'), 2000, 2000);
  await utimes(minecraft('launcher_accounts_microsoft_store.json'), 1000, 1000);
  expect(await kinds()).toEqual(['windows', 'windows-store']);
  await utimes(minecraft('launcher_accounts.json'), 1000, 1000);
  expect(await kinds()).toEqual(['windows-store', 'windows']);
});

test('a Mac opens the launcher wherever it is installed', async () => {
  const machine = { platform: 'darwin', home: app.getPath('home'), env: {} } as const;
  answer({ exitCode: 0 });
  expect(await openMinecraftLauncher(machine)).toEqual({ ok: true, launcher: 'mac' });
  expect(vi.mocked(execa).mock.lastCall?.slice(0, 2)).toEqual([
    '/usr/bin/open',
    ['-b', 'com.mojang.minecraftlauncher'],
  ]);
  vi.mocked(execa).mockRejectedValueOnce(new Error('no such program'));
  expect(await openMinecraftLauncher(machine)).toEqual({ ok: false, reason: 'launch_failed' });
});

test('the launcher and the game are recognised by their processes', async () => {
  answer({ exitCode: 1 });
  expect(await isLauncherOrGameRunning('darwin')).toBe(false);
  answer({ timedOut: true });
  expect(await isLauncherOrGameRunning('darwin')).toBeNull();
  const stdout = '"System","4"\r\n"javaw.exe","12","Console"\r\n';
  answer({ failed: false, stdout });
  expect(await isLauncherOrGameRunning('win32')).toBe(true);
  answer({ failed: false, stdout });
  expect(await isLauncherRunning('win32')).toBe(false);
  expect(await isLauncherOrGameRunning('linux')).toBeNull();
});

test('a profile is selected only if the launcher is closed, since an open one would undo it', async () => {
  const machine = { platform: 'darwin', home: app.getPath('home'), env: {} } as const;
  const folder = join(machine.home, 'Library/Application Support/minecraft');
  const kez = { name: 'Kez 1.21.4', lastVersionId: 'fabric-loader-0.16.10-1.21.4', gameDir: 'kez' };
  const document = { profiles: { theirs: {}, kez }, selectedProfile: 'theirs' };
  await putInto(folder, {
    'launcher_profiles.json': JSON.stringify(document),
    'kez/mods/CustomSkinLoader_Fabric-14.24.jar': '',
  });
  for (const alreadyOpen of [true, false]) {
    answer({ exitCode: alreadyOpen ? 0 : 1 });
    answer({ exitCode: 0 });
    expect(await startMinecraft({}, machine)).toEqual({
      ok: true,
      profileName: 'Kez 1.21.4',
      mcVersion: '1.21.4',
      launcher: 'mac',
      alreadyOpen,
    });
    const { selectedProfile } = JSON.parse(
      await readFile(join(folder, 'launcher_profiles.json'), 'utf8'),
    );
    expect(selectedProfile).toBe(alreadyOpen ? 'theirs' : 'kez');
  }
  vi.mocked(writeGameFile).mockRejectedValueOnce(new Error('EROFS'));
  answer({ exitCode: 1 });
  answer({ exitCode: 0 });
  expect(await startMinecraft({}, machine)).toMatchObject({ ok: true, alreadyOpen: true });
});
