import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { app } from 'electron';
import { beforeEach, vi } from 'vitest';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import { MINECRAFT_PATH, makeJar } from '../../../../dev/cloud/minecraft';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { paths } from '../../profile/paths';
import { thisMachine } from '../machine';
import { vanillaPath } from './installs/folders';

/** A Fabric mod of the player's. It only runs on clients, so other players don't need it. */
export const makeMod = (id: string, depends: object = {}, extra: object = {}) => {
  const base = { schemaVersion: 1, id, version: '1.0.0', environment: 'client' };
  return makeJar({ 'fabric.mod.json': { ...base, depends, ...extra } });
};

export const PROFILES = {
  clientToken: 'of the player',
  profiles: {
    theirs: { name: 'My pack', type: 'custom', lastVersionId: '1.21.4', javaArgs: '-Xmx4G' },
  },
  selectedProfile: 'theirs',
  settings: { keepLauncherOpen: true },
  version: 3,
};

/** The files of a player who uses the official launcher. */
const PLAYER_FILES: Record<string, string | Uint8Array> = {
  'launcher_profiles.json': JSON.stringify(PROFILES),
  'options.txt': 'fov:0.5\n',
  'servers.dat': 'their servers',
  'resourcepacks/faithful.zip': 'their textures',
  'saves/home/level.dat': 'their world',
  'versions/1.21.4/1.21.4.json': '{}',
  'mods/sodium.jar': makeMod('sodium', { minecraft: ['1.21.4', '26.1'] }),
};

/** Gives each test a home with Minecraft, and a cloud that plays the setup's services. */
export function playersMinecraft() {
  const scripted = scriptedCloud();
  beforeEach(async () => {
    app.setPath('home', join(paths.userData(), 'home'));
    // On Windows, this would lead to the developer's own game.
    vi.stubEnv('APPDATA', '');
    vi.stubEnv('KEZ_MINECRAFT_SERVICES', scripted.cloud.apiUrl + MINECRAFT_PATH);
    await resetMinecraft();
  });
  return scripted;
}

/** Restores the player's game as it was before any setup. */
export async function resetMinecraft(): Promise<void> {
  await rm(minecraft(), { recursive: true, force: true });
  await putInto(minecraft(), PLAYER_FILES);
}

/** Returns a path in the game of this test's player. */
export const minecraft = (...parts: string[]) =>
  join(vanillaPath({ ...thisMachine(), env: {} }), ...parts);

export async function putInto(folder: string, files: typeof PLAYER_FILES): Promise<void> {
  for (const [name, content] of Object.entries(files)) {
    await mkdir(dirname(join(folder, name)), { recursive: true });
    await writeFile(join(folder, name), content);
  }
}

/** Returns the content of every file in a folder, by its path with slashes. */
export async function filesIn(folder: string): Promise<Record<string, string>> {
  const entries = await readdir(folder, { recursive: true, withFileTypes: true });
  const files = entries.filter((entry) => !entry.isDirectory());
  const contents = files.map(async (file) => {
    const path = join(file.parentPath, file.name);
    const name = path.slice(folder.length + 1).replaceAll('\\', '/');
    return [name, await readFile(path, 'latin1')] as const;
  });
  return Object.fromEntries(await Promise.all(contents));
}
