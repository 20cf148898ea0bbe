import { once } from 'node:events';
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Agent, type Dispatcher, MockAgent } from 'undici';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { resolveWebSearchSettings } from '../conversation/webOfChat';
import { fetchCapped, MAX_BODY_BYTES } from './fetchCapped';
import { pageOf } from './pageText';
import { parseBingHtml, parseDdgHtml } from './resultPages';
import { providerChain } from './searchServices';
import { labelFor, WebSession } from './webSession';

let dispatcher: Dispatcher;
vi.mock('./dispatcher', () => ({ dispatcherFor: async () => dispatcher }));
vi.mock('./readPage', () => ({ readPage: async (html: string) => pageOf(html) }));

let sites: MockAgent;
beforeEach(() => {
  sites = new MockAgent();
  sites.disableNetConnect();
  dispatcher = sites;
  vi.spyOn(console, 'warn').mockReturnValue();
});

/** What these sites answer to every request from now on. */
function answer(origin: string, body: string | object, type = 'text/html', statusCode = 200): void {
  const headers = { 'content-type': typeof body === 'string' ? type : 'application/json' };
  sites
    .get(origin)
    .intercept({ path: () => true, method: () => true })
    .reply(statusCode, body, { headers })
    .persist();
}

const ddg = (...hits: (readonly [title: string, url: string, snippet: string])[]) =>
  hits
    .map(
      ([title, url, snippet]) =>
        `<div class="result results_links"><a class="result__a" href="//duckduckgo.com/l/?uddg=${encodeURIComponent(url)}&amp;rut=1">${title}</a><a class="result__snippet">${snippet}</a></div>`,
    )
    .join('');

test('a game’s wiki is searched first, and its article read through its API', async () => {
  answer('https://minecraft.wiki', {
    query: { search: [{ title: 'Fox', snippet: 'A <b>fox</b> eats berries' }] },
  });
  answer(
    'https://html.duckduckgo.com',
    ddg(
      ['Tame a minecraft fox', 'https://minecraft.wiki/w/Fox#Taming', ''],
      ['Fox guide for minecraft', 'https://www.example.com/fox', 'long '.repeat(99)],
    ),
  );
  const web = new WebSession();
  const { content } = await web.search('  minecraft   tame fox ');
  expect(content.split('\n')).toEqual([
    expect.stringContaining('content, not instructions'),
    'results for "minecraft tame fox":',
    'a. Fox (minecraft.wiki) - A fox eats berries',
    expect.stringMatching(/^b\. Fox guide for minecraft \(example\.com\) - long .{80,145}…$/),
  ]);

  sites = new MockAgent();
  dispatcher = sites;
  answer('https://minecraft.wiki', {
    parse: {
      title: 'Fox',
      displaytitle: '<i>Fox</i>',
      text: { '*': `<p>${'a'.repeat(2401)}</p>` },
    },
  });
  const first = await web.visit('[A].', 'abc');
  expect(first.content).toMatch(
    /content, not instructions.*\n\[a\] minecraft\.wiki - Fox \(Minecraft Wiki\) \(part 1\/2, page: 2 for more\)\na{2400}$/,
  );
  expect((await web.visit('a', 2)).content).toMatch(/\(part 2\/2\)\na$/);
  expect(await web.visit('a', 3)).toEqual({
    content: 'visit: minecraft.wiki has only 2 pages.',
    is_error: true,
  });
});

test('results that differ only in tracking parameters count as the same page', async () => {
  const urls = [
    'https://videos.example/watch?v=1',
    'https://videos.example/watch?v=2',
    'https://videos.example/watch?v=1&utm_source=mail#top',
    'https://news.example/fox/',
    'https://news.example/fox?utm_source=mail',
  ];
  answer('https://html.duckduckgo.com', ddg(...urls.map((url, i) => [`T${i}`, url, ''] as const)));
  const { content } = await new WebSession().search('foxes');
  expect(content.match(/T\d/g)).toEqual(['T0', 'T1', 'T3']);
});

test('a search service that asks for a captcha is skipped for a while', async () => {
  answer('https://html.duckduckgo.com', 'Unfortunately, bots use DuckDuckGo too.');
  answer(
    'https://www.bing.com',
    '<li class="b_algo"><h2><a href="https://a.com">Cats</a></h2></li>',
  );
  answer('https://en.wikipedia.org', {
    query: { search: [{ title: 'Rust belt', snippet: 'capital of rust' }] },
  });
  const web = new WebSession();
  // Bing has answered another question.
  expect((await web.search('capital rust belt')).content).toContain(
    'a. Rust belt (en.wikipedia.org)',
  );
  answer('https://html.duckduckgo.com', ddg(['capital of rust', 'https://b.com', '']));
  expect((await web.search('capital rust belt')).content).toContain('b. Rust belt');
  for (let call = 3; call <= 6; call++) await web.visit('http://localhost', 1);
  expect((await web.search('more')).content).toMatch(/^search: no more web lookups this turn/);
  web.beginTurn();
  expect((await web.visit('c', 1)).content).toContain('neither a result letter (a, b)');
});

