import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { codeOf } from '#shared/codedError';
import type { ProviderKind } from '#shared/models';
import { type Cloud, startCloud } from '../dev/cloud/server';
import { troubleOf } from '../src/bot/model/trouble';
import { typedError } from '../src/main/llm/listing';
import { createAnthropicProvider } from '../src/main/models/anthropic';
import { createOwnProvider, createPlanProvider } from '../src/main/models/ownProvider';
import { messageFor } from '../src/main/service/reach';
import { errorCopyText } from '../src/renderer/src/errors/errorCopy';
import { chatFailureLine } from '../src/renderer/src/errors/failureLine';
import { t } from '../src/renderer/src/i18n/lang';
import { llmErrorText } from '../src/renderer/src/playtime/llmErrorText';

type Service = ProviderKind | 'hosted';

/**
 * What users read for each error: from a companion in a chat, on a call and in her room, in a game,
 * and in the settings.
 */
const SAID: Record<string, [companion: string, game: string, settings: string]> = {
  INVALID_API_KEY: [
    "didn't accept your key",
    'Your API key is missing or was rejected',
    'The provider rejected your key',
  ],
  LLM_SIGNED_OUT: [
    'no longer signed in to Kez',
    'no longer signed in to Kez',
    'no longer signed in to Kez',
  ],
  LLM_NO_CREDIT: ['is out of credit', 'is out of credit', 'is out of credit'],
  LLM_MODEL_MISSING: [
    "doesn't offer the model picked",
    "doesn't offer the model picked",
    "doesn't offer the model picked",
  ],
  OLLAMA_MODEL_MISSING: [
    "Ollama doesn't have the model",
    "Ollama doesn't have the model",
    "Ollama doesn't have the model",
  ],
  RATE_LIMITED: ['is busy right now', 'is busy right now', 'is busy right now'],
  LLM_TIMEOUT: ['took too long to answer', 'took too long to answer', 'Timed out'],
  LLM_SILENT: ['the model sent nothing', 'The model sent nothing', 'Timed out'],
  LLM_REFUSED: [
    "couldn't reply just now",
    "couldn't answer just now",
    'The provider returned an error (HTTP',
  ],
  LLM_DECLINED: ["doesn't let me answer that", 'blocked this', 'blocked this'],
  OUT_OF_REACH: [
    "can't reach the AI service",
    'No internet connection',
    'Could not reach the provider',
  ],
  OLLAMA_UNREACHABLE: ["can't reach Ollama", "can't reach Ollama", "can't reach Ollama"],
  PROVIDER_REGION_UNSUPPORTED: [
    'does not support your region',
    'does not support your region',
    'does not support your region',
  ],
  CHATGPT_USAGE_LIMIT: ['usage limit is reached', 'usage limit', 'usage limit'],
  CHATGPT_AUTH: ['sign-in needs attention', "didn't accept Kez's sign-in", "didn't accept Kez's"],
  CHATGPT_RATE_LIMITED: ['is busy right now', 'is busy right now', 'is busy right now'],
  CHATGPT_UNAVAILABLE: ['is busy right now', 'is busy right now', 'is busy right now'],
};

const anthropic = (type: string, message: string) => ({
  type: 'error',
  error: { type, message },
  request_id: 'req_1',
});
const openai = (message: string, type: string, code: string | null = null) => ({
  error: { message, type, param: null, code },
});
const gemini = (code: number, status: string, message: string, ...details: object[]) => ({
  error: { code, message, status, details },
});
const geminiQuota = (quotaId: string) =>
  gemini(429, 'RESOURCE_EXHAUSTED', `${QUOTA} Please retry in 39s.`, {
    '@type': 'type.googleapis.com/google.rpc.QuotaFailure',
    violations: [{ quotaId }],
  });
const openrouter = (code: number, message: string, metadata?: object) => ({
  error: { code, message, metadata },
});

const QUOTA = 'You exceeded your current quota, please check your plan and billing details.';
const LIMIT =
  'Rate limit reached for gpt-5-mini on requests per min (RPM): Limit 3, Used 3. Please try again in 20s. You can increase your rate limit by adding a payment method to your account at https://platform.openai.com/account/billing.';

