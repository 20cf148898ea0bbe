import { mkdir, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { onTestFinished } from 'vitest';
import { startKez } from '../dev/driver/kez';
import { ownWorlds } from '../dev/minecraft/ownWorlds';
import { World } from '../dev/minecraft/world';

/** The game's folder in the user's home. */
const GAME_FOLDER =
  process.platform === 'darwin' ? 'Library/Application Support/minecraft' : '.minecraft';

/** Starts Kez for Sam, who has an unmodified game. Kez finds only the world of `openWorld`. */
export async function startForSam() {
  const worlds = await ownWorlds();
  onTestFinished(() => rm(worlds.folder, { recursive: true }));
  const kez = await startKez({
    env: worlds.env,
    async prepare(userData) {
      const [profile, game] = [
        join(userData, 'profiles/local'),
        join(userData, '../..', GAME_FOLDER),
      ];
      for (const folder of [profile, game]) await mkdir(folder, { recursive: true });
      await writeFile(join(profile, 'config.json'), JSON.stringify({ preferred_name: 'Sam' }));
      await writeFile(join(game, 'launcher_profiles.json'), '{"profiles":{}}');
    },
  });
  const openWorld = async () => {
    const world = await World.start();
    await worlds.show(world);
    return world;
  };
  return { kez, page: kez.page, cloud: kez.cloud, openWorld };
}