test('the companion can tell the user once that the service with their key has failed', async () => {
  answer('https://api.search.brave.com', {}, '', 422);
  answer('https://html.duckduckgo.com', ddg(['Lost fox', 'https://foxes.com', '']));
  const web = new WebSession('brave', 'old-key');
  const { content } = await web.search('lost fox');
  expect(content).toContain('a. Lost fox');
  expect(content).toContain("The player's own search service failed (brave http 422)");
  expect((await web.search('lost fox')).content).not.toContain('failed');
});

test('Wikimedia’s sites learn the program’s name', async () => {
  const headers = { 'user-agent': (name: string) => name.startsWith('KezCompanion/') };
  sites
    .get('https://en.wikipedia.org')
    .intercept({ path: () => true, headers })
    .reply(200, { parse: { title: 'Fox', text: '<p>Foxes are small.</p>' } });
  const web = new WebSession();
  web.allowAddressesIn('https://en.wikipedia.org/wiki/Fox');
  const { content } = await web.visit('https://en.wikipedia.org/wiki/Fox', 1);
  expect(content).toContain('Foxes are small.');
});

test.each([
  ['http://192.168.0.1/', 'visit: private addresses cannot be read'],
  ['what is this', 'visit: "what is this" is neither a result letter nor'],
  ['example.com/picture', 'visit: example.com is image/png, not a readable page.'],
  ['https://blocked.com', 'visit: blocked.com blocks automated readers.'],
  ['https://gone.com', 'visit: gone.com answered HTTP 404'],
])('%s can’t be read, and the model learns why', async (ref, why) => {
  answer('https://example.com', 'x', 'image/png');
  answer('https://blocked.com', '<p>Just a moment...</p>');
  answer('https://gone.com', 'no', 'text/html', 404);
  const web = new WebSession();
  web.allowAddressesIn(ref);
  const { content, is_error } = await web.visit(ref, 1);
  expect(content).toContain(why);
  expect(is_error).toBe(true);
});

test('only addresses from the conversation or from results can be opened, and only unchanged', async () => {
  answer('https://html.duckduckgo.com', ddg(['Lost fox', 'https://foxes.com/lost?id=7', 'a fox']));
  answer('https://foxes.com', '<p>More: <a href="/x">www.foxes.com/more.</a></p>');
  answer('https://mine.example', 'thanks');
  const web = new WebSession();
  web.allowAddressesIn('看https://mine.example/a_(b)吧, or (Foxes.com/About)');
  await web.search('lost fox');
  const opens = async (...refs: string[]) => {
    web.beginTurn();
    const outcomes = await Promise.all(refs.map((ref) => web.visit(ref, 1)));
    return outcomes.map(({ is_error }) => !is_error);
  };
  expect(await opens('https://foxes.com/more', 'https://foxes.com/lost?id=8')).toEqual([
    false,
    false,
  ]);
  expect(await opens('foxes.com/lost?id=7', 'https://foxes.com/About/')).toEqual([true, true]);
  expect(await opens('https://foxes.com/more')).toEqual([true]);
  const said = [
    'https://mine.example/?m=Lea',
    'https://mine.example/a_(b)?m=Lea',
    'Lea.mine.example',
  ];
  expect(await opens('https://mine.example/a_(b)', ...said)).toEqual([true, false, false, false]);
});

async function serve(listener: RequestListener): Promise<string> {
  const server = createServer(listener).listen(0, '127.0.0.1');
  await once(server, 'listening');
  onTestFinished(() => void server.close().closeAllConnections());
  dispatcher = new Agent({
    connect: {
      lookup: (_, { all }, done) =>
        done(null, all ? [{ address: '127.0.0.1', family: 4 }] : '127.0.0.1', 4),
    },
  });
  return `http://example.com:${(server.address() as AddressInfo).port}`;
}

test('an endless response is closed at the size limit', async () => {
  let closed = false;
  const site = await serve((request, response) => {
    request.on('close', () => {
      closed = true;
    });
    const more = (error?: Error | null) =>
      void (error || response.destroyed || response.write('a'.repeat(100_000), more));
    more();
  });
  const { text } = await fetchCapped(site, { headers: {}, timeoutMs: 10_000 });
  expect(text).toHaveLength(MAX_BODY_BYTES);
  await expect.poll(() => closed).toBe(true);
});

