import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { request } from '../../service/request';
import { createRobloxClient } from './client';

vi.mock('../../service/request');

type Reply = object | number | Error;
/** The service's replies, by the end of the requested path. */
let replies: Record<string, Reply | (() => Reply)>;
let requests: URL[];

const CDN = 'https://tr.rbxcdn.com';
const askedFor = (path: string) =>
  requests.filter(({ pathname }) => pathname.endsWith(path)).length;
const item = (universeId: number, name: string, more = {}) => ({
  contentType: 'Game',
  universeId,
  name,
  ...more,
});
const found = (...contents: object[]) => ({
  searchResults: [
    { contentGroupType: 'Game', contents },
    { contentGroupType: 'User', contents: [item(999, 'somebody')] },
  ],
});
const sorts = (...games: object[]) => ({ sorts: [{ sortId: 'top-playing-now', games }] });

beforeEach(() => {
  vi.useFakeTimers();
  requests = [];
  replies = {};
  vi.mocked(request).mockImplementation(async (address) => {
    const url = new URL(address);
    requests.push(url);
    const [, given] = Object.entries(replies).find(([path]) => url.pathname.endsWith(path)) ?? [];
    const reply = typeof given === 'function' ? given() : (given ?? {});
    if (reply instanceof Error) throw reply;
    const status = typeof reply === 'number' ? reply : 200;
    const headers = new Headers(status === 429 ? { 'retry-after': '30' } : {});
    return { ok: status === 200, status, headers, text: '', json: reply };
  });
});
afterEach(() => vi.useRealTimers());

test('search results have each game once, with its pictures and without advertisements', async () => {
  replies = {
    '/omni-search': found(
      item(1, ' Tower of Hell '),
      item(2, 'Buy me', { isSponsored: true }),
      item(3, 'A shirt', { contentType: 'Asset' }),
      { contentId: 4, name: 'Tower', playerCount: 'many' },
      item(1, 'Tower of Hell'),
    ),
    '/icons': {
      data: [
        { targetId: 1, state: 'Completed', imageUrl: `${CDN}/1.png` },
        { targetId: 4, state: 'Completed', imageUrl: 'https://rbxcdn.com.elsewhere.example/4.png' },
      ],
    },
    '/thumbnails': {
      data: [
        {
          universeId: 4,
          thumbnails: [{ state: 'Pending' }, { state: 'Completed', imageUrl: `${CDN}/4.webp` }],
        },
      ],
    },
  };
  const client = createRobloxClient();
  const results = [
    { universeId: 1, name: 'Tower of Hell', iconUrl: `${CDN}/1.png` },
    { universeId: 4, name: 'Tower', thumbnailUrl: `${CDN}/4.webp` },
  ];
  expect(await client.resolve('tower')).toEqual({ kind: 'results', results });
  expect(await client.resolve(' Tower! ')).toEqual({ kind: 'results', results });
  expect(askedFor('/omni-search')).toBe(1);
});

test('if searches are rate-limited, matching popular games are returned', async () => {
  replies = {
    '/omni-search': 429,
    '/get-sorts': sorts(
      item(1, 'Tower of Hell', { playerCount: 5 }),
      item(2, 'Tower Defense [UPD]', { playerCount: 9 }),
      item(3, 'DOORS'),
    ),
  };
  const client = createRobloxClient();
  const names = async (text: string) => {
    const answer = await client.resolve(text);
    if (answer.kind !== 'results') throw new Error(answer.kind);
    return [answer.fallback, ...answer.results.map(({ name }) => name)];
  };
  expect(await names('tower')).toEqual(['rate_limited', 'Tower Defense [UPD]', 'Tower of Hell']);
  vi.advanceTimersByTime(29_000);
  expect(await names('hell tower')).toEqual(['rate_limited', 'Tower of Hell']);
  expect(await names('upd')).toEqual(['rate_limited']);
  expect(askedFor('/omni-search')).toBe(1);
  vi.advanceTimersByTime(1000);
  replies['/omni-search'] = found(item(7, 'Tower'));
  expect(await names('tower')).toEqual([undefined, 'Tower']);
});

test('a built-in list of popular games is used while the service returns none', async () => {
  replies = { '/get-sorts': new Error('offline') };
  const client = createRobloxClient();
  const [both] = await Promise.all([client.popular(), client.popular()]);
  expect(both).toHaveLength(8);
  expect(askedFor('/get-sorts')).toBe(1);
  replies['/get-sorts'] = sorts(item(1, 'DOORS'));
  vi.advanceTimersByTime(59_000);
  expect(await client.popular()).toHaveLength(8);
  vi.advanceTimersByTime(2000);
  expect(await client.popular()).toMatchObject([{ name: 'DOORS' }]);
});

test.each<[string, typeof replies, object]>([
  [
    'the game',
    { '/v1/games': { data: [{ id: 5, name: 'DOORS', genre_l1: 'All', maxPlayers: 0 }] } },
    { kind: 'game', game: { universeId: 5, name: 'DOORS' } },
  ],
  [
    'nothing if the service answers with another game',
    { '/v1/games': { data: [{ id: 6, name: 'DOORS' }] } },
    { kind: 'error', code: 'not_found' },
  ],
  [
    'nothing if the place doesn’t exist',
    { '/universe': 404 },
    { kind: 'error', code: 'not_found' },
  ],
  [
    'nothing without a network',
    { '/universe': new Error('offline') },
    { kind: 'error', code: 'network' },
  ],
])('a link finds %s', async (_, given, answer) => {
  replies = { '/universe': { universeId: 5 }, ...given };
  const { resolve } = createRobloxClient();
  expect(await resolve('https://www.roblox.com/games/6516141723/DOORS')).toEqual(answer);
});

test('a link to another site is refused without a request', async () => {
  const { resolve } = createRobloxClient();
  expect(await resolve('https://example.com/games/5')).toEqual({ kind: 'error', code: 'bad_link' });
  expect(requests).toEqual([]);
});
