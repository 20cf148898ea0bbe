import { responsesResponse } from '../responses';
import {
  type CompletionsRequest,
  completionsService,
  type Refusal,
  unknownModel,
} from './completions';
import { hasNoRoom, type ModelService, ONLY_THOUGHTS } from './modelService';

const EFFORTS = ['low', 'medium', 'high', 'xhigh', 'max'];
const EFFORTS_OR_NONE = ['none', ...EFFORTS];

/** OpenAI's models: how long they can think, and how long they do if the request doesn't say. */
const MODELS: Readonly<Record<string, { efforts: string[]; usual: string }>> = {
  'gpt-6.2-sol': { efforts: EFFORTS, usual: 'medium' },
  'gpt-6.1-sol': { efforts: EFFORTS, usual: 'medium' },
  'gpt-6.1-terra': { efforts: EFFORTS_OR_NONE, usual: 'medium' },
  'gpt-6-astra': { efforts: EFFORTS, usual: 'medium' },
  'gpt-6-sol': { efforts: EFFORTS_OR_NONE, usual: 'medium' },
  'gpt-6-luna': { efforts: EFFORTS_OR_NONE, usual: 'medium' },
  'gpt-5.6-terra': { efforts: EFFORTS_OR_NONE, usual: 'medium' },
  'gpt-5.5-pro': { efforts: ['medium', 'high', 'xhigh'], usual: 'medium' },
  'gpt-5.4': { efforts: EFFORTS_OR_NONE, usual: 'none' },
  'gpt-5.3-codex': { efforts: EFFORTS, usual: 'medium' },
};
const NAMES = Object.keys(MODELS);
const MAX_ID_LENGTH = 40;

const effortOf = ({ model, reasoning_effort = MODELS[model]?.usual }: CompletionsRequest) =>
  reasoning_effort;

function refuse(request: CompletionsRequest): Refusal | undefined {
  const { model, messages, tools } = request;
  if (/codex|-pro/.test(model)) {
    return {
      status: 404,
      message:
        'This is not a chat model and thus not supported in the v1/chat/completions endpoint. Did you mean to use v1/completions?',
      param: 'model',
    };
  }
  for (const [param, instead] of [
    ['max_tokens', " Use 'max_completion_tokens' instead."],
    ['stop', ''],
    ['temperature', ''],
  ] as const) {
    if (!(param in request)) continue;
    return {
      message: `Unsupported parameter: '${param}' is not supported with this model.${instead}`,
      code: 'unsupported_parameter',
      param,
    };
  }
  const effort = effortOf(request);
  const refusal = unknownEffort(model, effort);
  if (refusal) return refusal;
  if (tools && effort !== 'none') {
    return {
      message: `Function tools with reasoning_effort are not supported for ${model} in /v1/chat/completions. To use function tools, use /v1/responses or set reasoning_effort to 'none'.`,
      param: 'reasoning_effort',
    };
  }
  return tooLong(messages.flatMap(({ tool_calls = [] }) => tool_calls.map(({ id }) => id)));
}

function unknownEffort(model: string, effort = ''): Refusal | undefined {
  const { efforts = [] } = MODELS[model] ?? {};
  if (efforts.includes(effort)) return undefined;
  return {
    message: `Unsupported value: '${effort}' is not supported with the '${model}' model. Supported values are: ${efforts.join(', ')}.`,
    code: 'unsupported_value',
  };
}

const tooLong = (ids: string[]): Refusal | undefined =>
  ids.some((id) => id.length > MAX_ID_LENGTH)
    ? { message: `string too long. Expected a string with maximum length ${MAX_ID_LENGTH}` }
    : undefined;

function unanswered(input: ResponsesRequest['input']): Refusal | undefined {
  const idsOf = (kind: string) =>
    input.flatMap(({ type, call_id = '' }) => (type === kind ? call_id : []));
  const [calls, outputs] = [idsOf('function_call'), idsOf('function_call_output')];
  const open = calls.find((id) => !outputs.includes(id));
  const unknown = outputs.find((id) => !calls.includes(id));
  if (open) return { message: `No tool output found for function call ${open}.` };
  return unknown
    ? { message: `No tool call found for function call output with call_id ${unknown}.` }
    : undefined;
}

const completions = completionsService({
  models: NAMES,
  refuse,
  thinks: (request) => effortOf(request) !== 'none',
});

interface ResponsesRequest {
  model: string;
  input: { type?: string; call_id?: string }[];
  max_output_tokens?: number;
  reasoning?: { effort?: string };
}

export const openai: ModelService = (request) => {
  if (!request.path.endsWith('/responses')) return completions(request);
  const { model, input, max_output_tokens, reasoning } = request.body as ResponsesRequest;
  const effort = reasoning?.effort ?? MODELS[model]?.usual;
  const refusal =
    unknownModel(NAMES, model) ??
    unknownEffort(model, effort) ??
    tooLong(input.map(({ call_id = '' }) => call_id)) ??
    unanswered(input);
  if (refusal) {
    const { status = 400, ...error } = refusal;
    return Response.json({ error: { type: 'invalid_request_error', ...error } }, { status });
  }
  return effort !== 'none' && hasNoRoom(max_output_tokens)
    ? responsesResponse(ONLY_THOUGHTS, () => {}, {})
    : (line, hangUp) => responsesResponse(line, hangUp, {});
};
