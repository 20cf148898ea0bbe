import type { SearchHit } from './resultPages';
import { isKeyed, providerChain, type SearchProvider, searchWith } from './searchServices';

/** How long to skip a service after a captcha or a timeout. */
const ENGINE_COOLDOWN_MS = 90_000;
const BLOCKING_FAILURE = /challenge|timeout/i;

const STOP_WORDS = new Set(
  'who what when where why how the and for are was were does did this that with from about into you your can will has have had not but his her its their them they she him best top get make much many any all more most some there than then out over whats hows wheres which should'.split(
    ' ',
  ),
);

interface Search {
  provider: SearchProvider;
  apiKey: string;
  blockedUntil: Map<string, number>;
  query: string;
  signal?: AbortSignal;
  /** Collects why each service failed. */
  errors: string[];
}

/** Asks one service after the other until one returns relevant results. */
export async function searchGeneral(search: Search): Promise<SearchHit[]> {
  const { provider, apiKey, blockedUntil, query, signal, errors } = search;
  const now = Date.now();
  const chain = providerChain(provider, apiKey).filter(
    (service) => (blockedUntil.get(service) ?? 0) <= now,
  );
  for (const service of chain) {
    signal?.throwIfAborted();
    try {
      const hits = await searchWith(service, { query, apiKey, signal });
      if (hits.length === 0) throw new Error(`${service} no results`);
      if (isKeyed(service) || looksRelevant(hits, query)) return hits;
      throw new Error(`${service} answered a different query`);
    } catch (error) {
      signal?.throwIfAborted();
      const { message } = error as Error;
      errors.push(`${service}: ${message}`);
      const mayBlock = service === 'ddg' || service === 'bing';
      if (mayBlock && BLOCKING_FAILURE.test(message)) {
        blockedUntil.set(service, Date.now() + ENGINE_COOLDOWN_MS);
      }
    }
  }
  return [];
}

/** Whether any result fits the query: some services return results for another one. */
function looksRelevant(hits: readonly SearchHit[], query: string): boolean {
  const words = new Set(query.toLowerCase().match(/[\p{L}\p{N}]{3,}/gu));
  for (const word of STOP_WORDS) words.delete(word);
  if (words.size < 2) return true;
  return hits.some(({ title, snippet, url }) => {
    const text = `${title} ${snippet} ${url}`.toLowerCase();
    return [...words].filter((word) => text.includes(word)).length >= 2;
  });
}
