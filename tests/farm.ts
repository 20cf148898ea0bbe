import { mkdir, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { startKez } from '../dev/driver/kez';
import type { Program, ProgramOptions } from '../dev/driver/program';
import type { BotScript } from '../src/main/games/testGame';

const farmOf = (userData: string) => join(userData, '../../farm.json');

/** Creates the files of an installed game that the program looks for. */
async function installGame(userData: string): Promise<void> {
  const gamePath = join(userData, '../../Stardew Valley');
  const files = {
    'Stardew Valley.dll': '',
    'StardewModdingAPI.dll': '',
    'StardewModdingAPI.deps.json': '',
    StardewValley: 'StardewModdingAPI',
    'Mods/KezCompanion/KezCompanion.dll': '',
    'Mods/KezCompanion/manifest.json': '{"Version":"0.1.4"}',
    'Mods/KezCompanion/config.json': '{"Token":"0123456789abcdef"}',
  };
  await mkdir(join(gamePath, 'Mods/KezCompanion'), { recursive: true });
  for (const [path, text] of Object.entries(files)) await writeFile(join(gamePath, path), text);
  await writeFile(join(userData, 'stardew-game-path.json'), JSON.stringify({ gamePath }));
}

/** Opens a farm for companions. Their bots do what `script` says. */
export const openFarm = (userData: string, script: BotScript = {}) =>
  writeFile(farmOf(userData), JSON.stringify(script));

export const closeFarm = (userData: string) => rm(farmOf(userData));

/** Starts Kez for Sam, who has a farm open in Stardew Valley. `script` controls the bots. */
export const startWithFarm = (
  script?: BotScript,
  prepare?: ProgramOptions['prepare'],
  bot = join(import.meta.dirname, '../dev/scriptedBot.mjs'),
): Promise<Program> =>
  startKez({
    variant: 'games',
    env: { KEZ_BOT: bot },
    async prepare(userData, cloud) {
      const profile = join(userData, 'profiles/local');
      await mkdir(profile, { recursive: true });
      await writeFile(join(profile, 'config.json'), JSON.stringify({ preferred_name: 'Sam' }));
      await installGame(userData);
      await openFarm(userData, script);
      await prepare?.(userData, cloud);
    },
  });
