import { loggerFor } from '../service/log';
import { toModelResult } from './adapters';
import { outputLimit } from './thinking';
import type { ModelProvider } from './types';

/** No token spans two words, and hardly any has more letters. */
const CHARS_PER_TOKEN = 8;

/**
 * Returns the provider with replies ended at their limit. A server of the user's own may ignore it,
 * and write forever.
 */
export const withReplyLimit = (provider: ModelProvider): ModelProvider => ({
  ...provider,
  async call(request) {
    const { onTextDelta, signal } = request;
    if (!onTextDelta) return provider.call(request);
    const maxTokens = outputLimit(provider.model, request.maxTokens);
    const full = new AbortController();
    let text = '';
    let words = 0;
    const countAndPass = async (delta: string) => {
      if (full.signal.aborted) return;
      let end = maxTokens * CHARS_PER_TOKEN - text.length;
      const before = text.at(-1) ?? ' ';
      for (const { index } of (before + delta).matchAll(/\s\S/g)) {
        if (++words <= maxTokens) continue;
        end = Math.min(end, index);
        break;
      }
      const counted = delta.slice(0, end);
      text += counted;
      if (counted) await onTextDelta(counted);
      if (counted.length < delta.length) full.abort();
    };
    const combined = signal ? AbortSignal.any([signal, full.signal]) : full.signal;
    const call = provider.call({ ...request, signal: combined, onTextDelta: countAndPass });
    const result = await call.catch((error) => {
      if (!full.signal.aborted || signal?.aborted) throw error;
    });
    if (result && !full.signal.aborted) return result;
    loggerFor('kez/llm').warn(
      `${provider.kind} ${provider.model} went on beyond ${maxTokens} tokens`,
    );
    const usage = { input: result?.usage.input_tokens, output: maxTokens };
    return toModelResult(request, { text, toolUses: [], usage, stopReason: 'max_tokens' });
  },
});
