import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Anthropic from '@anthropic-ai/sdk';
import { createClient } from '@supabase/supabase-js';
import { afterEach, beforeEach, expect, test } from 'vitest';
import WebSocket from 'ws';
import { type Cloud, type CloudOptions, startCloud } from './server';

const EMAIL = 'sam@example.com';
const PASSWORD = 'correct horse';

const clouds: Cloud[] = [];
let cloud: Cloud;
let backend: ReturnType<typeof connect>;

async function start(options?: CloudOptions): Promise<Cloud> {
  const started = await startCloud(options);
  clouds.push(started);
  return started;
}

function connect({ env }: Cloud) {
  return createClient(env.KEZ_BACKEND_URL, env.KEZ_BACKEND_KEY, {
    auth: { autoRefreshToken: false, persistSession: false, flowType: 'pkce' },
    realtime: { transport: WebSocket as never },
  });
}

async function signIn(): Promise<string> {
  const { data } = await backend.auth.signInWithPassword({ email: EMAIL, password: PASSWORD });
  return data.session?.access_token ?? '';
}

const companion = (authToken: string) =>
  new Anthropic({ baseURL: cloud.apiUrl, authToken, apiKey: null, maxRetries: 0 });

const say = (line: string): Anthropic.MessageCreateParamsNonStreaming => ({
  model: 'claude-haiku-5-5',
  max_tokens: 200,
  system: [
    { type: 'text', text: 'You talk in a chat window.' },
    { type: 'text', text: "You are Mira.\nA baker.\n\nThe player's name is Sam." },
    { type: 'text', text: 'The current date and time is Sat 26 Dec 2026, 09:05.' },
  ],
  messages: [{ role: 'user', content: `[26 Dec 09:05] ${line}` }],
});

beforeEach(async () => {
  cloud = await start();
  cloud.accounts.add(EMAIL, PASSWORD);
  backend = connect(cloud);
});

afterEach(async () => {
  await Promise.all(clouds.splice(0).map((started) => started.close()));
});

test('a companion answers only signed-in users, at once or streamed, by her own name', async () => {
  const { messages } = companion(await signIn());
  const whole = await messages.create(say('hi'));
  expect(whole.content).toMatchObject([{ type: 'text', text: expect.stringMatching(/Sam.*Mira/) }]);

  const texts: string[] = [];
  const streamed = messages.stream(say('hi')).on('text', (text) => texts.push(text));
  expect((await streamed.finalMessage()).content).toEqual(whole.content);
  expect(texts.length).toBeGreaterThan(5);

  await expect(companion('').messages.create(say('hi'))).rejects.toMatchObject({ status: 401 });
  const job = { ...say('hi'), system: 'Shorten these notes.' };
  await expect(messages.create(job)).rejects.toMatchObject({ status: 400 });
});

test('scripted answers come in order, then the permanent one, then the usual one', async () => {
  const { messages } = companion(await signIn());
  const tools = [{ name: 'remember', input: { text: 'likes "tea"' } }];
  cloud.reply('Noted.', { tools });
  cloud.fail(429, undefined, { retryAfter: 7 });
  cloud.answer('<html>', { when: ({ body }) => JSON.stringify(body).includes('odd') });
  cloud.reply('Always this.', { always: true });

  const first = await messages.stream(say('hi')).finalMessage();
  expect(first).toMatchObject({ stop_reason: 'tool_use', content: [{ text: 'Noted.' }, tools[0]] });
  const limited = await messages.create(say('hi')).catch((error: unknown) => error);
  expect(limited).toBeInstanceOf(Anthropic.RateLimitError);
  expect((limited as Anthropic.APIError).headers?.get('retry-after')).toBe('7');
  for (const _ of [1, 2]) {
    expect((await messages.create(say('hi'))).content).toMatchObject([{ text: 'Always this.' }]);
  }
  expect(await messages.create(say('odd'))).toBe('<html>');

  cloud.reset();
  expect((await messages.create(say('hi'))).content).toMatchObject([{ text: /Mira/ }]);
});

test('an answer can break off, and a connection can be refused', async () => {
  const { messages } = companion(await signIn());
  const texts: string[] = [];
  cloud.reply('one two three four', { breakAfter: 2 });
  const stream = messages.stream(say('hi')).on('text', (text) => texts.push(text));
  await expect(stream.finalMessage()).rejects.toThrow();
  expect(texts.join('')).toBe('one two');

  cloud.refuse();
  await expect(messages.create(say('hi'))).rejects.toBeInstanceOf(Anthropic.APIConnectionError);
});

test('a user signs up with a mailed code, renews the session, and signs out', async () => {
  const email = 'new@example.com';
  const credentials = { email, password: PASSWORD };
  expect((await backend.auth.signUp(credentials)).data.session).toBeNull();
  const early = await backend.auth.signInWithPassword(credentials);
  expect(early.error?.message).toBe('Email not confirmed');

  const token = cloud.accounts.mails.at(-1)?.code ?? '';
  const wrong = await backend.auth.verifyOtp({ email, token: '0', type: 'signup' });
  expect(wrong.error?.status).toBe(403);
  const { data } = await backend.auth.verifyOtp({ email, token, type: 'signup' });
  const taken = await backend.auth.signUp(credentials);
  expect(taken.data.user?.identities).toEqual([]);

  const old = data.session?.refresh_token ?? '';
  await connect(cloud).auth.refreshSession({ refresh_token: old });
  // Pretend that this answer was lost.
  await backend.auth.refreshSession({ refresh_token: old });
  await backend.auth.refreshSession();
  expect((await backend.auth.getUser()).data.user?.email).toBe(email);
  const reused = await connect(cloud).auth.refreshSession({ refresh_token: old });
  expect(reused.error?.status).toBe(400);

  const session = (await backend.auth.getSession()).data.session;
  expect((await backend.auth.signOut()).error).toBeNull();
  expect((await backend.auth.getUser(session?.access_token)).error?.status).toBe(403);
});

