import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { startKez } from '../dev/driver/kez';
import type { Program, ProgramOptions } from '../dev/driver/program';
import type { BotScript } from '../src/main/games/testGame';

/** Opens a farm to companions, whose bots then do what `script` says. */
export const openFarm = (userData: string, script: BotScript = {}) =>
  writeFile(join(userData, '../../farm.json'), JSON.stringify(script));

/** Starts Kez for Sam, who has a farm open in Stardew Valley. */
export const startWithFarm = (
  script?: BotScript,
  prepare?: ProgramOptions['prepare'],
): Promise<Program> =>
  startKez({
    variant: 'games',
    env: { KEZ_BOT: join(import.meta.dirname, '../dev/scriptedBot.mjs') },
    async prepare(userData, cloud) {
      const profile = join(userData, 'profiles/local');
      await mkdir(profile, { recursive: true });
      await writeFile(join(profile, 'config.json'), JSON.stringify({ preferred_name: 'Sam' }));
      await openFarm(userData, script);
      await prepare?.(userData, cloud);
    },
  });
