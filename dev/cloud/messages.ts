import { randomUUID } from 'node:crypto';
import { setTimeout as sleep } from 'node:timers/promises';
import type Anthropic from '@anthropic-ai/sdk';

export type MessagesRequest = Anthropic.MessageCreateParams;

export interface Line {
  text: string;
  tools?: { name: string; input: Record<string, unknown> }[];
  /** The time for each word. */
  chunkMs?: number;
  /** How many words are sent before the connection breaks. */
  breakAfter?: number;
  /** Sends this many words, and the rest only when `until` settles. */
  pause?: { afterWords: number; until: Promise<unknown> };
  /** Whether the answer ends at the request's token limit. */
  isCut?: boolean;
  /** Whether the service blocks the rest of the answer. */
  isBlocked?: boolean;
}

const ERROR_TYPES: Record<number, string> = {
  400: 'invalid_request_error',
  401: 'authentication_error',
  403: 'permission_error',
  404: 'not_found_error',
  429: 'rate_limit_error',
  529: 'overloaded_error',
};

/** An error body that the clients of both the Messages API and the backend can read. */
export function errorBody(status: number, message: string) {
  return { type: 'error', error: { type: ERROR_TYPES[status] ?? 'api_error', message }, message };
}

const tokens = (value: unknown): number => Math.ceil(JSON.stringify(value).length / 4);

function toMessage(request: MessagesRequest, { text, tools = [], isCut, isBlocked }: Line) {
  const content = [
    ...(text ? [{ type: 'text' as const, text }] : []),
    ...tools.map((tool) => ({
      type: 'tool_use' as const,
      id: `toolu_${randomUUID().slice(0, 24)}`,
      ...tool,
    })),
  ];
  const ending = tools.length ? 'tool_use' : 'end_turn';
  return {
    id: `msg_${randomUUID()}`,
    type: 'message',
    role: 'assistant',
    model: request.model,
    content,
    stop_reason: isBlocked ? 'refusal' : isCut ? 'max_tokens' : ending,
    stop_sequence: null,
    usage: {
      input_tokens: tokens([request.system, request.messages]),
      output_tokens: tokens(content),
      cache_creation_input_tokens: 0,
      cache_read_input_tokens: 0,
    },
  };
}

/** Splits a line into words, each with the space before it. */
export const wordsOf = (text: string): string[] => text.match(/\s*\S+\s*$|\s*\S+/g) ?? [];

/** Breaks a connection after a moment. The client loses what it hasn't read. */
export async function breakOff(hangUp: () => void): Promise<void> {
  await sleep(50);
  hangUp();
}

async function* events(
  message: ReturnType<typeof toMessage>,
  { chunkMs, breakAfter, pause }: Line,
  hangUp: () => void,
) {
  yield { type: 'message_start', message: { ...message, content: [], stop_reason: null } };
  let words = 0;
  for (const [index, block] of message.content.entries()) {
    const isText = block.type === 'text';
    yield {
      type: 'content_block_start',
      index,
      content_block: isText ? { ...block, text: '' } : { ...block, input: {} },
    };
    const pieces = isText ? wordsOf(block.text) : [block.input];
    for (const piece of pieces) {
      if (words === pause?.afterWords) await pause.until;
      if (words++ === breakAfter) return breakOff(hangUp);
      if (chunkMs) await sleep(chunkMs);
      const delta = isText
        ? { type: 'text_delta', text: piece }
        : { type: 'input_json_delta', partial_json: JSON.stringify(piece) };
      yield { type: 'content_block_delta', index, delta };
    }
    yield { type: 'content_block_stop', index };
  }
  yield {
    type: 'message_delta',
    delta: { stop_reason: message.stop_reason, stop_sequence: null },
    usage: { output_tokens: message.usage.output_tokens },
  };
  yield { type: 'message_stop' };
}

/** Answers in the format of the Messages API, streamed if the request asks for that. */
export async function messageResponse(
  request: MessagesRequest,
  line: Line,
  hangUp: () => void,
): Promise<Response> {
  const message = toMessage(request, line);
  const source = events(message, line, hangUp);
  if (!request.stream) {
    for await (const _ of source);
    return Response.json(message);
  }
  return eventStream(source);
}

/** Sends events as a stream of server-sent events, named after their types. */
export const eventStream = (source: AsyncGenerator<{ type: string }, void>): Response =>
  textStream(source, (event) => `event: ${event.type}\ndata: ${JSON.stringify(event)}\n\n`);

/** Sends texts as a stream of server-sent events without names. */
export const dataStream = (source: AsyncGenerator<string, void>): Response =>
  textStream(source, (data) => `data: ${data}\n\n`);

function textStream<T>(source: AsyncGenerator<T, void>, toText: (event: T) => string): Response {
  const stream = new ReadableStream<Uint8Array>({
    async pull(controller) {
      const { done, value } = await source.next();
      if (done) return controller.close();
      controller.enqueue(Buffer.from(toText(value)));
    },
    async cancel() {
      await source.return(undefined);
    },
  });
  return new Response(stream, { headers: { 'content-type': 'text/event-stream' } });
}
