import type { SpokenTurn } from '#shared/calls';
import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { getCharacter } from '../companions/characters';
import { loadConfig } from '../config/store';
import { foldIfDue } from '../history/continuity';
import { buildLlmProvider } from '../llm/provider';
import type { ContentBlock, ModelRequest } from '../models/types';
import { scopedTurnCurrent } from '../profile/barrier';
import { answer, CHAT_TOOLS, interrupted } from './answer';
import type { Deliver } from './deliver';
import { firstCallNote } from './firstMoment';
import { glanceAround } from './glance';
import { appendUncachedTail, markLastMessageCached } from './messages';
import { preparePrompt, punctuationOf } from './prompt';
import { Reply } from './replies';
import { SpokenReply } from './spokenReply';
import type { Surface } from './surroundings';
import { endCall } from './tools/endCall';
import type { ChatTool } from './tools/tool';

/** Told to the companion if the last stored row is her own: her earlier answer was interrupted. */
const BROKE_OFF =
  '[Your answer broke off there, and the player waits for the rest. Do not mention this note.]';

/** Told to the companion if she may have lost a note or a promised deed. */
const INTERRUPTED =
  '[Your last answer was interrupted before you could use a tool with it. If you were about to save a note, or to begin something that you promised, and it still fits, do that with this answer. Do not mention this note.]';

export interface Occasion {
  characterId: string;
  surface: Surface;
  /** The other companions on a call. */
  peers?: readonly string[];
  /** Stores the line that the companion answers. */
  keepLine?: () => Promise<unknown>;
  /** Why the companion speaks. Without `isAwaited`, nobody has asked her. */
  note?: string;
  /** The user waits for an answer. By default, this is so if there is no `note`. */
  isAwaited?: boolean;
  /** She may say nothing. By default, she may unless the user waits for her alone. */
  maySayNothing?: boolean;
  /** Whether the note already tells what is new around her. */
  noteHasNews?: boolean;
  /** Her tools, besides those of her surroundings. An empty list means no tools at all. */
  tools?: readonly ChatTool[];
  maxTokens?: number;
  /** The minimum number of rows that she reads on a call. Usually there are more. */
  rows?: number;
  /** Pictures that she sees before the note about them. */
  pictures?: readonly ContentBlock[];
  /** Whether a sentence that the model's limit cuts short is left out. */
  isBrief?: boolean;
  limits?: Pick<ModelRequest, 'timeoutMs' | 'maxRetries'>;
  /** Receives each row as it arrives, such as `intoChat` from `deliver.ts`. */
  deliver: Deliver;
}

interface SpokenResult extends SpokenTurn {
  /** The first expression in the reply. */
  face?: string;
}

/**
 * Generates what a companion says, and passes each row to `deliver`. Call it in `runTurn`, whose
 * signal ends it.
 */
export async function speak(occasion: Occasion, signal: AbortSignal): Promise<SpokenResult> {
  const { characterId, surface, peers = [], keepLine, note, noteHasNews } = occasion;
  const { tools = CHAT_TOOLS, maxTokens, rows, isAwaited = note === undefined } = occasion;
  const onCall = surface === 'call';
  const model = buildLlmProvider();
  // The model loads while files are read. Its error is reported once the user's line is stored.
  model.catch(() => {});
  const [character, config] = await Promise.all([getCharacter(characterId), loadConfig()]);
  if (!character) throw new Error('Character not found');
  await keepLine?.();

  const prompt = await preparePrompt(character, config, { surface, peers, tools, rows });
  const { messages, surroundings } = prompt;
  const reason = note ?? (messages.at(-1)?.role === 'assistant' ? BROKE_OFF : '');
  const meeting = onCall && messages.length === 0 ? firstCallNote(characterId) : '';
  const news = noteHasNews ? '' : (surroundings?.news() ?? '');
  const lost = isAwaited && tools.length > 0 && interrupted.has(characterId) ? INTERRUPTED : '';
  markLastMessageCached(messages);
  appendUncachedTail(messages, [reason, lost, meeting, news, prompt.now], occasion.pictures);
  const llm = await model;
  if (onCall && !note) await glanceAround(prompt, llm);

  const deliver = async (row: ChatMessage, speech: SpeechContext) => {
    signal.throwIfAborted();
    await occasion.deliver(row, onCall ? speech : undefined, signal);
  };
  const reply = onCall
    ? new SpokenReply(deliver, llm.kind === 'ollama')
    : new Reply(punctuationOf(character), deliver);
  reply.name = character.name;
  reply.player = config.preferred_name;
  reply.isBrief = occasion.isBrief;
  const spoken: SpokenResult = { messages: reply.rows };
  const hangUp = endCall(() => {
    spoken.endCall = true;
  }, isAwaited);
  const { isOlderDeclined } = await answer({
    characterId,
    llm,
    prompt,
    reply,
    signal,
    tools: tools.length > 0 ? [...(onCall ? [hangUp] : []), ...tools, ...prompt.tools] : [],
    maxTokens,
    limits: occasion.limits,
    isAwaited,
    maySayNothing: occasion.maySayNothing ?? (!isAwaited || peers.length > 0),
  });
  if (scopedTurnCurrent()) {
    void foldIfDue(characterId, character.persona.expanded, { isOlderDeclined });
  }
  const face = reply.faces?.first;
  return face ? { ...spoken, face } : spoken;
}
