import { GAME_NAMES } from '#shared/games/names';
import { loadConfig } from '../../config/store';
import { withQuote } from '../../conversation/messages';
import type { Part } from '../../conversation/parts';
import { greetVoiceCall, noteSaidBefore, observeKezChat, sendKezChat } from './messagesToBot';
import { quitGame } from './quitGame';
import { hasHeardInGame, type Summoned } from './summoned';

/** Makes a companion in a game hear what is said to her in the app. */
export const activityInGame = (bot: Summoned): Part => ({
  game: GAME_NAMES[bot.game],
  surroundings: async () => ({
    line: whereabouts(bot),
    tools: bot.isOver ? [] : [quitGame(bot)],
    news: () => '',
  }),
  async answerLine({ text, replyTo, voicePeers, typed, interrupted }, storeLine) {
    if (!bot.isThere) {
      noteSaidBefore(bot.characterId, text);
      return null;
    }
    // Store the user's line first, so that her answer follows it.
    await storeLine();
    const from = (await loadConfig()).preferred_name.trim() || 'The player';
    const voice = voicePeers !== undefined && !typed;
    const line = { from, text: withQuote({ text, replyTo }), voice, interrupted };
    return sendKezChat(bot.characterId, line) ? { replies: [] } : null;
  },
  observeLine(from, text) {
    if (!hasHeardInGame(bot, from, text)) observeKezChat(bot.characterId, from, text);
  },
  greetCaller: () => greetVoiceCall(bot.characterId),
});

function whereabouts({ game, isThere, isOver }: Summoned): string {
  const world = `the player's ${GAME_NAMES[game]} world`;
  if (isOver) return `Connection status: you are just leaving ${world}.`;
  return isThere
    ? `Connection status: you are currently IN ${world} (your game session is live).`
    : `Connection status: you are on your way into ${world}, and not there yet.`;
}
