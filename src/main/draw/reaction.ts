import { isDeclined } from '../models/refusal';
import {
  askForWords,
  chatLinesOf,
  type GameContext,
  noteFailure,
  prepareModel,
  runDuringTurn,
} from './gameContext';
import { buildTurnEndBlock, type TurnEnd } from './prompt';

const TIMEOUT_MS = 12_000;
const MAX_TOKENS = 200;

/** Shows the companion's comment on a finished turn, or her answer to later lines. Never rejects. */
export async function reactToTurn(
  game: GameContext,
  end: TurnEnd,
  turn: AbortSignal,
): Promise<void> {
  const { characterId } = game;
  try {
    await runDuringTurn(characterId, turn, async (signal) => {
      const context = await prepareModel(characterId);
      signal.throwIfAborted();
      const content = `${buildTurnEndBlock(game.view(), end)}\n\n${context.now}`;
      const request = {
        messages: [{ role: 'user' as const, content }],
        maxTokens: MAX_TOKENS,
        timeoutMs: TIMEOUT_MS,
        signal,
      };
      const words = await askForWords(characterId, context, request, end.playerLines);
      for (const line of await chatLinesOf(words, context.style)) game.say('ai', line);
      game.push();
    });
  } catch (error) {
    if (turn.aborted) return;
    noteFailure(game, 'turn_end', error);
    // The player may have said something that needs an answer.
    if (isDeclined(error) || end.playerLines.length > 0) game.addFailureLine(error);
  }
}
