import { remember } from '../conversation/tools/remember';
import { buildTurnEndBlock } from './prompt';
import {
  linesIn,
  noteFailure,
  remembered,
  type Table,
  takeSeat,
  textOf,
  whileSheSits,
} from './table';

const TIMEOUT_MS = 12_000;
const MAX_TOKENS = 200;

type TurnEnd = Parameters<typeof buildTurnEndBlock>[1];

/** Has her say a word on a turn that is over. Never rejects. */
export async function reactToTurn(game: Table, end: TurnEnd, turn: AbortSignal): Promise<void> {
  const { characterId } = game;
  try {
    await whileSheSits(characterId, turn, async (signal) => {
      const seat = await takeSeat(characterId);
      signal.throwIfAborted();
      const { content } = await seat.llm.call({
        system: seat.system,
        messages: [
          { role: 'user', content: `${buildTurnEndBlock(game.view(), end)}\n\n${seat.now}` },
        ],
        tools: [remember.definition],
        maxTokens: MAX_TOKENS,
        timeoutMs: TIMEOUT_MS,
        signal,
      });
      signal.throwIfAborted();
      await remembered(characterId, content, seat);
      for (const line of await linesIn(textOf(content), seat.style)) game.say('ai', line);
      game.push();
    });
  } catch (error) {
    if (!turn.aborted) noteFailure(game, 'turn_end', error);
  }
}
