import type { SpokenTurn } from '#shared/calls';
import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { getCharacter } from '../companions/characters';
import { loadConfig } from '../config/store';
import { foldIfDue } from '../history/continuity';
import { buildLlmProvider } from '../llm/provider';
import type { ContentBlock, ModelRequest } from '../models/types';
import { scopedTurnCurrent } from '../profile/barrier';
import { answer, CHAT_TOOLS } from './answer';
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

/** A line that is sent again may find the beginning of its answer stored. */
const BROKE_OFF =
  '[Your answer broke off there, and the player waits for the rest. Do not mention this note.]';

export interface Occasion {
  characterId: string;
  surface: Surface;
  /** The other companions on a call. */
  peers?: readonly string[];
  /** Stores the line that she answers. */
  keepLine?: () => Promise<unknown>;
  /** Why she speaks without being asked. She may then say nothing. */
  note?: string;
  /** The note tells what is new around her, too. */
  noteHasNews?: boolean;
  /** What she can do, beside what her surroundings offer; with none at all she only speaks. */
  tools?: readonly ChatTool[];
  maxTokens?: number;
  /** The least number of the latest rows that she is told on a call; usually more. */
  rows?: number;
  /** What she sees, before the note that tells of it. */
  pictures?: readonly ContentBlock[];
  /** It is said in one breath: what the model's limit cuts short, nobody hears. */
  isBrief?: boolean;
  limits?: Pick<ModelRequest, 'timeoutMs' | 'maxRetries'>;
  /** Gets each row as it comes, such as `intoChat` from `deliver.ts`. */
  deliver: Deliver;
}

interface Said extends SpokenTurn {
  /** The first face that she puts on. */
  face?: string;
}

/**
 * Lets a companion speak, and hands each row to `deliver`. Call it in `runTurn`, whose signal ends it.
 */
export async function speak(occasion: Occasion, signal: AbortSignal): Promise<Said> {
  const { characterId, surface, peers = [], keepLine, note, noteHasNews } = occasion;
  const { tools = CHAT_TOOLS, maxTokens, rows } = occasion;
  const onCall = surface === 'call';
  const model = buildLlmProvider();
  // It gets ready while files are read. A failure counts once what she answers is stored.
  model.catch(() => {});
  const [character, config] = await Promise.all([getCharacter(characterId), loadConfig()]);
  if (!character) throw new Error('Character not found');
  await keepLine?.();

  const prompt = await preparePrompt(character, config, { surface, peers, tools, rows });
  const { messages, surroundings } = prompt;
  const why = note ?? (messages.at(-1)?.role === 'assistant' ? BROKE_OFF : '');
  const meeting = onCall && messages.length === 0 ? firstCallNote(characterId) : '';
  const news = noteHasNews ? '' : (surroundings?.news() ?? '');
  markLastMessageCached(messages);
  appendUncachedTail(messages, [why, meeting, news, prompt.now], occasion.pictures);
  const llm = await model;
  if (onCall && !note) await glanceAround(prompt, llm);

  const deliver = async (row: ChatMessage, speech: SpeechContext) => {
    signal.throwIfAborted();
    await occasion.deliver(row, onCall ? speech : undefined, signal);
  };
  const reply = onCall
    ? new SpokenReply(deliver, llm.backend === 'local')
    : new Reply(punctuationOf(character), deliver);
  reply.name = character.name;
  reply.isBrief = occasion.isBrief;
  const said: Said = { messages: reply.rows };
  const hangUp = endCall(() => {
    said.endCall = true;
  });
  await answer({
    characterId,
    llm,
    prompt,
    reply,
    signal,
    tools: tools.length > 0 ? [...(onCall ? [hangUp] : []), ...tools, ...prompt.tools] : [],
    maxTokens,
    limits: occasion.limits,
    maySayNothing: onCall || note !== undefined,
  });
  if (scopedTurnCurrent()) void foldIfDue(characterId, character.persona.expanded);
  const face = reply.faces?.first;
  return face ? { ...said, face } : said;
}
