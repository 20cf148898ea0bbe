/*
 * Sorts any thrown value into one word from a fixed set. surfaceErrorClass gathers the error
 * codes, the joined messages of the cause chain and an HTTP status, then returns at the first
 * check that matches. Codes and exact markers are tried early, loose phrases and built-in error
 * names late, so moving a check can change the class of an error that matches several.
 */
import { codesOf, isOutOfReach } from '../service/reach';

const MAX_DEPTH = 5;

/**
 * The text they are tested on is lower-cased, so the patterns must be lower case too. [^|] keeps a
 * match within one message, because collectMessages joins messages with " | ".
 */
const PHRASES = {
  payment: /\b402\b|payment|insufficient_quota|credit balance|billing|out of credits/,
  context:
    /context_length|context length|context window|prompt is too long|too many tokens|maximum context|input (?:is )?too long|reduce the length|exceeds the (?:maximum )?(?:number of )?tokens/,
  tools:
    /tools_unsupported|does not support tools|(?:tool use|tools|function calling) (?:is |are )?not supported/,
  model:
    /model_not_found|model[^|]{0,80}(?:not found|does not exist)|try pulling it|no such model|unknown model|invalid model|models\/[^\s|]+ is not found|not_found_error[^|]{0,80}model/,
  memory: /requires more system memory|out.of.memory|insufficient memory|cuda error|\boom\b/,
  auth: /unauthorized|authentication_error|invalid[^|]{0,20}api[^|]{0,5}key|api key not valid|x-api-key|permission_error|incorrect api key/,
  rate: /rate.?limit|throttl|overloaded|resource_exhausted|too many requests/,
  network:
    /enotfound|enetunreach|econnreset|getaddrinfo|fetch failed|network|offline|socket|connection error/,
};

const TLS_CODE =
  /^(?:CERT_|ERR_TLS|ERR_SSL|SELF_SIGNED|DEPTH_ZERO|UNABLE_TO_GET|UNABLE_TO_VERIFY|ERR_OSSL)/;
/**
 * Matches ETIMEDOUT as well as codes that end in TIMEOUT.
 */
const TIMEOUT_CODE = /TIMED?OUT$/;

type AnyError = {
  name?: unknown;
  code?: unknown;
  status?: unknown;
  message?: unknown;
  cause?: unknown;
};

const asObject = (value: unknown): AnyError | null =>
  typeof value === 'object' && value !== null ? value : null;

/** Returns the kind of a failure as one word, without any personal data. */
export function surfaceErrorClass(thrown: unknown): string {
  const error = asObject(thrown) ?? {};
  const { name } = error;
  const codes = codesOf(thrown);
  const text = collectMessages(thrown);
  const has = (test: (code: string) => boolean) => codes.some(test);

  if (error.code === 'LLM_TIMEOUT' || name === 'LlmTimeoutError' || text.startsWith('llm_timeout'))
    return 'timeout';
  if (name === 'AbortError' || name === 'APIUserAbortError' || text.includes('abort'))
    return 'aborted';
  if (text.includes('local_no_api_key')) return 'no_api_key';
  if (text.includes('ollama_model_missing')) return 'model_not_found';
  if (text.includes('ollama_unreachable')) return 'connection_refused';
  if (text.includes('has no base url configured')) return 'config';
  if (codes.includes('ECONNREFUSED') || text.includes('econnrefused')) return 'connection_refused';
  if (has((code) => TLS_CODE.test(code)) || /certificate|ssl|self.signed/.test(text)) return 'tls';
  if (has((code) => TIMEOUT_CODE.test(code))) return 'timeout';
  if (isOutOfReach(thrown)) return 'network';

  const status = statusOf(error, text);
  // These phrases go before the status because they say more: a 400 with "too many tokens" is
  // context_length, not bad_request.
  if (status === 402 || PHRASES.payment.test(text)) return 'payment_required';
  if (PHRASES.context.test(text)) return 'context_length';
  if (PHRASES.tools.test(text)) return 'tools_unsupported';
  if (PHRASES.model.test(text)) return 'model_not_found';
  if (PHRASES.memory.test(text)) return 'out_of_memory';
  // A status below 400 has no class, so the looser phrases below still get their turn.
  const byStatus = status && classOfStatus(status, text);
  if (byStatus) return byStatus;
  if (PHRASES.rate.test(text)) return 'rate_limited';
  if (PHRASES.auth.test(text)) return 'auth';
  if (/timeout|timed.?out/.test(text)) return 'timeout';
  // Must stay above the check of the names, since a failed fetch is a TypeError too.
  if (PHRASES.network.test(text)) return 'network';
  if (name === 'SyntaxError' || /unexpected token|not valid json|unexpected end of json/.test(text))
    return 'bad_response';
  if (name === 'TypeError' || name === 'ReferenceError' || name === 'RangeError')
    return 'internal_error';
  return 'unknown';
}

function classOfStatus(status: number, text: string): string | undefined {
  if (status === 401 || status === 403) return 'auth';
  if (status === 404) return 'not_found';
  if (status === 408 || status === 504) return 'timeout';
  if (status === 413) return 'request_too_large';
  if (status === 429 || status === 503 || status === 529) return 'rate_limited';
  if (status >= 500) return 'server_error';
  // A rejected key can come with a plain 400, as in "invalid x-api-key", so here the text decides.
  if (status >= 400) return PHRASES.auth.test(text) ? 'auth' : 'bad_request';
}

/**
 * Prefers the error's own numeric status, then three digits after "api " or at the very start of
 * the text. "openai api 418: no" gives 418. "on port 54012" gives none, because Number(undefined)
 * is NaN and fails the range check.
 */
function statusOf({ status }: AnyError, text: string): number | undefined {
  const isStatus = (value: unknown): value is number =>
    typeof value === 'number' && value >= 100 && value <= 599;
  if (isStatus(status)) return status;
  const named = Number(/\bapi (\d{3})|^(\d{3})\b/.exec(text)?.slice(1).find(Boolean));
  return isStatus(named) ? named : undefined;
}

function collectMessages(thrown: unknown): string {
  const parts: string[] = [];
  const seen = new Set<unknown>();
  let next = thrown;
  // Both the depth limit and the set end the walk, so an error that is its own cause is read once.
  for (let depth = 0; depth < MAX_DEPTH && next != null && !seen.has(next); depth++) {
    seen.add(next);
    const error = asObject(next);
    // A thrown string, or a cause that is no object, has no further cause: it is added as text and
    // ends the chain.
    if (!error) {
      parts.push(String(next));
      break;
    }
    if (error.message != null) parts.push(String(error.message));
    next = error.cause;
  }
  return parts.join(' | ').toLowerCase();
}