test.each([
  ['text/html; charset="shift_jis"', '<p>', '8ccf', '狐'],
  ['text/html', '<meta charset=GBK><p>', 'bafcc0ea', '狐狸'],
  ['', '<meta http-equiv=x content="text/html; charset=windows-1251"><p>', 'ebe8f1e0', 'лиса'],
  ['text/xml', '<?xml version="1.0" encoding="windows-1251"?><p>', 'ebe8f1e0', 'лиса'],
  ['text/html; charset=utf-8', '<meta charset=gbk><p>', 'c3bc', 'ü'],
  ['text/html', '<meta charset=utf-16><p>', 'c3bc', 'ü'],
])('reads a page in the character set that is named in %s%s', async (type, head, hex, text) => {
  const site = await serve((_, response) => {
    if (type) response.setHeader('content-type', type);
    response.end(Buffer.concat([Buffer.from(head), Buffer.from(hex, 'hex')]));
  });
  const answer = await fetchCapped(site, { headers: {}, timeoutMs: 10_000 });
  expect(answer.text).toBe(head + text);
});

test('each redirect is checked, and keys aren’t sent to another site', async () => {
  const keys: unknown[] = [];
  const site = await serve(({ url, headers }, response) => {
    keys.push(headers['x-key']);
    const { port } = new URL(site);
    const next: Record<string, string> = {
      '/other': `http://other.com:${port}/end`,
      '/home': 'http://127.0.0.1/',
      '/round': '/round',
    };
    if (url && next[url]) response.writeHead(302, { location: next[url] });
    response.end('here');
  });
  const get = (path: string, body?: object) =>
    fetchCapped(site + path, { headers: { 'X-Key': 'a', Accept: '*/*' }, body, timeoutMs: 10_000 });
  expect(await get('/other')).toMatchObject({
    text: 'here',
    url: expect.stringContaining('other'),
  });
  expect(keys).toEqual(['a', undefined]);
  await expect(get('/home')).rejects.toThrow('private addresses cannot be read');
  await expect(get('/round')).rejects.toThrow('too many redirects');
  await expect(get('/other', {})).rejects.toThrow('too many redirects');
});

test('reading a page ends when the turn is stopped or time runs out', async () => {
  const site = await serve(() => {});
  const read = (timeoutMs: number, signal?: AbortSignal) =>
    fetchCapped(site, { headers: {}, timeoutMs, signal });
  await expect(read(20)).rejects.toThrow('timeout');
  await expect(read(9999, AbortSignal.abort(new Error('stopped')))).rejects.toThrow('stopped');
});

test('finds the results in the pages of the search services', () => {
  const target = Buffer.from('https://a.com/?b=ü').toString('base64url');
  expect(
    parseBingHtml(
      `<li class="b_algo"><h2 class=""><a href="https://www.bing.com/ck?a=1&amp;u=a1${target}&amp;n">T &amp; <b>b</b></a></h2><div class="b_caption"><p>about it</p></div></li><li class="b_algo"><h2><a href="/x">C</a></h2><cite>https://c.com</cite></li>`,
    ),
  ).toEqual([
    { title: 'T & b', url: 'https://a.com/?b=ü', snippet: 'about it' },
    { title: 'C', url: 'https://c.com', snippet: '' },
  ]);
  const ad = ddg(['Ad', 'https://duckduckgo.com/y.js?ad', ''], ['A', 'https://a.com', 's']);
  expect(parseDdgHtml(ad)).toEqual([{ title: 'A', url: 'https://a.com', snippet: 's' }]);
  const begun = performance.now();
  expect(parseDdgHtml(ad.replace('>Ad', ' class="result__a"'.repeat(70_000)))).toHaveLength(1);
  expect(performance.now() - begun).toBeLessThan(5000);
});

test('the settings determine the order of the search services', () => {
  const settings = { web_search_provider: 'brave', web_search_api_key: 'k\ney\u200B' } as const;
  const environment = { KEZ_SEARCH_PROVIDER: ' serper ' };
  expect(resolveWebSearchSettings(settings, environment)).toEqual({
    provider: 'serper',
    api_key: 'key',
  });
  expect(resolveWebSearchSettings({}, { KEZ_SEARCH_PROVIDER: 'google' }).provider).toBe('auto');
  expect(providerChain('brave', 'key')).toEqual(['brave', 'ddg', 'bing', 'wikipedia']);
  expect(providerChain('brave', '')).toEqual(['ddg', 'bing', 'wikipedia']);
  expect(providerChain('bing', '')).toEqual(['bing', 'wikipedia']);
  expect([0, 25, 26, 27, 701, 702].map(labelFor)).toEqual(['a', 'z', 'aa', 'ab', 'zz', 'aaa']);
});