test('only the client that asked can redeem a code from Google', async () => {
  const redirectTo = 'http://127.0.0.1:9/callback';
  const options = { redirectTo, skipBrowserRedirect: true };
  const { data } = await backend.auth.signInWithOAuth({ provider: 'google', options });
  const choice = `${data.url}&answer=google@example.com`;
  const page = await fetch(choice, { redirect: 'manual' });
  const code = new URL(page.headers.get('location') ?? '').searchParams.get('code') ?? '';
  expect((await backend.auth.exchangeCodeForSession(code)).data.user?.email).toContain('google');
  expect((await backend.auth.exchangeCodeForSession(code)).error).not.toBeNull();
});

test('only the owner writes a row, and reads can be filtered', async () => {
  await signIn();
  const owner = (await backend.auth.getUser()).data.user?.id;
  const characters = () => backend.from('characters');
  const rows = ['a', 'b,"c"', 'd'].map((id) => ({ id, owner, name: `Name ${id}`, shared: true }));

  expect((await characters().insert(rows)).error).toBeNull();
  expect((await characters().insert(rows)).error?.code).toBe('23505');
  expect((await characters().upsert({ id: 'd', owner, name: 'New' })).error).toBeNull();
  const theirs = { id: 'e', owner: 'somebody else', name: 'Theirs' };
  expect((await characters().insert(theirs)).error?.code).toBe('42501');
  cloud.accounts.state.tables.characters?.push(theirs);
  expect((await characters().upsert({ id: 'e', owner })).error?.code).toBe('42501');
  expect((await characters().update({ owner: 'x' }).eq('id', 'a')).error?.code).toBe('42501');
  expect((await characters().select().eq('id', 'e')).data).toEqual([]);

  const found = characters().select('id, name').in('id', ['b,"c"', 'd', 'x']);
  expect((await found.order('name', { ascending: false }).limit(1)).data).toEqual([
    { id: 'd', name: 'New' },
  ]);
  const one = await characters().select('public_id').eq('id', 'a').single();
  expect(one.data?.public_id).toMatch(/^[A-Z0-9]{4}$/);
  expect((await characters().select().eq('id', 'x').maybeSingle()).data).toBeNull();
  expect((await characters().select().eq('id', 'x').single()).error?.code).toBe('PGRST116');
  expect((await characters().update({ name: 'B' }).eq('id', 'a').select()).data).toMatchObject([
    { id: 'a', name: 'B', shared: true },
  ]);

  await characters().delete().eq('owner', owner).in('id', ['a', 'd']);
  const page = { search_query: 'name', page_limit: 10, page_offset: 0 };
  expect((await backend.rpc('search_public_characters', page)).data).toHaveLength(1);
  expect((await backend.rpc('no_such_function')).error?.code).toBe('PGRST202');
});

test('a picture is uploaded with a signed token, and downloaded again', async () => {
  await signIn();
  const portraits = backend.storage.from('portraits');
  const { data } = await backend.functions.invoke('sign-character-asset-upload', {
    body: { characterId: 'mira', kind: 'portrait' },
  });
  const bytes = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0xff]);
  const options = { contentType: 'image/png', upsert: true, cacheControl: '604800' };
  const upload = () => portraits.uploadToSignedUrl(data.path, data.token, bytes, options);
  expect((await upload()).error).toBeNull();
  expect((await upload()).error?.message).toBe('jwt expired');

  const downloaded = await portraits.download(data.path);
  expect(Buffer.from((await downloaded.data?.arrayBuffer()) ?? new ArrayBuffer())).toEqual(bytes);
  const open = await fetch(portraits.getPublicUrl(data.path).data.publicUrl);
  expect(open.headers.get('content-type')).toBe('image/png');
  await connect(cloud).storage.from('portraits').remove([data.path]);
  expect((await portraits.download(data.path)).error).toBeNull();
  await portraits.remove([data.path]);
  expect((await portraits.download(data.path)).error?.message).toMatch(/not found/i);
});

test('a development run keeps its accounts, and answers with a local model', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'kez-cloud-'));
  try {
    const keepIn = join(folder, 'cloud.json');
    const before = await start({ keepIn });
    before.accounts.add(EMAIL, PASSWORD);
    backend = connect(before);
    const token = await signIn();

    const model = cloud;
    model.answer({ models: [{ name: 'small:1b' }] }, { when: '/api/tags' });
    model.reply('I am the model.');
    cloud = await start({ keepIn, modelServer: model.apiUrl });
    const streamed = companion(token).messages.stream(say('hi'));
    expect(await streamed.finalText()).toBe('I am the model.');
    expect(model.requests.at(-1)?.body).toMatchObject({ model: 'small:1b', stream: true });
    const tools = [{ type: 'web_search_20250305', name: 'web_search' } as const];
    const searching = companion(token).messages.create({ ...say('hi'), tools });
    await expect(searching).rejects.toThrow(/400.*web_search/);
    // The model server refuses, because nobody is signed in to it. So the built-in lines answer.
    expect((await companion(token).messages.create(say('hi'))).content).toMatchObject([
      { text: /Mira/ },
    ]);
  } finally {
    rmSync(folder, { recursive: true });
  }
});
