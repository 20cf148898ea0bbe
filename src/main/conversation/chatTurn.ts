import type { ChatMessage } from '#shared/chatMessage';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { scopedTurnCurrent, withScopedTurn } from '../profile/barrier';
import { prewarmTts } from '../voice/speak/prewarm';
import { stampLastChatted } from './lastChatted';
import { hearFirst } from './parts';
import type { Show } from './show';
import { type Occasion, speak } from './speak';
import { runChatTurn, storeRow } from './turns';

/**
 * Stores the user's line and has the companion answer it, unless a game that she plays does. Each row
 * of the answer is stored and then shown as soon as it is whole.
 */
export const sendChatMessage = (line: ChatLine, show: Show): Promise<ChatTurnResult> =>
  withScopedTurn(async () => {
    const { characterId, id, text, replyTo, voicePeers: peers, typed, interrupted } = line;
    const said: ChatMessage = {
      id,
      role: 'user',
      text,
      ts: Date.now(),
      ...(replyTo && { replyTo }),
      ...(peers && { voice: true }),
      ...(typed && { typed }),
      ...(interrupted?.line && { cutOff: interrupted.line }),
    };
    const store = async () => {
      await storeRow(characterId, said);
      if (scopedTurnCurrent()) show(said);
    };
    let kept: Promise<void> | undefined;
    const keep = () => {
      kept ??= store();
      return kept;
    };
    if (peers) prewarmTts();
    const surface = peers ? 'call' : 'chat';
    const answer = async (signal: AbortSignal): Promise<ChatTurnResult> => {
      const occasion: Occasion = { characterId, surface, peers, keepLine: keep, show };
      const { messages: replies, endCall } = await speak(occasion, signal);
      return { replies, streamed: true, ...(endCall && { endCall }) };
    };
    const heard = await hearFirst(line, keep).catch(async (error) => {
      await keep();
      throw error;
    });
    if (heard) await keep();
    const result = heard ?? (await runChatTurn(characterId, answer));
    if (scopedTurnCurrent()) await stampLastChatted(characterId);
    return { ...result, ...(heard && { routed: true }) };
  });