const REFUSALS: [Service, status: number, body: object | string, code: string][] = [
  ['anthropic', 401, anthropic('authentication_error', 'invalid x-api-key'), 'INVALID_API_KEY'],
  [
    'anthropic',
    403,
    anthropic('permission_error', 'Your API key does not have permission to use this resource.'),
    'INVALID_API_KEY',
  ],
  ['anthropic', 403, anthropic('forbidden', 'Request not allowed'), 'PROVIDER_REGION_UNSUPPORTED'],
  [
    'anthropic',
    400,
    anthropic(
      'invalid_request_error',
      'Your credit balance is too low to access the Anthropic API. Please go to Plans & Billing to upgrade or purchase credits.',
    ),
    'LLM_NO_CREDIT',
  ],
  ['anthropic', 402, anthropic('billing_error', 'Check your payment details.'), 'LLM_NO_CREDIT'],
  ['anthropic', 404, anthropic('not_found_error', 'model: claude-x'), 'LLM_MODEL_MISSING'],
  [
    'anthropic',
    429,
    anthropic(
      'rate_limit_error',
      "This request would exceed your organization's rate limit of 50,000 input tokens per minute.",
    ),
    'RATE_LIMITED',
  ],
  ['anthropic', 500, anthropic('api_error', 'Internal server error'), 'LLM_REFUSED'],
  ['anthropic', 504, anthropic('timeout_error', 'Request timed out'), 'LLM_TIMEOUT'],
  ['anthropic', 529, anthropic('overloaded_error', 'Overloaded'), 'RATE_LIMITED'],

  ['hosted', 401, anthropic('authentication_error', 'invalid token'), 'LLM_SIGNED_OUT'],
  ['hosted', 402, anthropic('billing_error', 'no credit'), 'LLM_REFUSED'],
  // The answer of a company's network filter. Signing in again wouldn't help.
  ['hosted', 403, 'Forbidden', 'LLM_REFUSED'],
  ['hosted', 404, anthropic('not_found_error', 'model: claude-x'), 'LLM_REFUSED'],
  ['hosted', 429, anthropic('rate_limit_error', 'too many requests'), 'RATE_LIMITED'],
  ['hosted', 529, anthropic('overloaded_error', 'Overloaded'), 'RATE_LIMITED'],

  [
    'openai',
    401,
    openai('Incorrect API key provided: sk-x.', 'invalid_request_error', 'invalid_api_key'),
    'INVALID_API_KEY',
  ],
  [
    'openai',
    403,
    openai(
      'Country, region, or territory not supported',
      'request_forbidden',
      'unsupported_country_region_territory',
    ),
    'PROVIDER_REGION_UNSUPPORTED',
  ],
  [
    'openai',
    403,
    openai(
      'Project `p` does not have access to model `gpt-x`',
      'invalid_request_error',
      'model_not_found',
    ),
    'LLM_MODEL_MISSING',
  ],
  [
    'openai',
    404,
    openai(
      'The model `gpt-x` does not exist or you do not have access to it.',
      'invalid_request_error',
      'model_not_found',
    ),
    'LLM_MODEL_MISSING',
  ],
  ['openai', 404, 'Cannot POST /v1/models/chat', 'LLM_REFUSED'],
  ['openai', 429, openai(QUOTA, 'insufficient_quota', 'insufficient_quota'), 'LLM_NO_CREDIT'],
  ['openai', 429, openai(LIMIT, 'requests', 'rate_limit_exceeded'), 'RATE_LIMITED'],
  [
    'openai',
    429,
    openai(LIMIT.replace('per min (RPM)', 'per day (RPD)'), 'requests', 'rate_limit_exceeded'),
    'LLM_NO_CREDIT',
  ],
  ['openai', 500, openai('The server had an error.', 'server_error'), 'LLM_REFUSED'],
  ['openai', 503, openai('The engine is overloaded.', 'service_unavailable'), 'RATE_LIMITED'],

  [
    'deepseek',
    401,
    openai('Authentication Fails, Your api key: ****x is invalid', 'authentication_error'),
    'INVALID_API_KEY',
  ],
  ['deepseek', 402, openai('Insufficient Balance', 'unknown_error'), 'LLM_NO_CREDIT'],
  ['deepseek', 400, openai('Model Not Exist', 'invalid_request_error'), 'LLM_MODEL_MISSING'],

  [
    'qwen',
    400,
    openai('Access denied, please make sure your account is in good standing.', 'Arrearage'),
    'LLM_NO_CREDIT',
  ],

  [
    'grok',
    400,
    {
      code: 'Client specified an invalid argument',
      error: 'Incorrect API key provided: xa***x. You can obtain an API key from the console.',
    },
    'INVALID_API_KEY',
  ],
  [
    'grok',
    429,
    {
      code: 'Some resource has been exhausted',
      error:
        'Your team has either used all available credits or reached its monthly spending limit.',
    },
    'LLM_NO_CREDIT',
  ],

  [
    'gemini',
    400,
    gemini(400, 'INVALID_ARGUMENT', 'API key not valid. Please pass a valid API key.', {
      reason: 'API_KEY_INVALID',
    }),
    'INVALID_API_KEY',
  ],
  [
    'gemini',
    400,
    gemini(400, 'FAILED_PRECONDITION', 'User location is not supported for the API use.'),
    'PROVIDER_REGION_UNSUPPORTED',
  ],
  [
    'gemini',
    403,
    gemini(403, 'PERMISSION_DENIED', 'Your API key was reported as leaked.'),
    'INVALID_API_KEY',
  ],
  [
    'gemini',
    404,
    gemini(404, 'NOT_FOUND', 'models/gemini-x is not found for API version v1beta.'),
    'LLM_MODEL_MISSING',
  ],
  [
    'gemini',
    429,
    geminiQuota('GenerateRequestsPerMinutePerProjectPerModel-FreeTier'),
    'RATE_LIMITED',
  ],
  [
    'gemini',
    429,
    geminiQuota('GenerateRequestsPerDayPerProjectPerModel-FreeTier'),
    'LLM_NO_CREDIT',
  ],
  ['gemini', 503, gemini(503, 'UNAVAILABLE', 'The model is overloaded.'), 'RATE_LIMITED'],
  ['gemini', 504, gemini(504, 'DEADLINE_EXCEEDED', 'Deadline exceeded.'), 'LLM_TIMEOUT'],

  ['openrouter', 401, openrouter(401, 'No auth credentials found'), 'INVALID_API_KEY'],
  [
    'openrouter',
    402,
    openrouter(402, 'This request requires more credits, or fewer max_tokens.'),
    'LLM_NO_CREDIT',
  ],
  [
    'openrouter',
    403,
    openrouter(403, 'The model requires moderation. Your input was flagged.', {
      reasons: ['violence'],
    }),
    'LLM_DECLINED',
  ],
  [
    'openrouter',
    403,
    openrouter(403, 'Key limit exceeded (total limit). Manage it in your settings.'),
    'LLM_NO_CREDIT',
  ],
  ['openrouter', 400, openrouter(400, 'x/y is not a valid model ID'), 'LLM_MODEL_MISSING'],
  ['openrouter', 404, openrouter(404, 'No endpoints found for x/y.'), 'LLM_MODEL_MISSING'],
  ['openrouter', 408, openrouter(408, 'Your request timed out'), 'LLM_TIMEOUT'],
  ['openrouter', 429, openrouter(429, 'Rate limit exceeded: free-models-per-min.'), 'RATE_LIMITED'],
  [
    'openrouter',
    429,
    openrouter(429, 'Rate limit exceeded: free-models-per-day. Add 10 credits to unlock more.'),
    'LLM_NO_CREDIT',
  ],
  // OpenRouter may report an error after it has answered with 200.
  ['openrouter', 200, openrouter(402, 'Insufficient credits'), 'LLM_NO_CREDIT'],

  ['ollama', 401, { error: 'unauthorized' }, 'LLM_REFUSED'],
  ['ollama', 404, { error: "model 'x' not found" }, 'OLLAMA_MODEL_MISSING'],
  ['ollama', 503, { error: 'server busy, please try again.' }, 'RATE_LIMITED'],

  ['chatgpt', 401, openai('no', 'invalid_request_error'), 'CHATGPT_AUTH'],
  [
    'chatgpt',
    429,
    openai('limit', 'x', 'subscription_sharing_usage_limit_exceeded'),
    'CHATGPT_USAGE_LIMIT',
  ],
  ['chatgpt', 429, openai('slow down', 'requests'), 'CHATGPT_RATE_LIMITED'],
  ['chatgpt', 503, openai('overloaded', 'x'), 'CHATGPT_UNAVAILABLE'],
  [
    'chatgpt',
    404,
    openai('The model `gpt-x` does not exist.', 'invalid_request_error', 'model_not_found'),
    'LLM_MODEL_MISSING',
  ],
];

