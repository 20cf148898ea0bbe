import { randomUUID } from 'node:crypto';
import { LRUCache } from 'lru-cache';
import type { BackseatGameInfo, GameResolution } from '#shared/backseat/games';
import { looksLikeLink } from '#shared/games/catalogue';
import { request } from '../../service/request';
import {
  DetailsSchema,
  IconsSchema,
  PlaceSchema,
  SearchSchema,
  SortsSchema,
  ThumbnailsSchema,
} from './answers';
import { parseRobloxLink } from './links';
import { FALLBACK_POPULAR, foldName, MAX_RESULTS, matchPool } from './pool';

const HOSTS = {
  apis: 'https://apis.roblox.com',
  games: 'https://games.roblox.com',
  thumbnails: 'https://thumbnails.roblox.com',
} as const;

const TIMEOUT_MS = 6000;
const DETAILS_TTL_MS = 6 * 60 * 60_000;
const SEARCH_TTL_MS = 10 * 60_000;
const POPULAR_TTL_MS = 15 * 60_000;
const POPULAR_FAIL_TTL_MS = 60_000;
const SEARCH_COOLDOWN_MS = 60_000;
const POPULAR_COUNT = 8;
const MAX_INPUT_CHARS = 200;
const BATCH = 30;
const KEPT_SEARCHES = 50;
/** `perf: Date` because the default clock of a cache stops while the computer sleeps. */
const GAMES = { max: 1000, ttl: DETAILS_TTL_MS, perf: Date };

/** Finds the worlds of a game. */
export interface GameLookup {
  /** Searches for a name, or opens a link. */
  resolve(input: string): Promise<GameResolution>;
  popular(): Promise<BackseatGameInfo[]>;
  details(universeId: number): Promise<BackseatGameInfo | null>;
}

/** An answer with an error status. */
class HttpError extends Error {
  constructor(
    readonly status: number,
    /** How long the service wants no requests. */
    readonly resetMs?: number,
  ) {
    super(`HTTP ${status}`);
  }
}

interface Charts {
  popular: BackseatGameInfo[];
  /** The games of all charts. */
  pool: BackseatGameInfo[];
}

async function ask(
  host: keyof typeof HOSTS,
  path: string,
  query: Record<string, string> = {},
): Promise<unknown> {
  // Tests replace all three hosts with one server.
  const base = process.env.KEZ_ROBLOX_URL || HOSTS[host];
  const { ok, status, headers, json } = await request(
    `${base}${path}?${new URLSearchParams(query)}`,
    { headers: { accept: 'application/json' }, timeoutMs: TIMEOUT_MS },
  );
  if (ok) return json;
  const waits = ['x-ratelimit-reset', 'retry-after'].map((name) => Number(headers.get(name)));
  const seconds = waits.find((wait) => wait > 0 && Number.isFinite(wait));
  throw new HttpError(status, seconds && seconds * 1000);
}

