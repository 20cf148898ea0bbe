import type { FromBot } from '#shared/games/botMessages';
import type { GameModule } from './modules';

/** One step of `dev/scriptedBot.mjs`: send a message, wait for milliseconds, or end in this way. */
type Step = FromBot | number | 'exit' | 'crash' | 'hang';

/** The steps for each type of message, or for a line with these words. */
export type BotScript = Record<string, Step[]>;

/** Returns a game with an open world. Tests override the fields that matter to them. */
export const testGame = (script: BotScript = {}, fields: Partial<GameModule> = {}): GameModule => ({
  id: 'stardew',
  displayName: 'Stardew Valley',
  effectiveUsername: ({ name }) => name,
  collides: (a, b) => a.toLowerCase() === b.toLowerCase(),
  watcher: {
    start() {},
    checkNow: async () => ({ game: 'stardew', kind: 'open' }),
    stop() {},
  },
  getWorldState: () => ({ game: 'stardew', kind: 'open' }),
  getJoinTarget: () => ({ label: 'Acorn Farm', script }),
  joinTargetMissingError: { error: 'GAME_WORLD_NOT_OPEN', message: 'No farm is open.' },
  ...fields,
});
