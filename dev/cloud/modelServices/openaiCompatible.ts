import { CALL_ID } from './anthropic';
import {
  type CompletionsRequest,
  completionsService,
  type Message,
  type Refusal,
} from './completions';
import type { ModelService } from './modelService';

const WITHOUT_THINKING = 'grok-4.20-0309-non-reasoning';

/** xAI. Only some of its models can answer without thinking. */
export const xai: ModelService = completionsService({
  models: ['grok-4.7', 'grok-4.3', WITHOUT_THINKING],
  thinks: ({ model, reasoning_effort }) =>
    model !== WITHOUT_THINKING && reasoning_effort !== 'none',
  refuse({ model, stop, reasoning_effort }) {
    if (stop && model !== WITHOUT_THINKING) {
      return { message: `Model ${model} does not support parameter stop.` };
    }
    const efforts =
      model === 'grok-4.3' ? ['none', 'low', 'medium', 'high'] : ['low', 'medium', 'high'];
    return !reasoning_effort || (model !== WITHOUT_THINKING && efforts.includes(reasoning_effort))
      ? undefined
      : { message: `Model ${model} does not support reasoning_effort ${reasoning_effort}.` };
  },
  errorBody: ({ message }) => ({ code: 'Client specified an invalid argument', error: message }),
});

/** DeepSeek. A model that thinks wants its thoughts back with the results of its tool calls. */
export const deepseek: ModelService = completionsService({
  models: ['deepseek-v4-flash', 'deepseek-v4-pro'],
  thinks: ({ thinking }) => thinking?.type !== 'disabled',
  refuse: ({ thinking, messages }) =>
    thinking?.type !== 'disabled' &&
    messages.some(({ tool_calls, reasoning_content }) => tool_calls && !reasoning_content)
      ? { message: 'The `reasoning_content` in the thinking mode must be passed back to the API.' }
      : undefined,
  thoughts: ({ thinking }) =>
    thinking?.type === 'disabled' ? {} : { reasoning_content: 'They want to know. I look it up.' },
});

/** Alibaba's Model Studio. Newer models think unless told otherwise. */
export const qwen: ModelService = completionsService({
  models: ['qwen-plus', 'qwen3.8-plus'],
  thinks: ({ model, enable_thinking = model !== 'qwen-plus' }) => enable_thinking,
});

const callIds = (messages: Message[]) =>
  messages.flatMap(({ tool_calls = [] }) => tool_calls.map(({ id }) => id));

/** Returns what Mistral's models refuse, also at other services. */
function refuseForMistral(messages: Message[]): Refusal | undefined {
  const wrong = callIds(messages).find((id) => !/^[a-zA-Z0-9]{9}$/.test(id));
  if (wrong) {
    return { message: `Tool call id was ${wrong} but must be a-z, A-Z, 0-9, with a length of 9.` };
  }
  if (messages.at(-1)?.role === 'assistant') {
    return { message: 'Expected last role User or Tool for serving but got assistant' };
  }
  return messages.some(({ role }, at) => role === 'user' && messages[at - 1]?.role === 'tool')
    ? { message: "Unexpected role 'user' after role 'tool'" }
    : undefined;
}

export const mistral: ModelService = completionsService({
  models: ['mistral-large-latest'],
  thinks: () => false,
  refuse: ({ messages }) => refuseForMistral(messages),
  errorBody: ({ message }) => ({ object: 'error', message, type: 'invalid_request_error' }),
});

const GEMINI = /^google\/gemini-[3-9]/;
const signatureOf = (id: string) => Buffer.from(`thoughts about ${id}`).toString('base64');

/** Refuses what the makers of the models at OpenRouter refuse. */
function refuseHistory({ model, messages }: CompletionsRequest): Refusal | undefined {
  const isUnsigned = messages.some(
    ({ tool_calls: [first] = [], reasoning_details = [] }) =>
      first &&
      !reasoning_details.some(
        ({ type, data = '' }) =>
          type === 'reasoning.encrypted' &&
          [signatureOf(first.id), 'skip_thought_signature_validator'].includes(data),
      ),
  );
  if (GEMINI.test(model) && isUnsigned) {
    return {
      message:
        'Gemini models require OpenRouter reasoning details to be preserved in each request.',
    };
  }
  const isRefused =
    (model.startsWith('anthropic/') && callIds(messages).some((id) => !CALL_ID.test(id))) ||
    (model.startsWith('mistralai/') && refuseForMistral(messages));
  return isRefused ? { message: 'Provider returned error' } : undefined;
}

/** OpenRouter. Gemini's models want their thoughts back with the results of their tool calls. */
export const openrouter: ModelService = completionsService({
  models: [
    'anthropic/claude-haiku-5.5',
    'anthropic/claude-haiku-4.5',
    'google/gemini-3.8-flash',
    'openai/gpt-6-luna',
    'moonshotai/kimi-k2.5',
    'mistralai/mistral-medium-3.1',
  ],
  thinks: ({ model }) => model !== 'anthropic/claude-haiku-4.5',
  refuse: refuseHistory,
  thoughts: ({ model }, [first]) =>
    GEMINI.test(model) && first
      ? {
          reasoning_details: [
            { type: 'reasoning.encrypted', id: first.id, data: signatureOf(first.id) },
          ],
        }
      : {},
  errorBody: ({ message, status = 400 }) => ({ error: { code: status, message } }),
});
