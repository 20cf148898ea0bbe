import { CodedError, codeOf } from '#shared/codedError';
import { isRecord } from '#shared/json';

/**
 * Why services refuse, by the patterns in what they say. The first entry whose patterns all match
 * counts.
 */
const REASONS = [
  [
    'region_unsupported',
    /unsupported[ _](country|region|location)|(country|region)_not_supported|(country|region|territory|location) (is )?not supported|not (available|supported|offered) in your (country|region|location|area)|(your|this) (country|region|location) is not available/,
  ],
  ['region_unsupported', /^403\b/, /request not allowed/],
  ['flagged', /^40[03]\b/, /\bflagged\b|moderation/],
  [
    'flagged',
    /content[ _](filter|management policy|policy_violation|exists risk)|content violates|data_?inspection_?failed|invalid_prompt|was flagged|rejected as a result of our safety|敏感/,
  ],
  [
    'insufficient_quota',
    /^402\b|insufficient_quota|credit balance|(available|any|out of) credits|credits are depleted/,
  ],
  [
    'insufficient_quota',
    /key limit exceeded|spending (limit|cap)|usage limits|per[- ]?day|free tier.*exhausted|arrearage|billing_(not_active|hard_limit)/,
  ],
  [
    'context_length',
    /context[_ ](length|window)|maximum context|prompt is too long|too many tokens|reduce the length/,
  ],
  ['api_unsupported', /v1\/responses|not a chat model|reasoning_effort/],
  ['tools_unsupported', /does not support tools/],
  ['search_unsupported', /^400\b/, /web[ _-]?search/],
  [
    'key_rejected',
    /(incorrect|invalid)[ _]api[ _]key|api[ _]key[ _](not valid|invalid|expired|not found)/,
  ],
  [
    'model_not_found',
    /\b(invalid_model|model_not_found)\b|try pulling|not a valid model|no endpoints found|model access denied/,
  ],
  // An address such as "/v1/models" doesn't name a model.
  ['model_not_found', /^404\b|not_found_error/, /(?<!\/)\bmodels?\b/],
  ['model_not_found', /\bmodels?\b.{0,120}\b(not exist|not found|is not supported|unsupported)\b/],
  ['model_not_found', /^400\b/, /\bthinking\b/],
  ['out_of_memory', /out of memory|more system memory|cuda error/],
  ['overloaded', /overloaded/],
  ['daily_limit', /rate_limited|persona_daily/],
] as const satisfies [string, ...RegExp[]][];

type Reason = (typeof REASONS)[number][0];

/** Returns the reason in a service's text, if it is a known one. */
export function reasonIn(answer: string): Reason | undefined {
  const text = answer.toLowerCase();
  return REASONS.find(([, ...patterns]) => patterns.every((pattern) => pattern.test(text)))?.[0];
}

type Code = Uppercase<string>;

/** The error code of each reason, and of each status if no reason is known. */
const CODES: Readonly<Record<string, Code>> = {
  region_unsupported: 'PROVIDER_REGION_UNSUPPORTED',
  flagged: 'LLM_DECLINED',
  insufficient_quota: 'LLM_NO_CREDIT',
  key_rejected: 'INVALID_API_KEY',
  model_not_found: 'LLM_MODEL_MISSING',
  api_unsupported: 'LLM_MODEL_MISSING',
  overloaded: 'RATE_LIMITED',
  daily_limit: 'RATE_LIMITED',
  401: 'INVALID_API_KEY',
  403: 'INVALID_API_KEY',
  408: 'LLM_TIMEOUT',
  429: 'RATE_LIMITED',
  503: 'RATE_LIMITED',
  504: 'LLM_TIMEOUT',
  529: 'RATE_LIMITED',
};

/** Other codes for services without a key, a balance or a choice of models. */
const CODES_WITHOUT_KEY: Readonly<Record<string, Readonly<Record<string, Code>>>> = {
  hosted: {
    403: 'LLM_REFUSED',
    INVALID_API_KEY: 'LLM_SIGNED_OUT',
    LLM_NO_CREDIT: 'LLM_REFUSED',
    LLM_MODEL_MISSING: 'LLM_REFUSED',
  },
  chatgpt: { INVALID_API_KEY: 'CHATGPT_AUTH_REJECTED' },
  ollama: { INVALID_API_KEY: 'LLM_REFUSED' },
};

function refusalCode(kind: string, reasonOrStatus: string | number = ''): Code {
  const code = CODES[reasonOrStatus] ?? 'LLM_REFUSED';
  const others = CODES_WITHOUT_KEY[kind];
  return others?.[reasonOrStatus] ?? others?.[code] ?? code;
}

/**
 * A model service's refusal. It keeps only a known reason, not the service's text: that may quote
 * the key and the chat, and errors end up in logs and on pages.
 */
export class ProviderRefusal extends CodedError {
  override name = 'ProviderRefusal';
  readonly reason: Reason | undefined;

  constructor(
    /** The kind of provider, or "hosted". */
    kind: string,
    readonly status: number | undefined,
    answer: string,
  ) {
    const reason = reasonIn(`${status ?? ''} ${answer}`.trim());
    const detail = [`${kind} API ${status ?? 'error'}`, reason].filter(Boolean).join(': ');
    super(refusalCode(kind, reason ?? status), detail);
    this.reason = reason;
  }
}

/** Returns the refusal in a reply that the service marked as a success. */
export function refusalIn(kind: string, reply: unknown): ProviderRefusal | undefined {
  const error = isRecord(reply) && reply.error;
  if (!error) return undefined;
  const { code, status } = isRecord(error) ? error : {};
  const number = [code, status].map(Number).find((value) => value >= 100 && value < 600);
  return new ProviderRefusal(kind, number, JSON.stringify(error));
}

/** Returns the error for a reply that the service has blocked. */
export const blockedReply = (): ProviderRefusal =>
  new ProviderRefusal('model', undefined, 'content_filter');

/** Whether a service doesn't let the model answer what was said. */
export const isDeclined = (error: unknown): boolean => codeOf(error) === 'LLM_DECLINED';

/** Whether a service refused the model or the extra fields that a request asked for. */
export const isModelRequestRejection = (error: unknown): boolean =>
  error instanceof ProviderRefusal && error.reason === 'model_not_found';

/** Whether OpenAI offers a model, or its tools, only in the Responses API. */
export const needsOtherApi = (error: unknown): boolean =>
  error instanceof ProviderRefusal && error.reason === 'api_unsupported';

/**
 * Whether a service refused to search the web, for example because the account has that switched
 * off.
 */
export const isSearchRefusal = (error: unknown): boolean =>
  error instanceof ProviderRefusal && error.reason === 'search_unsupported';
