import type { UserConfig } from '#shared/config';
import { isRecord, parseObjectText, textOf } from '#shared/json';
import { productSiteUrl } from '../hosted/hosted';
import type { WebAnswer } from './fetchCapped';
import { stripTags } from './markup';
import { parseBingHtml, parseDdgHtml, type SearchHit } from './resultPages';
import { WIKIPEDIA, type Wiki, wikiArticleUrl, wikiQuery } from './wikis';

export type SearchProvider = NonNullable<UserConfig['web_search_provider']>;
type Service = Exclude<SearchProvider, 'auto'>;

export const MAX_RESULTS = 5;
const MAX_WIKI_RESULTS = 3;

/** A service that the user has a key for gets more time than one that may not want to answer. */
const KEYED_TIMEOUT_MS = 8000;
const KEYLESS_TIMEOUT_MS = 4000;

/** Sites that know no other reader refuse what doesn't look like one. */
export const BROWSER_HEADERS = {
  'User-Agent':
    'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/124.0 Safari/537.36',
  'Accept-Language': 'en-US,en;q=0.9',
};

const KEYED: readonly string[] = ['brave', 'tavily', 'serper'];
export const isKeyed = (service: string): boolean => KEYED.includes(service);

/** The services to ask, one after the other. */
export function providerChain(provider: SearchProvider, apiKey: string): Service[] {
  const keyless: Service[] = ['ddg', 'bing', 'wikipedia'];
  if (provider === 'auto') return keyless;
  if (isKeyed(provider)) return apiKey ? [provider, ...keyless] : keyless;
  return provider === 'wikipedia' ? ['wikipedia'] : [provider, 'wikipedia'];
}

interface Question {
  query: string;
  apiKey: string;
  signal?: AbortSignal;
}

const SERVICES: Readonly<Record<Service, (question: Question) => Promise<SearchHit[]>>> = {
  async brave({ query, apiKey, signal }) {
    const reply = await ask('brave', 'https://api.search.brave.com/res/v1/web/search', {
      params: { q: query, count: `${MAX_RESULTS}` },
      headers: { Accept: 'application/json', 'X-Subscription-Token': apiKey },
      signal,
    });
    return recordsIn(jsonOf(reply), 'web', 'results').map((hit) =>
      toHit(hit.title, hit.url, stripTags(textOf(hit.description))),
    );
  },

  async tavily({ query, apiKey, signal }) {
    const reply = await ask('tavily', 'https://api.tavily.com/search', {
      headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${apiKey}` },
      body: { query, max_results: MAX_RESULTS, include_answer: false },
      signal,
    });
    return recordsIn(jsonOf(reply), 'results').map((hit) => toHit(hit.title, hit.url, hit.content));
  },

  async serper({ query, apiKey, signal }) {
    const reply = await ask('serper', 'https://google.serper.dev/search', {
      headers: { 'Content-Type': 'application/json', 'X-API-KEY': apiKey },
      body: { q: query, num: MAX_RESULTS },
      signal,
    });
    return recordsIn(jsonOf(reply), 'organic').map((hit) =>
      toHit(hit.title, hit.link, hit.snippet),
    );
  },

  async ddg({ query, signal }) {
    const { text } = await ask('ddg', 'https://html.duckduckgo.com/html/', {
      params: { q: query },
      headers: { Accept: 'text/html', ...BROWSER_HEADERS },
      signal,
    });
    const hits = parseDdgHtml(text);
    if (hits.length === 0 && /bots use DuckDuckGo|challenge|anomaly/i.test(text)) {
      throw new Error('ddg challenge');
    }
    return hits;
  },

  async bing({ query, signal }) {
    const { text } = await ask('bing', 'https://www.bing.com/search', {
      params: { q: query, setlang: 'en', cc: 'US', mkt: 'en-US', adlt: 'strict' },
      headers: { Accept: 'text/html', ...BROWSER_HEADERS },
      signal,
    });
    return parseBingHtml(text);
  },

  wikipedia: ({ query, signal }) =>
    searchMediaWiki('wikipedia', WIKIPEDIA, query, MAX_RESULTS, signal, {
      'User-Agent': `KezCompanion/1.0 (${productSiteUrl() ?? 'desktop'})`,
    }),
};

export const searchWith = (service: Service, question: Question): Promise<SearchHit[]> =>
  SERVICES[service](question);

/** What a game's wiki has to say. */
export const searchWiki = (wiki: Wiki, query: string, signal?: AbortSignal): Promise<SearchHit[]> =>
  searchMediaWiki(wiki.host, wiki, wikiQuery(wiki, query), MAX_WIKI_RESULTS, signal);

async function searchMediaWiki(
  name: string,
  wiki: Wiki,
  query: string,
  max: number,
  signal?: AbortSignal,
  headers: Record<string, string> = BROWSER_HEADERS,
): Promise<SearchHit[]> {
  const reply = await ask(name, `https://${wiki.host}${wiki.apiPath}`, {
    params: {
      action: 'query',
      list: 'search',
      format: 'json',
      srprop: 'snippet',
      srlimit: `${max}`,
      srsearch: query,
    },
    headers: { Accept: 'application/json', ...headers },
    signal,
  });
  return recordsIn(jsonOf(reply), 'query', 'search').map(({ title, snippet }) =>
    toHit(title, wikiArticleUrl(wiki, textOf(title)), stripTags(textOf(snippet))),
  );
}

interface Asking {
  params?: Record<string, string>;
  headers: Record<string, string>;
  body?: object;
  signal?: AbortSignal;
}

async function ask(name: string, address: string, { params, ...rest }: Asking): Promise<WebAnswer> {
  const timeoutMs = isKeyed(name) ? KEYED_TIMEOUT_MS : KEYLESS_TIMEOUT_MS;
  const url = params ? `${address}?${new URLSearchParams(params)}` : address;
  // It takes long to load, and bots would come into their games that much later.
  const { fetchCapped } = await import('./fetchCapped');
  const answer = await fetchCapped(url, { ...rest, timeoutMs });
  if (!answer.ok) throw new Error(`${name} http ${answer.status}`);
  return answer;
}

export function jsonOf({ text }: WebAnswer): Record<string, unknown> {
  const reply = parseObjectText(text);
  if (!reply) throw new Error('the answer is no JSON');
  return reply;
}

/** The records of a list that lies in a reply under these names. */
function recordsIn(reply: Record<string, unknown>, ...names: string[]): Record<string, unknown>[] {
  const list = names.reduce<unknown>(
    (value, name) => (value as Record<string, unknown> | undefined)?.[name],
    reply,
  );
  return Array.isArray(list) ? list.filter(isRecord) : [];
}

const toHit = (title: unknown, url: unknown, snippet: unknown): SearchHit => ({
  title: textOf(title),
  url: textOf(url),
  snippet: textOf(snippet),
});
