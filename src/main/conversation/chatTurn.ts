import type { ChatMessage } from '#shared/chatMessage';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { scopedTurnCurrent } from '../profile/barrier';
import { prewarmTts } from '../voice/speak/prewarm';
import { stampLastChatted } from './lastChatted';
import type { Show } from './show';
import { speak } from './speak';
import { runChatTurn, storeRow } from './turns';

/**
 * Stores the user's line and has the companion answer it. Each row of the answer is stored and then
 * shown as soon as it is whole.
 */
export const sendChatMessage = (
  { characterId, id, text, replyTo, voicePeers: peers, typed }: ChatLine,
  show: Show,
): Promise<ChatTurnResult> =>
  runChatTurn(characterId, async (signal) => {
    const said: ChatMessage = {
      id,
      role: 'user',
      text,
      ts: Date.now(),
      ...(replyTo && { replyTo }),
      ...(peers && { voice: true }),
      ...(typed && { typed }),
    };
    const begin = async () => {
      await storeRow(characterId, said);
      if (scopedTurnCurrent()) show(said);
    };
    if (peers) prewarmTts();
    const surface = peers ? 'call' : 'chat';
    const { messages: replies, endCall } = await speak(
      { characterId, surface, peers, begin, show },
      signal,
    );
    if (scopedTurnCurrent()) await stampLastChatted(characterId);
    return { replies, streamed: true, ...(endCall && { endCall }) };
  });
