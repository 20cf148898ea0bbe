import type { ChatMessage } from '#shared/chatMessage';
import { getCharacter } from '../companions/characters';
import { loadConfig } from '../config/store';
import { readRecent } from '../history/transcript';
import { CHAT_TIMEOUT_MS } from '../llm/deadline';
import { buildLlmProvider } from '../llm/provider';
import { REPLY_MAX_TOKENS } from './answer';
import { foldUserNote, TRANSCRIPT_STOP_SEQUENCES } from './messages';
import { preparePrompt, punctuationOf } from './prompt';
import { Reply } from './replies';
import { isChatAborted, isTurnRunning, runTurn, storeRow } from './turns';

const THOUGHT =
  '[A thought crosses your mind (not the player speaking; never quote or mention this note): You were just summoned to Velmora, Earth, by this human. Say something to the human. Ask about them if you are curious, or just say hi if you are not. Stay true to your own character.]';

const greetings = new Map<string, Promise<ChatMessage[]>>();

/**
 * The first words of a companion that has never been talked to; none from any other. A user who
 * writes first is answered instead.
 */
export function sendFirstMeetingTurn(characterId: string): Promise<ChatMessage[]> {
  const running = greetings.get(characterId);
  if (running) return running;
  if (isTurnRunning(characterId)) return Promise.resolve([]);
  const greeting = greet(characterId).finally(() => greetings.delete(characterId));
  greetings.set(characterId, greeting);
  return greeting;
}

async function greet(characterId: string): Promise<ChatMessage[]> {
  try {
    return await runTurn(characterId, (signal) => firstWords(characterId, signal));
  } catch (error) {
    if (isChatAborted(error)) return [];
    throw error;
  }
}

async function firstWords(characterId: string, signal: AbortSignal): Promise<ChatMessage[]> {
  const [character, config, history] = await Promise.all([
    getCharacter(characterId),
    loadConfig(),
    readRecent(characterId, 1),
  ]);
  if (!character || character.last_chatted || history.length > 0) return [];

  const [llm, { system, messages }] = await Promise.all([
    buildLlmProvider(),
    preparePrompt(character, config, { tools: false }),
  ]);
  foldUserNote(messages, THOUGHT);
  const { text, stopReason } = await llm.call({
    system,
    messages,
    stopSequences: TRANSCRIPT_STOP_SEQUENCES,
    maxTokens: REPLY_MAX_TOKENS,
    timeoutMs: CHAT_TIMEOUT_MS,
    signal,
  });
  signal.throwIfAborted();
  const reply = new Reply(punctuationOf(character), (row) => storeRow(characterId, row));
  await reply.hear(text);
  await reply.end(stopReason === 'max_tokens');
  return reply.rows;
}
