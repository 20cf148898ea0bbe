/**
 * US dollars for a million tokens. Without a price for the cache, its tokens cost the same as
 * input.
 */
interface Price {
  in: number;
  out: number;
  /** For reading from the cache, and for writing to it. */
  cr?: number;
  cw?: number;
}

/** By the start of a model's name. Qwen's prices are the international ones. */
const MODEL_PRICES: Readonly<Record<string, Price>> = {
  'claude-haiku-5-5': { in: 0.1, out: 0.5, cr: 0.01, cw: 0.125 },
  'claude-opus-5-5': { in: 4, out: 20, cr: 0.2, cw: 5 },
  'claude-sonnet-5': { in: 2, out: 10, cr: 0.2, cw: 2.5 },
  'claude-haiku-4-5': { in: 1, out: 5, cr: 0.1, cw: 1.25 },
  'claude-haiku-4.5': { in: 1, out: 5, cr: 0.1, cw: 1.25 },
  'claude-sonnet-4-5': { in: 3, out: 15, cr: 0.3, cw: 3.75 },
  'claude-sonnet-4.5': { in: 3, out: 15, cr: 0.3, cw: 3.75 },
  'claude-sonnet-4': { in: 3, out: 15, cr: 0.3, cw: 3.75 },
  'claude-opus-4-5': { in: 5, out: 25, cr: 0.5, cw: 6.25 },
  'claude-opus-4.5': { in: 5, out: 25, cr: 0.5, cw: 6.25 },
  'gpt-6-luna': { in: 0.1, out: 0.5, cr: 0.01 },
  'gpt-5.6-luna': { in: 0.2, out: 1.2, cr: 0.02 },
  'gpt-6.1-sol': { in: 2, out: 10, cr: 0.1 },
  'gpt-6-sol': { in: 2, out: 10, cr: 0.2 },
  'gpt-5-nano': { in: 0.05, out: 0.4, cr: 0.005 },
  'gpt-5-mini': { in: 0.25, out: 2, cr: 0.025 },
  'gpt-5': { in: 1.25, out: 10, cr: 0.125 },
  'gpt-4.1-nano': { in: 0.1, out: 0.4, cr: 0.025 },
  'gpt-4.1-mini': { in: 0.4, out: 1.6, cr: 0.1 },
  'gpt-4.1': { in: 2, out: 8, cr: 0.5 },
  'gpt-4o-mini': { in: 0.15, out: 0.6, cr: 0.075 },
  'gpt-4o': { in: 2.5, out: 10, cr: 1.25 },
  'gemini-2.5-flash-lite': { in: 0.1, out: 0.4, cr: 0.025 },
  'gemini-2.5-flash': { in: 0.3, out: 2.5, cr: 0.075 },
  'gemini-2.5-pro': { in: 1.25, out: 10, cr: 0.31 },
  'grok-4-fast': { in: 0.2, out: 0.5, cr: 0.05 },
  'grok-4': { in: 3, out: 15, cr: 0.75 },
  'deepseek-chat': { in: 0.28, out: 0.42, cr: 0.028 },
  'deepseek-reasoner': { in: 0.28, out: 0.42, cr: 0.028 },
  'qwen-turbo': { in: 0.05, out: 0.2 },
  'qwen-plus': { in: 0.4, out: 1.2 },
  'qwen-max': { in: 1.6, out: 6.4 },
};

const LONGEST_FIRST = Object.entries(MODEL_PRICES).sort(([a], [b]) => b.length - a.length);

export function priceFor(provider: string, model: string): Price | null {
  if (provider === 'ollama') return { in: 0, out: 0 };
  // The account's plan includes these.
  if (provider === 'chatgpt') return null;
  const id = model.slice(model.lastIndexOf('/') + 1).toLowerCase();
  const fits = (name: string) =>
    id.startsWith(name) && (id.length === name.length || '-:.'.includes(id.charAt(name.length)));
  return LONGEST_FIRST.find(([name]) => fits(name))?.[1] ?? null;
}

/** The tokens of one or more calls. Each token is in only one field. */
export interface TokenCounts {
  /** Without the tokens read from the cache. */
  input: number;
  output: number;
  cacheRead: number;
  cacheWrite: number;
  /** Searches by the provider itself, which are billed separately. */
  searches: number;
}

/** Anthropic's price for a search. No other service here counts searches. */
const SEARCH_USD = 0.01;

export const costUsd = (tokens: TokenCounts, price: Price): number =>
  (tokens.input * price.in +
    tokens.output * price.out +
    tokens.cacheRead * (price.cr ?? price.in) +
    tokens.cacheWrite * (price.cw ?? price.in)) /
    1_000_000 +
  tokens.searches * SEARCH_USD;
