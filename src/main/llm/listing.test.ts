import { expect, test, vi } from 'vitest';
import type { ProviderKind } from '#shared/models';
import { setAiBackendKind } from './backendKind';
import { listProviderModels, testProvider } from './listing';
import { ownProvider, scriptedCloud, stream } from './scriptedCloud';

const scripted = scriptedCloud();

test('without a key, no request is sent', async () => {
  const error = 'no_api_key';
  expect(await listProviderModels('openai')).toEqual({ models: [], error });
  expect(await testProvider('anthropic')).toEqual({ ok: false, error });
  expect(await testProvider('chatgpt')).toEqual({ ok: false, error: 'chatgpt_signed_out' });
  expect(scripted.cloud.requests).toEqual([]);
});

test.each<[ProviderKind, when: string, answer: object, models: object[]]>([
  [
    'anthropic',
    '/v1/models',
    { data: [{ id: 'claude-haiku-5-5' }] },
    [{ id: 'claude-haiku-5-5', vision: 'yes' }],
  ],
  [
    'deepseek',
    '/models',
    { data: [{ id: 'b' }, {}, { id: 'a' }] },
    [
      { id: 'b', vision: 'no' },
      { id: 'a', vision: 'no' },
    ],
  ],
  [
    'gemini',
    '/models',
    {
      models: [
        { name: 'models/gemini-3', supportedGenerationMethods: ['generateContent'] },
        { name: 'models/embedding', supportedGenerationMethods: ['embedContent'] },
      ],
    },
    [{ id: 'gemini-3', vision: 'yes' }],
  ],
  [
    'ollama',
    '/api/tags',
    { models: [{ name: 'llava:13b' }] },
    [{ id: 'llava:13b', vision: 'yes' }],
  ],
])('%s lists its models', async (kind, when, answer, models) => {
  const { cloud } = scripted;
  await ownProvider(kind, cloud.apiUrl);
  cloud.answer(answer, { when });
  expect(await listProviderModels(kind)).toEqual({ models });
  cloud.fail(401, {}, { when });
  // Ollama takes no key that could be wrong.
  const error = kind === 'ollama' ? 'http_401' : 'unauthorized';
  expect(await listProviderModels(kind)).toEqual({ models: [], error });
  cloud.fail(404, {}, { when });
  expect(await listProviderModels(kind)).toEqual({ models: [], error: 'http_404' });
  cloud.answer({ error: { code: 401, message: 'who are you?' } }, { when });
  expect(await listProviderModels(kind)).toEqual({ models: [], error });
  cloud.answer('<html>Welcome to our hotel</html>', { when });
  expect(await listProviderModels(kind)).toEqual({ models: [], error: 'unknown' });
  cloud.refuse({ when });
  expect(await listProviderModels(kind)).toEqual({ models: [], error: 'network' });
});

test('a provider test asks the provider itself, even if the hosted service is in use', async () => {
  const { cloud } = scripted;
  await ownProvider('anthropic', '');
  await setAiBackendKind('cloud-proxy');
  cloud.reply('h');
  expect(await testProvider('anthropic', 'claude-sonnet-5')).toEqual({
    ok: true,
    latencyMs: expect.any(Number),
  });
  const [asked] = cloud.requests;
  expect(asked?.body).toMatchObject({ model: 'claude-sonnet-5', max_tokens: 1 });
  expect(JSON.stringify(asked?.headers)).toContain('sk-own');

  cloud.fail(403, { error: { message: 'Request not allowed' } });
  expect(await testProvider('anthropic')).toEqual({ ok: false, error: 'region_unsupported' });
  await ownProvider('ollama', 'http://127.0.0.1:9');
  expect(await testProvider('ollama')).toEqual({ ok: false, error: 'network' });
});

test('a provider test ends after ten seconds, even if a chat would wait longer', async () => {
  const { cloud } = scripted;
  await ownProvider('deepseek', cloud.apiUrl);
  cloud.answer(stream([], 'hangs'), { when: '/chat/completions' });
  const limit = new AbortController();
  const timeout = vi.spyOn(AbortSignal, 'timeout').mockReturnValue(limit.signal);
  const tested = testProvider('deepseek');
  await vi.waitFor(() => expect(cloud.requests).toHaveLength(1));
  expect(timeout.mock.calls).toEqual([[10_000]]);
  limit.abort();
  expect(await tested).toEqual({ ok: false, error: 'timeout' });
  timeout.mockRestore();
});
