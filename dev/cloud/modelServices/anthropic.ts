import type Anthropic from '@anthropic-ai/sdk';
import { errorBody, type MessagesRequest } from '../messages';

/** The fields of each block that the Messages API knows. It refuses others. */
const FIELDS: Readonly<Record<string, string[]>> = {
  text: ['text', 'citations'],
  tool_use: ['id', 'name', 'input', 'caller'],
  tool_result: ['tool_use_id', 'content', 'is_error'],
  image: ['source'],
};
const FIELDS_OF_ALL = ['type', 'cache_control'];
const MAX_CACHE_MARKS = 4;
/** Claude's models refuse other ids of tool calls, also through OpenRouter. */
export const CALL_ID = /^[a-zA-Z0-9_-]+$/;

/** Returns the Messages API's refusal of this request, if it has one. */
export function refusalOfMessages(request: MessagesRequest): Response | undefined {
  const fault = faultIn(request);
  return fault ? Response.json(errorBody(400, fault), { status: 400 }) : undefined;
}

function faultIn(request: MessagesRequest): string | undefined {
  const { model, messages, thinking } = request;
  if (/^claude-haiku-5-5/.test(model)) {
    const sampling = ['temperature', 'top_p', 'top_k'].find((key) => key in request);
    if (sampling) return `${sampling}: not supported on this model`;
    if (thinking?.type === 'enabled')
      return 'thinking.type: "enabled" is not supported on this model';
    if (messages.at(-1)?.role === 'assistant' && !isSearching(messages.at(-1))) {
      return 'This model does not support assistant message prefill. The conversation must end with a user message.';
    }
  }
  const marks = JSON.stringify(request).split('"cache_control":{').length - 1;
  if (marks > MAX_CACHE_MARKS) {
    return `A maximum of ${MAX_CACHE_MARKS} blocks with cache_control may be provided. Found ${marks}.`;
  }
  let open: string[] = [];
  for (const [at, message] of messages.entries()) {
    const content = blocksOf(message);
    if (!content.length) return `messages.${at}: content must not be empty`;
    for (const [index, block] of content.entries()) {
      const known = FIELDS[block.type];
      const extra = Object.keys(block).find(
        (key) => known && ![...known, ...FIELDS_OF_ALL].includes(key),
      );
      if (extra) {
        return `messages.${at}.content.${index}.${block.type}.${extra}: Extra inputs are not permitted`;
      }
      if (block.type === 'tool_use' && !CALL_ID.test(block.id)) {
        return `messages.${at}.content.${index}.tool_use.id: String should match pattern '${CALL_ID.source}'`;
      }
      if (block.type === 'text' && !block.text.trim()) {
        return 'messages: text content blocks must contain non-whitespace text';
      }
    }
    const results = content.filter(({ type }) => type === 'tool_result');
    if (content.slice(0, results.length).some(({ type }) => type !== 'tool_result')) {
      return `messages.${at}: Did not find ${results.length} tool_result block(s) at the beginning of this message.`;
    }
    const answered = content.flatMap((it) => (it.type === 'tool_result' ? it.tool_use_id : []));
    if (open.some((id) => !answered.includes(id))) {
      return `messages.${at - 1}: \`tool_use\` ids were found without \`tool_result\` blocks immediately after: ${open.join(', ')}.`;
    }
    if (answered.some((id) => !open.includes(id))) {
      return `messages.${at}: unexpected \`tool_use_id\` found in \`tool_result\` blocks`;
    }
    open = content.flatMap((it) => (it.type === 'tool_use' ? it.id : []));
  }
  return undefined;
}

const blocksOf = ({ content }: Anthropic.MessageParam): Anthropic.ContentBlockParam[] =>
  typeof content === 'string' ? [{ type: 'text', text: content }] : content;

/** The service continues a message in which it was still searching. */
const isSearching = (message?: Anthropic.MessageParam) =>
  message && blocksOf(message).some(({ type }) => type === 'server_tool_use');
