import type { ChatMessage } from '#shared/chatMessage';
import type { ChatLine, ChatTurnResult, SpeechContext } from '#shared/chatTurn';
import { getCharacter } from '../companions/characters';
import { loadConfig } from '../config/store';
import { foldIfDue } from '../history/continuity';
import { buildLlmProvider } from '../llm/provider';
import { scopedTurnCurrent } from '../profile/barrier';
import { prewarmTts } from '../voice/speak/prewarm';
import { answer, CHAT_TOOLS } from './answer';
import { glanceAround } from './glance';
import { stampLastChatted } from './lastChatted';
import { appendUncachedTail, foldUserNote, markLastMessageCached } from './messages';
import { preparePrompt, punctuationOf } from './prompt';
import { Reply } from './replies';
import { SpokenReply } from './spokenReply';
import { endCall } from './tools/endCall';
import { runChatTurn, storeRow } from './turns';

const BROKE_OFF =
  '[Your answer broke off there, and the player waits for the rest. Do not mention this note.]';

/** Shows a row that was stored; `speech` tells how a companion's line on a call is said. */
export type Show = (row: ChatMessage, speech?: SpeechContext) => void;

/**
 * Stores the user's line and has the companion answer it. Each row of the answer is stored and then
 * shown as soon as it is whole.
 */
export const sendChatMessage = (
  { characterId, id, text, replyTo, voicePeers: peers, typed }: ChatLine,
  show: Show,
): Promise<ChatTurnResult> =>
  runChatTurn(characterId, async (signal) => {
    const ts = Date.now();
    if (peers) prewarmTts();
    const model = buildLlmProvider();
    // It gets ready while files are read. A failure counts once the line is stored, below.
    model.catch(() => {});
    const [character, config] = await Promise.all([getCharacter(characterId), loadConfig()]);
    if (!character) throw new Error('Character not found');
    const said: ChatMessage = {
      id,
      role: 'user',
      text,
      ts,
      ...(replyTo && { replyTo }),
      ...(peers && { voice: true }),
      ...(typed && { typed }),
    };
    await storeRow(characterId, said);
    if (scopedTurnCurrent()) show(said);

    const prompt = await preparePrompt(character, config, { call: peers && { peers } });
    // A line that is sent again may find the beginning of its answer stored.
    if (prompt.messages.at(-1)?.role === 'assistant') foldUserNote(prompt.messages, BROKE_OFF);
    markLastMessageCached(prompt.messages);
    const news = prompt.surroundings?.news() ?? '';
    appendUncachedTail(prompt.messages, news, prompt.now);

    const llm = await model;
    if (peers) await glanceAround(prompt, llm);
    const deliver = async (row: ChatMessage, speech: SpeechContext) => {
      signal.throwIfAborted();
      const stored = storeRow(characterId, row);
      // What stands on the page must last. A voice may begin while its words are written down.
      if (!peers) await stored;
      // The next account may have the same companion open by now.
      if (scopedTurnCurrent()) show(row, peers && speech);
      await stored;
    };
    const result: ChatTurnResult = { replies: [], streamed: true };
    const hangUp = endCall(() => {
      result.endCall = true;
    });
    const reply = peers
      ? new SpokenReply(deliver, llm.backend === 'local')
      : new Reply(punctuationOf(character), deliver);
    const tools = peers ? [hangUp, ...CHAT_TOOLS] : CHAT_TOOLS;
    await answer({ characterId, llm, prompt, reply, signal, tools, maySayNothing: !!peers });

    if (scopedTurnCurrent()) {
      void foldIfDue(characterId, character.persona.expanded);
      await stampLastChatted(characterId);
    }
    return { ...result, replies: reply.rows };
  });
