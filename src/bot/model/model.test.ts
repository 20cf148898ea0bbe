import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { BotInit, FromBot, ToBot } from '#shared/games/botMessages';
import { RESPONSES_PATH } from '../../../dev/cloud/responses';
import { type Cloud, startCloud } from '../../../dev/cloud/server';
import { Program } from '../link/program';
import { Model } from './model';

let cloud: Cloud;
beforeEach(async () => {
  cloud = await startCloud();
});
afterEach(() => cloud.close());

/** Returns a bot's model, and the messages between it and the program. */
function aModel(first: ConstructorParameters<typeof Model>[1]) {
  const sent: FromBot[] = [];
  let post = (_message: ToBot) => {};
  const program = new Program({
    on: (_event, hear) => {
      post = (data) => hear({ data });
    },
    postMessage: (message) => void sent.push(message),
  });
  post({ type: 'init' } as BotInit);
  const model = new Model(program, first);
  return {
    told: sent,
    post: async (message: ToBot) => post(message),
    ask: async () => {
      const messages = [{ role: 'user' as const, content: 'hi' }];
      return (await model.call({ messages, maxTokens: 50, maxRetries: 0 })).text;
    },
  };
}

const own = () => ({
  apiKey: 'sk-own',
  llm: { provider: 'anthropic', api_key: 'sk-own', base_url: cloud.apiUrl },
});

test('a refused token is renewed, and the request is sent again', async () => {
  const { told, post, ask } = aModel({ cloudMode: { baseURL: cloud.apiUrl, authToken: 'old' } });
  cloud.fail(401);
  cloud.reply('hey');
  const answer = ask();
  await vi.waitFor(() => expect(told).toContainEqual({ type: 'request-jwt' }));
  post({ type: 'jwt', jwt: 'new' });
  expect(await answer).toBe('hey');
  expect(cloud.requests.map(({ headers }) => headers.authorization)).toEqual([
    'Bearer old',
    'Bearer new',
  ]);
});

test('a token that can’t be renewed is reported as signed out, not as a wrong key', async () => {
  const { told, post, ask } = aModel({ cloudMode: { baseURL: cloud.apiUrl, authToken: 'old' } });
  cloud.fail(401);
  const refused = expect(ask()).rejects.toThrow('401');
  await vi.waitFor(() => expect(told).toContainEqual({ type: 'request-jwt' }));
  post({ type: 'jwt', jwt: 'old' });
  await refused;
  expect(told.at(-1)).toMatchObject({ type: 'error', error: 'LLM_SIGNED_OUT', transient: true });
});

test('with the user’s own key, the usage is reported, and a repeated error only once', async () => {
  const { told, post, ask } = aModel({ cloudMode: { baseURL: cloud.apiUrl, authToken: 'old' } });
  post({ type: 'backend-switch', ...own() });
  for (const status of [429, 429, 401]) {
    cloud.fail(status);
    await expect(ask()).rejects.toThrow();
  }
  cloud.reply('hey');
  expect(await ask()).toBe('hey');
  const kinds = told.map((message) => ('error' in message ? message.error : message.type));
  expect(kinds.filter((kind) => kind !== 'alive')).toEqual([
    'vision-capability',
    'vision-capability',
    'RATE_LIMITED',
    'INVALID_API_KEY',
    'llm-usage',
    'model-answers',
  ]);
});

test('an error is reported again if the next model fails in the same way', async () => {
  const { told, post, ask } = aModel(own());
  for (const _ of ['old', 'new']) {
    cloud.fail(401);
    await expect(ask()).rejects.toThrow();
    await post({ type: 'backend-switch', ...own() });
  }
  expect(told.filter(({ type }) => type === 'error')).toHaveLength(2);
});

test('a ChatGPT plan uses the tokens that the program sends, and without one the session ends', async () => {
  const llm = {
    provider: 'chatgpt',
    api_key: 'old',
    base_url: `${cloud.env.KEZ_OPENAI_URL}/v1`,
    token_expires_at: Date.now() - 1,
  };
  const { told, post, ask } = aModel({ llm });
  cloud.reply('hey', { when: RESPONSES_PATH });
  const answer = ask();
  const isAsked = (times: number) =>
    vi.waitFor(() =>
      expect(told.filter(({ type }) => type === 'request-chatgpt-token')).toHaveLength(times),
    );
  await isAsked(1);
  post({ type: 'chatgpt-token', token: 'new', expiresAt: null });
  expect(await answer).toBe('hey');
  expect(cloud.requests.at(-1)?.headers.authorization).toBe('Bearer new');

  cloud.fail(401, undefined, { when: RESPONSES_PATH });
  const refused = expect(ask()).rejects.toThrow('CHATGPT_SIGNED_OUT');
  await isAsked(2);
  post({ type: 'chatgpt-token', token: null, expiresAt: null, code: 'CHATGPT_SIGNED_OUT' });
  await refused;
  // Without `transient`, it ends the session.
  const ended = { type: 'error', error: 'CHATGPT_SIGNED_OUT', message: 'CHATGPT_SIGNED_OUT' };
  expect(told).toContainEqual(ended);
});
