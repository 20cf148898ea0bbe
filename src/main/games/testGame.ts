import type { FromBot } from '#shared/games/botMessages';
import type { GameModule } from './modules';

/** What `dev/scriptedBot.mjs` does, one after the other: say something, wait so long, or end somehow. */
type Step = FromBot | number | 'exit' | 'crash' | 'hang';

/** What it does when a message of a type comes, or a line with these words. */
export type BotScript = Record<string, Step[]>;

/** A game for tests, in which they name only what matters to them. Its world is open. */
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