/** How services report that they have blocked a line or its answer. */
const BLOCKED: [Service, status: number, body: object][] = [
  ['anthropic', 200, { content: [], stop_reason: 'refusal', usage: {} }],
  ['hosted', 200, { content: [], stop_reason: 'refusal', usage: {} }],
  ['hosted', 403, anthropic('permission_error', 'This message was flagged.')],
  [
    'anthropic',
    400,
    anthropic('invalid_request_error', 'Output blocked by content filtering policy'),
  ],
  ['openai', 200, { choices: [{ message: { content: '' }, finish_reason: 'content_filter' }] }],
  ['openai', 200, { choices: [{ message: { refusal: "I can't help." }, finish_reason: 'stop' }] }],
  [
    'openai',
    400,
    openai(
      'Invalid prompt: your prompt was flagged as potentially violating our usage policy.',
      'invalid_request_error',
      'invalid_prompt',
    ),
  ],
  ['deepseek', 400, openai('Content Exists Risk', 'invalid_request_error')],
  [
    'qwen',
    400,
    openai('Input data may contain inappropriate content.', 'x', 'data_inspection_failed'),
  ],
  ['grok', 403, { code: 'x', error: 'Content violates usage guidelines.' }],
  ['gemini', 200, { promptFeedback: { blockReason: 'PROHIBITED_CONTENT' } }],
  ['gemini', 200, { candidates: [{ finishReason: 'SAFETY' }] }],
  ['chatgpt', 400, openai('Your prompt was flagged.', 'invalid_request_error', 'invalid_prompt')],
];

