import { isRecord } from '../json';
import type { TokenCounts } from './prices';

export const NO_TOKENS: TokenCounts = {
  input: 0,
  output: 0,
  cacheRead: 0,
  cacheWrite: 0,
  searches: 0,
};

/** Returns a positive number unchanged, and 0 for anything else. */
export const positive = (value: unknown): number =>
  typeof value === 'number' && Number.isFinite(value) && value > 0 ? value : 0;

/** Converts a provider's usage record; `null` if its format is unknown. */
export function normalizeUsage(raw: unknown): TokenCounts | null {
  if (!isRecord(raw)) return null;
  const has = (...names: string[]) => names.some((name) => name in raw);
  const count = (name: string) => positive(raw[name]);
  const detail = (group: string) => {
    const details = raw[group];
    return isRecord(details) ? positive(details.cached_tokens) : 0;
  };
  /** For providers whose input includes the tokens from the cache. */
  const less = (input: number, cacheRead: number, output: number): TokenCounts => ({
    input: Math.max(input - cacheRead, 0),
    output,
    cacheRead,
    cacheWrite: 0,
    searches: 0,
  });

  if (has('promptTokenCount', 'candidatesTokenCount')) {
    const output = count('candidatesTokenCount') + count('thoughtsTokenCount');
    return less(count('promptTokenCount'), count('cachedContentTokenCount'), output);
  }
  if (has('prompt_tokens', 'completion_tokens')) {
    const cached = detail('prompt_tokens_details') || count('prompt_cache_hit_tokens');
    return less(count('prompt_tokens'), cached, count('completion_tokens'));
  }
  if (!has('input_tokens', 'output_tokens')) return null;
  const cached = detail('input_tokens_details');
  if (cached > 0 && !has('cache_read_input_tokens')) {
    return less(count('input_tokens'), cached, count('output_tokens'));
  }
  return {
    input: count('input_tokens'),
    output: count('output_tokens'),
    cacheRead: count('cache_read_input_tokens'),
    cacheWrite: count('cache_creation_input_tokens'),
    searches: isRecord(raw.server_tool_use) ? positive(raw.server_tool_use.web_search_requests) : 0,
  };
}
