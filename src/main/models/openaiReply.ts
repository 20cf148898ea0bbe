import { isRecord, parseObjectText, textOf } from '#shared/json';
import { newToolUseId } from './adapters';
import { eventData } from './eventData';
import { readJson } from './http';
import { refusalIn } from './refusal';
import type { ModelRequest, ToolUse } from './types';

interface ToolCall {
  /** Tells which call a piece of a streamed reply belongs to. */
  index?: number;
  id?: string;
  function?: { name?: string; arguments?: unknown };
}

interface Message {
  content?: unknown;
  /** The words in which the model declines to answer. */
  refusal?: string | null;
  tool_calls?: (ToolCall | null)[];
  /** OpenRouter's record of the model's thoughts. */
  reasoning_details?: ReasoningDetail[];
}

/** A part of the thoughts. Texts arrive in pieces, and encrypted parts as a whole. */
export interface ReasoningDetail {
  type: string;
  index?: number;
  text?: string;
  summary?: string;
  [field: string]: unknown;
}

interface Usage {
  prompt_tokens?: number;
  completion_tokens?: number;
  total_tokens?: number;
  prompt_tokens_details?: { cached_tokens?: number };
}

/** A whole reply has a `message`, a piece of a streamed one a `delta`. */
interface Completion {
  choices?: { message?: Message; delta?: Message; finish_reason?: string | null }[];
  usage?: Usage;
}

interface Reply {
  text: string;
  toolUses: ToolUse[];
  stopReason: string | null | undefined;
  usage?: Usage;
  thoughts?: ReasoningDetail[];
}

type OnText = NonNullable<ModelRequest['onTextDelta']>;

/** How DeepSeek and OpenRouter end a reply that they had to interrupt. */
const INTERRUPTED = ['insufficient_system_resource', 'error'];

const brokenOff = (kind: string) => new Error(`${kind} broke off its reply before the end`);

/** Reads a reply, and passes its text to `onText` as it arrives. */
export async function readReply(
  kind: string,
  response: Response,
  onText: OnText | undefined,
): Promise<Reply> {
  // Some services send a whole reply although a stream was requested.
  const isWhole = !onText || response.headers.get('content-type')?.includes('application/json');
  if (response.body && !isWhole) return readStream(kind, response.body, onText);
  const { choices, usage } = await readJson<Completion>(kind, response);
  // OpenRouter reports an error of the model's own service here.
  const refusal = refusalIn(kind, choices?.[0]);
  if (refusal) throw refusal;
  const { message, finish_reason } = choices?.[0] ?? {};
  if (INTERRUPTED.includes(finish_reason ?? '')) throw brokenOff(kind);
  const text = wordsOf(message);
  if (text) await onText?.(text);
  const stopReason = message?.refusal ? 'refusal' : finish_reason;
  const toolUses = toToolUses(message?.tool_calls);
  return { text, toolUses, stopReason, usage, thoughts: message?.reasoning_details };
}

async function readStream(
  kind: string,
  body: ReadableStream<Uint8Array>,
  onText: OnText,
): Promise<Reply> {
  const reply: Reply = { text: '', toolUses: [], stopReason: null };
  const calls: ToolCall[] = [];
  const thoughts: ReasoningDetail[] = [];
  let ended = false;
  let isRefused = false;
  for await (const data of eventData(body)) {
    ended ||= data === '[DONE]';
    // Some services keep the connection open after this event.
    if (data === '[DONE]') break;
    const piece: Completion = parseObjectText(data) ?? {};
    const refusal = refusalIn(kind, piece) ?? refusalIn(kind, piece.choices?.[0]);
    if (refusal) throw refusal;
    const { delta, finish_reason } = piece.choices?.[0] ?? {};
    ended ||= Boolean(finish_reason);
    isRefused ||= Boolean(delta?.refusal);
    reply.stopReason = isRefused ? 'refusal' : finish_reason || reply.stopReason;
    reply.usage = piece.usage ?? reply.usage;
    for (const call of delta?.tool_calls ?? []) if (call) addPiece(calls, call);
    for (const detail of delta?.reasoning_details ?? []) addDetail(thoughts, detail);
    const text = wordsOf(delta);
    reply.text += text;
    if (text) await onText(text);
  }
  if (!ended || INTERRUPTED.includes(reply.stopReason ?? '')) throw brokenOff(kind);
  return { ...reply, toolUses: toToolUses(calls), thoughts };
}

function addDetail(thoughts: ReasoningDetail[], piece: ReasoningDetail): void {
  const last = thoughts.at(-1);
  // Later pieces have `null` in fields that an earlier one has filled, such as the signature.
  const fields = Object.entries(piece).filter(([, value]) => value !== null);
  const detail = Object.fromEntries(fields) as ReasoningDetail;
  const { type, index, text, summary } = detail;
  if (type === 'reasoning.encrypted' || last?.type !== type || last.index !== index) {
    thoughts.push(detail);
    return;
  }
  thoughts[thoughts.length - 1] = {
    ...last,
    ...detail,
    ...(text !== undefined && { text: (last.text ?? '') + text }),
    ...(summary !== undefined && { summary: (last.summary ?? '') + summary }),
  };
}

function addPiece(calls: ToolCall[], piece: ToolCall): void {
  const { index = 0, id, function: part } = piece;
  const at = calls.findLastIndex((call) => call.index === index);
  const known = calls[at];
  if (!known || beginsCall(known, piece)) {
    const next = calls.findIndex((call) => (call.index ?? 0) > index);
    calls.splice(next < 0 ? calls.length : next, 0, { ...piece, index });
    return;
  }
  calls[at] = {
    index,
    id: known.id || id,
    function: {
      name: known.function?.name || part?.name,
      arguments: joinArguments(known.function?.arguments, part?.arguments),
    },
  };
}

/**
 * Whether a piece belongs to another call than the known one with its index. Some services number
 * all calls alike, and others send a new id with each piece of a call.
 */
function beginsCall({ id, function: known }: ToolCall, piece: ToolCall): boolean {
  const name = piece.function?.name;
  if (!piece.id || piece.id === id || !name) return false;
  return name !== known?.name || Boolean(parseObjectText(textOf(known.arguments)));
}

/** Arguments arrive as pieces of JSON; some services send them as an object. */
const joinArguments = (known: unknown = '', more: unknown = ''): unknown =>
  typeof known === 'string' && typeof more === 'string' ? known + more : more || known;

/** Returns the text of a message. Models that think may send a list, with thoughts in it. */
const wordsOf = ({ content }: Message = {}): string =>
  Array.isArray(content)
    ? content.map((part) => (part?.type === 'text' ? textOf(part.text) : '')).join('')
    : textOf(content);

const toToolUses = (calls: (ToolCall | null)[] = []): ToolUse[] =>
  calls.flatMap((call) => {
    if (!call?.function) return [];
    const { name = '', arguments: given } = call.function;
    return [{ id: call.id || newToolUseId(), name, input: toInput(given) }];
  });

/** Returns arguments that aren't a JSON object as `_raw`. */
function toInput(given: unknown): Record<string, unknown> {
  if (typeof given === 'string' && given) return parseObjectText(given) ?? { _raw: given };
  return isRecord(given) ? given : {};
}
