import { mkdir, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { startKez } from '../dev/driver/kez';
import type { Program, ProgramOptions } from '../dev/driver/program';
import type { BotScript } from '../src/main/games/testGame';

const farmOf = (userData: string) => join(userData, '../../farm.json');

/** Opens a farm to companions, whose bots then do what `script` says. */
export const openFarm = (userData: string, script: BotScript = {}) =>
  writeFile(farmOf(userData), JSON.stringify(script));

export const closeFarm = (userData: string) => rm(farmOf(userData));

/** Starts Kez for Sam, who has a farm open in Stardew Valley. `bot` plays for whoever joins. */
export const startWithFarm = (
  script?: BotScript,
  prepare?: ProgramOptions['prepare'],
  bot = join(import.meta.dirname, '../dev/scriptedBot.mjs'),
): Promise<Program> =>
  startKez({
    variant: 'games',
    env: { KEZ_BOT: bot, KEZ_TRY_GAMES: 'stardew' },
    async prepare(userData, cloud) {
      const profile = join(userData, 'profiles/local');
      await mkdir(profile, { recursive: true });
      await writeFile(join(profile, 'config.json'), JSON.stringify({ preferred_name: 'Sam' }));
      await openFarm(userData, script);
      await prepare?.(userData, cloud);
    },
  });
