import { inspect } from 'node:util';
import { expect, onTestFinished, test, vi } from 'vitest';
import { PROVIDER_KINDS, type ProviderKind } from '#shared/models';
import { RESPONSES_PATH } from '../../../dev/cloud/responses';
import { updateConfig } from '../config/store';
import type { ModelRequest } from '../models/types';
import { ensureCloudDefaultForSignedIn, setAiBackendKind } from './backendKind';
import { answerInBrowser } from './chatgpt/answerInBrowser';
import { signInChatgpt } from './chatgpt/signIn';
import { buildLlmProvider } from './provider';
import { ownProvider, scriptedCloud, stream } from './scriptedCloud';
import { readUsageSummary } from './usage/ledger';

const scripted = scriptedCloud();

const REQUEST: ModelRequest = {
  system: [
    { type: 'text', text: 'You are Mira.' },
    { type: 'text', text: 'Be short.' },
  ],
  messages: [{ role: 'user', content: 'look around' }],
  tools: [{ name: 'look', input_schema: { type: 'object' } }],
  maxTokens: 200,
  maxRetries: 0,
};

/** Where each service answers, and how it says "a room" and calls the tool. */
const SERVICES: [ProviderKind, path: string, reply: object][] = [
  [
    'anthropic',
    '/v1/messages',
    {
      content: [
        { type: 'text', text: 'a room ' },
        { type: 'tool_use', id: 'toolu_1', name: 'look', input: { at: 'wall' } },
      ],
      usage: { input_tokens: 7, output_tokens: 3 },
      stop_reason: 'tool_use',
    },
  ],
  [
    'openai',
    '/chat/completions',
    {
      choices: [
        {
          message: {
            content: 'a room ',
            tool_calls: [{ id: 'toolu_1', function: { name: 'look', arguments: '{"at":"wall"}' } }],
          },
          finish_reason: 'tool_calls',
        },
      ],
      usage: { prompt_tokens: 7, completion_tokens: 3 },
    },
  ],
  [
    'gemini',
    '/models/some-model:generateContent',
    {
      candidates: [
        {
          content: {
            parts: [
              { text: 'a ' },
              { text: 'room ' },
              { functionCall: { name: 'look', args: { at: 'wall' } } },
            ],
          },
          finishReason: 'STOP',
        },
      ],
      usageMetadata: { promptTokenCount: 7, candidatesTokenCount: 1, thoughtsTokenCount: 2 },
    },
  ],
  [
    'ollama',
    '/api/chat',
    {
      message: {
        content: 'a room ',
        tool_calls: [{ function: { name: 'look', arguments: { at: 'wall' } } }],
      },
      done_reason: 'stop',
      prompt_eval_count: 7,
      eval_count: 3,
    },
  ],
];

test.each(SERVICES)('%s answers with text and a tool call', async (kind, when, reply) => {
  const { cloud } = scripted;
  const provider = await ownProvider(kind, cloud.apiUrl);
  cloud.answer(reply, { when });
  const call = { id: expect.stringMatching(/^toolu_/), name: 'look', input: { at: 'wall' } };

  expect(await provider.call(REQUEST)).toMatchObject({
    text: 'a room',
    toolUses: [call],
    content: [
      { type: 'text', text: expect.stringMatching(/^a room ?$/) },
      { type: 'tool_use', ...call },
    ],
    usage: { input_tokens: 7, output_tokens: 3 },
    stopReason: 'tool_use',
  });
  expect(provider).toMatchObject({ kind, backend: 'local' });
});

