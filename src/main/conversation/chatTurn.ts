import type { ChatMessage } from '#shared/chatMessage';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { scopedTurnCurrent, withScopedTurn } from '../profile/barrier';
import { noteSpokenLine } from '../voice/languageAutoSwitch';
import { prewarmTts } from '../voice/speak/prewarm';
import { type Deliver, intoChat } from './deliver';
import { stampLastChatted } from './lastChatted';
import { type KeepLine, offerLineToParts } from './parts';
import type { Show } from './show';
import { type Occasion, speak } from './speak';
import { runChatTurn, storeRow } from './turns';

/**
 * Stores the user's line and has the companion answer it, or the game that she is in. Each row of
 * the answer is stored and shown as soon as it is complete.
 */
export const sendChatMessage = (line: ChatLine, show: Show): Promise<ChatTurnResult> =>
  withScopedTurn(async () => {
    const { characterId, voicePeers, typed } = line;
    if (voicePeers && !typed) void noteSpokenLine(line.text);
    const sent = rowOf(line);
    const store = async (row: ChatMessage) => {
      await storeRow(characterId, row);
      if (scopedTurnCurrent()) show(row);
    };
    let stored: Promise<void> | undefined;
    const keepLine: KeepLine = (marks) => {
      stored ??= store({ ...sent, ...marks });
      return stored;
    };
    if (voicePeers) prewarmTts();
    const gameAnswer = await offerLineToParts(line, keepLine).catch(async (error) => {
      await keepLine();
      throw error;
    });
    if (gameAnswer) await keepLine();
    const toChat = intoChat(characterId, show);
    const deliver: Deliver = (answer, ...rest) =>
      toChat({ ...answer, ...(typed && { typed }) }, ...rest);
    const result = gameAnswer ?? (await answer(line, { keepLine, deliver }));
    if (scopedTurnCurrent()) await stampLastChatted(characterId);
    return { ...result, ...(gameAnswer && { routed: true }) };
  });

const rowOf = ({ id, text, replyTo, voicePeers, typed }: ChatLine): ChatMessage => ({
  id,
  role: 'user',
  text,
  ts: Date.now(),
  ...(replyTo && { replyTo }),
  ...(voicePeers && { voice: true }),
  ...(typed && { typed }),
});

const answer = (
  { characterId, voicePeers: peers, typed, isUnanswered }: ChatLine,
  options: Pick<Occasion, 'keepLine' | 'deliver'>,
): Promise<ChatTurnResult> =>
  runChatTurn(
    characterId,
    async (signal) => {
      const surface = peers ? 'call' : 'chat';
      const maySayNothing = isUnanswered ? false : undefined;
      const occasion = { ...options, characterId, surface, peers, maySayNothing } as const;
      const spoken = await speak(occasion, signal);
      return { replies: spoken.messages, streamed: true, ...(spoken.endCall && { endCall: true }) };
    },
    !peers || typed,
  );