/** Asks Roblox's public services, and caches their answers. */
export function createRobloxClient(): GameLookup {
  const sessionId = randomUUID();
  const details = new LRUCache<number, BackseatGameInfo>(GAMES);
  const icons = new LRUCache<number, string>(GAMES);
  const thumbnails = new LRUCache<number, string>(GAMES);
  const universes = new LRUCache<number, number>({ max: GAMES.max });
  const searches = new LRUCache<string, BackseatGameInfo[]>({
    max: KEPT_SEARCHES,
    ttl: SEARCH_TTL_MS,
    perf: Date,
  });
  /** Callers at the same time share one request. */
  const charts = new LRUCache<'now', Charts>({
    max: 1,
    ttl: POPULAR_TTL_MS,
    perf: Date,
    fetchMethod: async (_, last, { options }) => {
      const read = await ask('apis', '/explore-api/v1/get-sorts', { sessionId }).then(
        (json) => SortsSchema.parse(json),
        () => ({ popular: [], pool: last?.pool ?? [] }),
      );
      if (read.popular.length === 0) options.ttl = POPULAR_FAIL_TTL_MS;
      return read;
    },
  });
  const loadCharts = async () => (await charts.fetch('now')) ?? { popular: [], pool: [] };
  let searchBlockedUntil = 0;

  async function withPictures(games: readonly BackseatGameInfo[]): Promise<BackseatGameInfo[]> {
    const fill = async (
      cache: LRUCache<number, string>,
      read: (universeIds: string) => Promise<(readonly [number, string])[]>,
    ) => {
      const missing = games.map(({ universeId }) => universeId).filter((id) => !cache.has(id));
      if (missing.length === 0) return;
      // Games without a picture can still be chosen.
      const found = await read(missing.slice(0, BATCH).join()).catch(() => []);
      for (const [id, url] of found) cache.set(id, url);
    };
    await Promise.all([
      fill(icons, async (universeIds) =>
        IconsSchema.parse(
          await ask('thumbnails', '/v1/games/icons', {
            universeIds,
            returnPolicy: 'PlaceHolder',
            size: '150x150',
            format: 'Png',
            isCircular: 'false',
          }),
        ),
      ),
      fill(thumbnails, async (universeIds) =>
        ThumbnailsSchema.parse(
          await ask('thumbnails', '/v1/games/multiget/thumbnails', {
            universeIds,
            countPerUniverse: '1',
            defaults: 'true',
            size: '480x270',
            format: 'Webp',
            isCircular: 'false',
          }),
        ),
      ),
    ]);
    return games.map((game) => ({
      ...game,
      iconUrl: game.iconUrl ?? icons.get(game.universeId),
      thumbnailUrl: game.thumbnailUrl ?? thumbnails.get(game.universeId),
    }));
  }

  async function find(universeId: number): Promise<BackseatGameInfo | null> {
    const cached = details.get(universeId);
    if (cached) return cached;
    const { data } = DetailsSchema.parse(
      await ask('games', '/v1/games', { universeIds: `${universeId}` }),
    );
    const row = data.find((game) => game.universeId === universeId);
    if (!row) return null;
    const [game = row] = await withPictures([row]);
    details.set(universeId, game);
    return game;
  }

  async function universeOf(placeId: number): Promise<number | undefined> {
    const cached = universes.get(placeId);
    if (cached) return cached;
    const { universeId } = PlaceSchema.parse(
      await ask('apis', `/universes/v1/places/${placeId}/universe`),
    );
    if (universeId) universes.set(placeId, universeId);
    return universeId;
  }

  async function followLink(placeId: number): Promise<GameResolution> {
    try {
      const universeId = await universeOf(placeId);
      const game = universeId ? await find(universeId) : null;
      return game ? { kind: 'game', game } : { kind: 'error', code: 'not_found' };
    } catch (error) {
      const isUnknown = error instanceof HttpError && [400, 404].includes(error.status);
      return { kind: 'error', code: isUnknown ? 'not_found' : 'network' };
    }
  }

  async function search(text: string): Promise<GameResolution> {
    const key = foldName(text) || text.toLowerCase();
    const cached = searches.get(key);
    if (cached) return { kind: 'results', results: cached };
    if (Date.now() < searchBlockedUntil) return searchPool(text, 'rate_limited');
    try {
      const query = { searchQuery: text, sessionId, pageType: 'all' };
      const found = SearchSchema.parse(await ask('apis', '/search-api/omni-search', query));
      const results = await withPictures(found.slice(0, MAX_RESULTS));
      searches.set(key, results);
      return { kind: 'results', results };
    } catch (error) {
      if (!(error instanceof HttpError && error.status === 429)) {
        return searchPool(text, 'unavailable');
      }
      searchBlockedUntil = Date.now() + (error.resetMs ?? SEARCH_COOLDOWN_MS);
      return searchPool(text, 'rate_limited');
    }
  }

  async function searchPool(
    text: string,
    fallback: 'rate_limited' | 'unavailable',
  ): Promise<GameResolution> {
    const { pool } = await loadCharts();
    return { kind: 'results', results: await withPictures(matchPool(pool, text)), fallback };
  }

  return {
    async resolve(input) {
      const text = input.trim().slice(0, MAX_INPUT_CHARS);
      if (!text) return { kind: 'results', results: [] };
      const link = parseRobloxLink(text);
      if (link) return followLink(link.placeId);
      return looksLikeLink(text) ? { kind: 'error', code: 'bad_link' } : search(text);
    },
    async popular() {
      const { popular } = await loadCharts();
      const games = popular.length > 0 ? popular : FALLBACK_POPULAR;
      return withPictures(games.slice(0, POPULAR_COUNT));
    },
    details: (universeId) => find(universeId).catch(() => null),
  };
}
