import { CodedError } from '#shared/codedError';
import { markDeclined } from '../history/transcript';
import { contentBlocks, textsOf } from '../models/adapters';
import { CHAT_TIMEOUT_MS } from '../models/deadline';
import { blockedReply, isDeclined, isSearchRefusal } from '../models/refusal';
import { failed, type ToolOutcome } from '../models/toolOutcome';
import { type Answered, toolResults } from '../models/toolResults';
import type {
  ModelMessage,
  ModelProvider,
  ModelRequest,
  ModelResult,
  ToolDefinition,
  ToolUse,
} from '../models/types';
import { errorName } from '../service/log';
import { isStockRefusal } from '../talk/refusesInWords';
import { VISIT_BY_URL } from '../web/tools';
import type { WebSession } from '../web/webSession';
import { faceCuesOf } from './faceCues';
import { TRANSCRIPT_STOP_SEQUENCES } from './messages';
import type { Prompt } from './prompt';
import type { Reply } from './replies';
import { remember } from './tools/remember';
import { addressesFound, SERVER_WEB_SEARCH_TOOL, search } from './tools/search';
import type { ChatTool, ToolTurn } from './tools/tool';
import { visit } from './tools/visit';
import { chatLog, shortId, writeForTurn } from './turns';

/** The tools of a companion in a chat, in the order in which the model reads them. */
export const CHAT_TOOLS: ChatTool[] = [remember, search, visit];

/** Whether the model's service searches the web itself. `false` once it has refused to. */
let serviceSearches = true;

function definitionsFor(tools: readonly ChatTool[], { kind }: ModelProvider): ToolDefinition[] {
  const definitions = new Map<ChatTool, ToolDefinition>(
    kind === 'anthropic' && serviceSearches
      ? [
          [search, SERVER_WEB_SEARCH_TOOL],
          [visit, VISIT_BY_URL],
        ]
      : [],
  );
  return tools.map((tool) => definitions.get(tool) ?? tool.definition);
}

/** Calls the model with these tools. Uses our own search if the service refuses to search. */
async function ask(llm: ModelProvider, tools: readonly ChatTool[], request: ModelRequest) {
  try {
    return await llm.call({ ...request, tools: definitionsFor(tools, llm) });
  } catch (error) {
    if (!serviceSearches || !isSearchRefusal(error)) throw error;
    serviceSearches = false;
    return llm.call({ ...request, tools: definitionsFor(tools, llm) });
  }
}

/** How often the model is called in one turn. */
const MAX_HOPS = 6;
const REPLY_MAX_TOKENS = 200;

/** The player sees words at once, even if the tool after them fails. */
const ALREADY_SAID =
  '[What you said before this has reached the player. Go on from there: say nothing twice, and take back what has turned out untrue. Do not mention this note.]';

/** Companions whose last answer to the user broke off after some words, before any tool was used. */
export const interrupted = new Set<string>();

interface Turn {
  characterId: string;
  llm: ModelProvider;
  prompt: Prompt;
  reply: Reply;
  signal: AbortSignal;
  tools: readonly ChatTool[];
  maxTokens?: number;
  limits?: Pick<ModelRequest, 'timeoutMs' | 'maxRetries'>;
  /** The user has said something and waits for the answer. */
  isAwaited: boolean;
  /** The reply may stay empty. */
  maySayNothing: boolean;
}

interface Outcome {
  /** The AI service declined the request until its older messages were left out. */
  isOlderDeclined: boolean;
}

/**
 * Runs the model, which writes into `reply` and uses its tools, until it has nothing to add. Rejects
 * if the model or its service declines the latest message, and leaves that out of later prompts.
 */
