import { CodedError } from '#shared/codedError';
import type { ProviderKind } from '#shared/models';
import type { ModelRequest } from './types';

/** Stretches every time limit of a model, for who answers in its place by hand. */
const PATIENCE = Number(process.env.KEZ_DEV_PATIENCE || 1);
export const patiently = (ms: number): number => ms * PATIENCE;

/** What a chat call waits for its answer. */
export const CHAT_TIMEOUT_MS = 30_000;

/** Models that think before their first word, or load from disk first, get at least this long. */
const TIMEOUT_FLOORS_MS: Partial<Record<ProviderKind, number>> = {
  deepseek: 60_000,
  ollama: 120_000,
};

/** How long a call of this provider really may take, for who runs a timer around it. */
export const providerTimeoutMs = (
  { kind }: { kind: ProviderKind },
  ms: number = CHAT_TIMEOUT_MS,
): number => patiently(Math.max(ms, TIMEOUT_FLOORS_MS[kind] ?? 0));

class LlmTimeoutError extends CodedError {
  override name = 'LlmTimeoutError';

  constructor(kind: string, timeoutMs: number) {
    const seconds = Math.round(timeoutMs / 1000);
    super('LLM_TIMEOUT', `the ${kind} model did not answer within ${seconds}s.`);
  }
}

/** Ends a provider's work on a request once it takes too long; `rearm` gives it the whole time again. */
export async function withinDeadline<T>(
  kind: ProviderKind,
  { timeoutMs: wanted, signal }: Pick<ModelRequest, 'timeoutMs' | 'signal'>,
  work: (signal: AbortSignal, rearm: () => void) => Promise<T>,
): Promise<T> {
  const timeoutMs = providerTimeoutMs({ kind }, wanted);
  const deadline = new AbortController();
  const timer = setTimeout(() => deadline.abort(), timeoutMs);
  const either = signal ? AbortSignal.any([signal, deadline.signal]) : deadline.signal;
  try {
    return await work(either, () => timer.refresh());
  } catch (error) {
    const late = deadline.signal.aborted && !signal?.aborted;
    throw late ? new LlmTimeoutError(kind, timeoutMs) : error;
  } finally {
    clearTimeout(timer);
  }
}