let cloud: Cloud;
beforeAll(async () => {
  cloud = await startCloud();
});
afterEach(() => cloud.reset());
afterAll(() => cloud.close());

const ALWAYS = { when: () => true, always: true };

const rows = [...REFUSALS, ...BLOCKED.map((refusal) => [...refusal, 'LLM_DECLINED'] as const)].map(
  ([service, status, body, code]) => ({ service, status, body, code }),
);

test.each(rows)('$service answers $status: $code', async ({ service, status, body, code }) => {
  cloud.fail(status, body, ALWAYS);
  await expectExplained(service, code);
});

test.each<[Service, gone: string, late: string]>([
  ['anthropic', 'OUT_OF_REACH', 'LLM_TIMEOUT'],
  ['hosted', 'OUT_OF_REACH', 'LLM_TIMEOUT'],
  ['openai', 'OUT_OF_REACH', 'LLM_TIMEOUT'],
  ['gemini', 'OUT_OF_REACH', 'LLM_TIMEOUT'],
  ['chatgpt', 'OUT_OF_REACH', 'LLM_SILENT'],
])('%s is gone, or answers too late', async (service, gone, late) => {
  cloud.refuse(ALWAYS);
  await expectExplained(service, gone);
  cloud.reset();
  cloud.fail(500, '', { ...ALWAYS, delayMs: 500 });
  await expectExplained(service, late, 200);
});

test('Ollama isn’t running', async () => {
  cloud.refuse(ALWAYS);
  await expectExplained('ollama', 'OLLAMA_UNREACHABLE');
});

/** Calls a service, and checks that every place explains the error. */
async function expectExplained(service: Service, code: string, timeoutMs = 30_000): Promise<void> {
  const { call } = await providerOf(service);
  const messages = [{ role: 'user' as const, content: 'hi' }];
  const error = await call({ messages, maxTokens: 9, maxRetries: 0, timeoutMs }).then(
    () => expect.fail('it answered'),
    (error: Error) => error,
  );
  const inPage = new Error(messageFor(error));
  const { error: trouble, message } = troubleOf(error);
  const kind = service === 'hosted' ? 'anthropic' : service;
  const [companion, game, settings] = SAID[code] ?? [];
  expect({
    code: codeOf(inPage),
    companion: chatFailureLine(inPage),
    game: errorCopyText(trouble, t, message),
    settings: llmErrorText(typedError(error), kind, t),
  }).toEqual({
    code,
    companion: expect.stringContaining(companion ?? '?'),
    game: expect.stringContaining(game ?? '?'),
    settings: expect.stringContaining(settings ?? '?'),
  });
}

function providerOf(service: Service) {
  const [baseUrl, apiKey, model] = [cloud.apiUrl, 'sk-x', 'some-model'];
  if (service === 'hosted') return createAnthropicProvider({ baseURL: baseUrl, authToken: 'x' });
  if (service !== 'chatgpt') return createOwnProvider({ kind: service, apiKey, model, baseUrl });
  return createPlanProvider(
    { model, reasoningEffort: null, vision: 'yes' },
    { baseURL: baseUrl, getAccessToken: async () => ({ token: 'x' }) },
  );
}