export async function answer(turn: Turn): Promise<Outcome> {
  const { characterId, llm, prompt, reply, signal, tools, isAwaited, maySayNothing } = turn;
  const limits = tools.map((tool) => tool.maxTokens ?? 0);
  const { maxTokens = Math.max(REPLY_MAX_TOKENS, ...limits) } = turn;
  const toolNamed = (name: string) => tools.find(({ definition }) => definition.name === name);
  const messages = [...prompt.messages];
  const latest = latestAt(messages);
  /** The first message that the service gets. */
  let first = 0;
  const decline = async () => {
    const said = textsOf(prompt.messages.slice(latest).flatMap(contentBlocks)).join('\n');
    await writeForTurn(characterId, 'mark', () => markDeclined(characterId, said)).catch((error) =>
      // The user has to learn that the line was declined.
      chatLog.warn(`a declined line could not be marked: ${errorName(error)}`),
    );
  };
  reply.faces = await faceCuesOf(characterId);
  let session: Promise<WebSession> | undefined;
  const web = () => {
    session ??= openWeb(characterId);
    return session;
  };
  let isCutOff = false;
  let isEmpty = false;
  let hasActed = false;
  /** She has answered, and only writes a note again that didn't fit into the reply. */
  let isNoting = false;
  for (let hop = 0; hop < MAX_HOPS; hop++) {
    const rowsBefore = reply.rows.length;
    const startedAt = performance.now();
    let hasBegun = rowsBefore > 0;
    const request = () =>
      ask(llm, tools, {
        system: prompt.system,
        messages: messages.slice(first),
        stopSequences: TRANSCRIPT_STOP_SEQUENCES,
        maxTokens,
        timeoutMs: CHAT_TIMEOUT_MS,
        ...turn.limits,
        signal,
        onTextDelta: (text) => {
          hasBegun ||= text !== '';
          return reply.hear(text);
        },
      });
    const result = await request()
      .catch((error) => {
        // The service may object to earlier messages, so leave them out.
        const mayAnswer = isDeclined(error) && !hasBegun && first < latest && !signal.aborted;
        if (!mayAnswer) throw error;
        first = latest;
        return request();
      })
      .catch(async (error) => {
        if (isDeclined(error) && !signal.aborted) await decline();
        else if (isAwaited && reply.rows.length > 0 && !hasActed) interrupted.add(characterId);
        throw error;
      });
    signal.throwIfAborted();
    if (isAwaited && tools.length > 0) interrupted.delete(characterId);
    isCutOff = result.stopReason === 'max_tokens';
    await reply.end(isCutOff);
    logHop(turn, hop, performance.now() - startedAt, result);

    const foundAddresses = addressesFound(result.content);
    if (foundAddresses) (await web()).allowAddressesIn(foundAddresses);
    if (result.stopReason === 'pause_turn') {
      // The service is still searching, and continues with the next call.
      messages.push({ role: 'assistant', content: result.content });
      continue;
    }
    const { toolUses } = result;
    const isRepeated = isEmpty;
    isEmpty = !isCutOff && toolUses.length === 0 && result.text.trim() === '';
    // Models send an empty answer now and then.
    if (isEmpty && !isRepeated && isAwaited && reply.rows.length === 0) continue;
    hasActed ||= toolUses.some(({ name }) => name !== remember.definition.name);
    const outcomes: Answered[] = [];
    for (const use of toolUses) {
      const { vision } = llm;
      const tool = toolNamed(use.name);
      const toolTurn = {
        characterId,
        signal,
        vision,
        web,
        isCutOff: isCutOff && use === toolUses.at(-1),
      };
      outcomes.push([use.id, await runTool(tool, use, toolTurn)]);
    }
    const answered = reply.rows.length > rowsBefore;
    if (outcomes.some(([, { isLast }]) => isLast)) break;
    const isComplete = answered && outcomes.every(([, { endsTurn }]) => endsTurn);
    const isNoteLost = isCutOff && toolUses.at(-1)?.name === remember.definition.name;
    if (toolUses.length === 0 || isNoting || (isComplete && !(isAwaited && isNoteLost))) break;
    isNoting = isComplete;
    const results = toolResults(outcomes, llm);
    if (answered) results.push({ type: 'text', text: ALREADY_SAID });
    messages.push(
      { role: 'assistant', content: result.content },
      { role: 'user', content: results },
    );
  }
  signal.throwIfAborted();
  const words = reply.rows.map(({ text }) => text).join(' ');
  if (isAwaited && isStockRefusal(words)) {
    await decline();
    throw blockedReply();
  }
  if (!words && !maySayNothing) {
    if (isCutOff) throw new CodedError('LLM_TIMEOUT', 'the model thought without end');
    if (isEmpty && !hasActed) throw new Error('the model answered nothing');
    // On a call, the companion may choose to be silent.
    if (reply.style !== 'spoken') await reply.trailOff();
  }
  reply.faces?.end();
  return { isOlderDeclined: first > 0 };
}

/**
 * Returns where the latest message begins. What the companion has seen around her may follow it, as
 * the result of a tool.
 */
const latestAt = (messages: readonly ModelMessage[]): number =>
  messages.findLastIndex(
    (message) =>
      message.role === 'user' && contentBlocks(message).every(({ type }) => type !== 'tool_result'),
  );

async function runTool(
  tool: ChatTool | undefined,
  { name, input }: ToolUse,
  turn: ToolTurn,
): Promise<ToolOutcome> {
  const outcome = tool
    ? await outcomeOf(tool, input, turn)
    : `The tool "${name}" is not available. Reply without using tools.`;
  const { endsTurn } = tool ?? {};
  return typeof outcome === 'string' ? { content: outcome, endsTurn } : { endsTurn, ...outcome };
}

async function outcomeOf(tool: ChatTool, input: ToolUse['input'], turn: ToolTurn) {
  const { name } = tool.definition;
  try {
    return await tool.run(input, turn);
  } catch (error) {
    turn.signal.throwIfAborted();
    chatLog.warn(`${name} failed: ${errorName(error)}`);
    const what = tool === search || tool === visit ? 'you could not look it up' : 'it did not work';
    return failed(`${name} failed. Tell the player ${what} right now.`);
  }
}

async function openWeb(characterId: string): Promise<WebSession> {
  const web = await import('./webOfChat');
  return web.openWeb(characterId);
}

function logHop(
  { characterId, reply }: Turn,
  hop: number,
  ms: number,
  { usage }: ModelResult,
): void {
  const counts = [
    `in=${usage.input_tokens} out=${usage.output_tokens}`,
    `cacheRead=${usage.cache_read_input_tokens ?? 0}`,
    `cacheWrite=${usage.cache_creation_input_tokens ?? 0}`,
  ].join(' ');
  const turn = `turn char=${shortId(characterId)} hop=${hop} voice=${reply.style === 'spoken'}`;
  chatLog.info(`${turn} ${Math.round(ms)}ms ${counts}`);
}
