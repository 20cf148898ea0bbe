import type { Character } from '#shared/character';
import type { ChatMessage } from '#shared/chatMessage';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { getCharacter, patchCharacter } from '../companions/characters';
import { loadConfig } from '../config/store';
import { foldIfDue } from '../history/continuity';
import { buildLlmProvider } from '../llm/provider';
import { scopedTurnCurrent, trackScopedWrite } from '../profile/barrier';
import { errorName } from '../service/log';
import { answer } from './answer';
import { foldUserNote, markLastMessageCached } from './messages';
import { preparePrompt, punctuationOf } from './prompt';
import { Reply } from './replies';
import { chatLog, runTurn, shortId, storeRow } from './turns';

const BROKE_OFF =
  '[Your answer broke off there, and the player waits for the rest. Do not mention this note.]';

/**
 * Stores the user's line and has the companion answer it. Each row of the answer is stored and then
 * shown as soon as it is whole.
 */
export const sendChatMessage = (
  { characterId, ...line }: ChatLine,
  show: (row: ChatMessage) => void,
): Promise<ChatTurnResult> =>
  runTurn(characterId, async (signal) => {
    const ts = Date.now();
    const model = buildLlmProvider();
    // It gets ready while files are read. A failure counts once the line is stored, below.
    model.catch(() => {});
    const [character, config] = await Promise.all([getCharacter(characterId), loadConfig()]);
    if (!character) throw new Error('Character not found');
    const said: ChatMessage = { ...line, role: 'user', ts };
    await storeRow(characterId, said);
    if (scopedTurnCurrent()) show(said);

    const prompt = await preparePrompt(character, config);
    // A line that is sent again may find the beginning of its answer stored.
    if (prompt.messages.at(-1)?.role === 'assistant') foldUserNote(prompt.messages, BROKE_OFF);
    markLastMessageCached(prompt.messages);
    const reply = new Reply(punctuationOf(character), async (row) => {
      signal.throwIfAborted();
      await storeRow(characterId, row);
      // The next account may have the same companion open by now.
      if (scopedTurnCurrent()) show(row);
    });
    await answer({ characterId, llm: await model, prompt, reply, signal });

    if (scopedTurnCurrent()) await noteChatted(character);
    return { replies: reply.rows, streamed: true };
  });

async function noteChatted({ id, persona }: Character): Promise<void> {
  void foldIfDue(id, persona.expanded);
  const last_chatted = new Date().toISOString();
  try {
    await trackScopedWrite(patchCharacter(id, (character) => ({ ...character, last_chatted })));
  } catch (error) {
    chatLog.warn(`could not stamp last_chatted for ${shortId(id)}: ${errorName(error)}`);
  }
}