test.each(SERVICES)('%s: a failed request rejects with its error', async (kind, when, reply) => {
  const { cloud } = scripted;
  const provider = await ownProvider(kind, cloud.apiUrl);
  const fails = () => expect(provider.call(REQUEST)).rejects;

  cloud.fail(401, { error: { message: 'no such key' } }, { when });
  await fails().toThrow(`${kind} API 401`);
  cloud.fail(429, { error: { code: 'insufficient_quota' } }, { when });
  await fails().toThrow(`${kind} API 429: insufficient_quota`);
  cloud.answer(JSON.stringify(reply).slice(0, 40), { when });
  await fails().toThrow();
  cloud.refuse({ when });
  await fails().toThrow();
  cloud.fail(
    400,
    { error: { message: 'User location is not supported for the API use.' } },
    { when },
  );
  await fails().toThrow(/^PROVIDER_REGION_UNSUPPORTED\[/);
});

const pathOf = (kind: ProviderKind) =>
  SERVICES.find(([known]) => known === kind)?.[1] ?? '/chat/completions';

/** What a service may quote of a request when it complains about it. */
const QUOTED = 'Bearer sk-own, key=sk-own: "You are Mira." look around';

test.each(PROVIDER_KINDS)(
  'request texts in an error of %s reach no log and no page',
  async (kind) => {
    const { cloud } = scripted;
    answerInBrowser(cloud);
    if (kind === 'chatgpt') await signInChatgpt();
    const written = (['debug', 'info', 'log', 'warn', 'error'] as const).map((level) =>
      vi.spyOn(console, level).mockReturnValue(),
    );
    const provider = await ownProvider(kind, cloud.apiUrl);
    const when = kind === 'chatgpt' ? RESPONSES_PATH : pathOf(kind);
    const event = `event: message_start\ndata: ${QUOTED}\n\n`;
    const error = { error: { message: QUOTED, code: QUOTED, type: QUOTED } };
    for (const refuse of [
      () => cloud.fail(400, error, { when }),
      () => cloud.fail(500, QUOTED, { when }),
      () => cloud.answer(error, { when }),
      () => cloud.answer(QUOTED, { when }),
      () => cloud.answer(stream([event]), { when }),
      () => cloud.answer(stream([`event: error\ndata: ${JSON.stringify(error)}\n\n`]), { when }),
    ]) {
      for (const onTextDelta of [undefined, () => {}]) {
        refuse();
        const failure = await provider.call({ ...REQUEST, onTextDelta }).catch((error) => error);
        expect(failure).toBeInstanceOf(Error);
        const told = inspect([failure, written.map(({ mock }) => mock.calls)], {
          depth: Number.POSITIVE_INFINITY,
          showHidden: true,
        });
        expect(told).not.toMatch(/sk-own|access_|Mira|look around/);
      }
    }
  },
);

test.each(SERVICES)('%s: a stalled reply can be aborted, and times out', async (kind, when) => {
  const { cloud } = scripted;
  const provider = await ownProvider(kind, cloud.apiUrl);
  const stalled = () => cloud.answer(stream(['{"half":'], 'hangs'), { when });

  stalled();
  const signal = AbortSignal.timeout(300);
  const aborted = await provider.call({ ...REQUEST, signal }).catch((error) => error);
  expect(String(aborted)).not.toContain('LLM_TIMEOUT');

  stalled();
  cloud.requests.length = 0;
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const late = expect(provider.call({ ...REQUEST, timeoutMs: 300 })).rejects;
  const failure = late.toThrow(/LLM_TIMEOUT|[Tt]imed out/);
  await vi.waitFor(() => expect(cloud.requests.at(-1)?.path).toBe(when), 15_000);
  // Ollama gets two minutes, whatever limit the caller sets.
  await vi.advanceTimersByTimeAsync(kind === 'ollama' ? 120_000 : 300);
  vi.useRealTimers();
  await failure;
});

/** Asks a model that sends only this for ten minutes. Returns what happened, and after how long. */
async function awaitFirstWord(kind: ProviderKind, address: string, sign: string) {
  vi.stubEnv('ANTHROPIC_BASE_URL', address);
  const provider = await ownProvider(kind, address);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] });
  let minutes = 0;
  const replaced = vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
    const pull = async (controller: ReadableStreamDefaultController) => {
      await vi.advanceTimersByTimeAsync(15_000);
      minutes += 0.25;
      if (init?.signal?.aborted) controller.error(init.signal.reason);
      else if (minutes > 10) controller.close();
      else controller.enqueue(Buffer.from(sign));
    };
    return new Response(new ReadableStream({ pull }), {
      headers: { 'content-type': 'text/event-stream' },
    });
  });
  onTestFinished(() => {
    replaced.mockRestore();
    vi.useRealTimers();
  });
  const request = { ...REQUEST, timeoutMs: 30_000, onTextDelta: () => {} };
  const outcome = await provider.call(request).catch(String);
  return { outcome, minutes };
}

test.each([
  ['anthropic', 'event: ping\ndata: {"type": "ping"}\n\n'],
  ['openrouter', ': OPENROUTER PROCESSING\n\n'],
  ['openai', 'event: keepalive\ndata: {"type":"keepalive","sequence_number":3}\n\n'],
] as const)('%s: a reply times out if only signs of life arrive', async (kind, sign) => {
  const { outcome, minutes } = await awaitFirstWord(kind, 'https://models.example', sign);
  expect(outcome).toContain('LLM_TIMEOUT');
  // Some models think for a minute before their first word.
  expect(minutes).toBeGreaterThan(1);
});

test('a model on the user’s computer may take long to read a prompt', async () => {
  const { minutes } = await awaitFirstWord('openai', 'http://localhost:1234/v1', ':\n\n');
  expect(minutes).toBeGreaterThan(10);
});

test('only usage that the user pays for is recorded, and cached tokens count once', async () => {
  const { cloud } = scripted;
  const usage = { prompt_tokens: 1000, prompt_tokens_details: { cached_tokens: 400 } };
  const provider = await ownProvider('openai', cloud.apiUrl);
  cloud.answer({ choices: [{ message: {} }], usage }, { when: '/chat/completions' });
  await provider.call(REQUEST);
  await setAiBackendKind('cloud-proxy');
  cloud.reply('hosted');
  await (await buildLlmProvider()).call(REQUEST);
  expect((await readUsageSummary()).tokensWeek).toBe(1000);
});

test('the hosted service is used if it is chosen, and otherwise the user’s provider', async () => {
  const { cloud } = scripted;
  await expect(buildLlmProvider()).rejects.toThrow(/^LOCAL_NO_API_KEY: /);
  await updateConfig((config) => ({ ...config, provider: 'chatgpt' }));
  expect(await buildLlmProvider()).toMatchObject({ kind: 'chatgpt', model: 'gpt-6-luna' });
  await updateConfig((config) => ({ ...config, provider: 'ollama' }));
  expect(await buildLlmProvider()).toMatchObject({ kind: 'ollama', model: 'llama3.1' });

  // The local cloud hands out a session, so that a development run needs no set-up.
  await ensureCloudDefaultForSignedIn();
  const hosted = await buildLlmProvider();
  expect(hosted).toMatchObject({ kind: 'anthropic', backend: 'cloud-proxy' });
  cloud.reply('hello');
  expect(await hosted.call(REQUEST)).toMatchObject({ text: 'hello' });
  expect(cloud.requests.at(-1)?.headers).toMatchObject({ authorization: 'Bearer kez-guest' });
});
