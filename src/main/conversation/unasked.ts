import type { Character } from '#shared/character';
import type { ChatMessage } from '#shared/chatMessage';
import type { UserConfig } from '#shared/config';
import { CHAT_TIMEOUT_MS } from '../llm/deadline';
import { buildLlmProvider } from '../llm/provider';
import { REPLY_MAX_TOKENS } from './answer';
import { faceCuesOf } from './faceCues';
import { foldUserNote, TRANSCRIPT_STOP_SEQUENCES } from './messages';
import { preparePrompt, punctuationOf } from './prompt';
import { Reply } from './replies';
import { storeRow } from './turns';

/** What a companion writes because of `note`, and not of anything that the player said. */
export async function sayUnasked(
  character: Character,
  config: UserConfig,
  note: string,
  signal?: AbortSignal,
): Promise<ChatMessage[]> {
  const [llm, { system, messages, now }] = await Promise.all([
    buildLlmProvider(),
    preparePrompt(character, config, { tools: false }),
  ]);
  foldUserNote(messages, `${note}\n${now}`);
  const { text, stopReason } = await llm.call({
    system,
    messages,
    stopSequences: TRANSCRIPT_STOP_SEQUENCES,
    maxTokens: REPLY_MAX_TOKENS,
    timeoutMs: CHAT_TIMEOUT_MS,
    signal,
  });
  signal?.throwIfAborted();
  const reply = new Reply(punctuationOf(character), (row) => storeRow(character.id, row));
  reply.faces = await faceCuesOf(character.id);
  await reply.hear(text);
  await reply.end(stopReason === 'max_tokens');
  reply.faces?.end();
  return reply.rows;
}
