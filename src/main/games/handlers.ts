import { z } from 'zod';
import { GAME_IDS } from '#shared/games/names';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle, listen } from '../ipc/handle';
import { pushToAll } from '../windows/push';
import { interruptInGame } from './bots/messagesToBot';
import { ensurePack, getPackState, onGamePackState } from './packs/packs';
import { botStatuses } from './statuses';
import { clearSummonBlock } from './summonBlocks';
import { checkWorld, followWorld, worldStates } from './worlds';

const { bot, game, world } = IpcChannel;
const GameIdSchema = z.enum(GAME_IDS);

handle(bot.getStatuses, [], botStatuses);
handle(
  bot.summon,
  [z.object({ characterId: IdSchema, game: GameIdSchema })],
  async ({ characterId, game }) => {
    // The user's request counts, even if earlier attempts have blocked it.
    clearSummonBlock(characterId);
    const { summon } = await import('./bots/summon');
    await summon(characterId, game);
  },
);
handle(bot.stop, [IdSchema.optional()], async (characterId) => {
  const { stop } = await import('./bots/summon');
  await stop(characterId);
});
handle(bot.interrupt, [IdSchema], (characterId) => {
  interruptInGame(characterId);
});

handle(world.get, [], worldStates);
handle(world.checkNow, [GameIdSchema], checkWorld);
listen(world.follow, [GameIdSchema, z.boolean()], followWorld);

onGamePackState((change) => pushToAll(game.packProgress, change));
handle(game.packState, [z.object({ game: GameIdSchema })], ({ game }) => getPackState(game));
handle(game.packEnsure, [z.object({ game: GameIdSchema })], async ({ game }) => {
  // The page gets the error from the pack's state.
  await ensurePack(game).catch(() => {});
  return getPackState(game);
});
