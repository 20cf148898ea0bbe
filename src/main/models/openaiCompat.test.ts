import { expect, test } from 'vitest';
import { DEFAULT_MODELS, type ProviderKind } from '#shared/models';
import { buildLocalProviderFor } from '../llm/provider';
import { ownProvider, scriptedCloud, stream } from '../llm/scriptedCloud';
import { toOpenAIMessages } from './openaiCompat';
import type { ModelRequest } from './types';

const scripted = scriptedCloud();
const when = '/chat/completions';

const event = (data: object | string) =>
  `data: ${typeof data === 'string' ? data : JSON.stringify(data)}\n\n`;
const delta = (delta: object, finish_reason: string | null = null) =>
  event({ choices: [{ delta, finish_reason }] });
const call = (index: number, args: string, name?: string) => ({
  tool_calls: [{ index, id: name && `call_${index}`, function: { name, arguments: args } }],
});

async function hear(reply: string[] | Response, request: Partial<ModelRequest> = {}) {
  const { cloud } = scripted;
  const provider = await ownProvider('deepseek', cloud.apiUrl);
  cloud.answer(reply instanceof Response ? reply : stream(reply), { when });
  const heard: string[] = [];
  const answer = provider.call({
    messages: [{ role: 'user', content: 'hi' }],
    maxTokens: 200,
    onTextDelta: async (text) => void heard.push(text),
    ...request,
  });
  return { heard, answer: await answer };
}

test('a streamed reply arrives in pieces, even if characters are split', async () => {
  const sent = [
    ': still thinking\n\n',
    delta({ content: 'olá! ' }),
    event('{"nonsense'),
    delta({ content: 'Sam' }),
    delta(call(1, '{"at":', 'look')),
    delta(call(0, '', 'wave')),
    delta(call(1, '"wall"}')),
    delta({}, 'tool_calls'),
    event({
      choices: [],
      usage: { prompt_tokens: 9, prompt_tokens_details: { cached_tokens: 4 } },
    }),
    event('[DONE]'),
  ].join('');
  const bytes = Buffer.from(sent);
  // This also splits the bytes of the "á".
  const pieces = [...bytes].map((byte) => Buffer.from([byte]));
  const { heard, answer } = await hear(pieces as never);

  expect(heard).toEqual(['olá! ', 'Sam']);
  expect(answer).toMatchObject({
    text: 'olá! Sam',
    toolUses: [
      { id: 'call_0', name: 'wave', input: {} },
      { id: 'call_1', name: 'look', input: { at: 'wall' } },
    ],
    usage: { input_tokens: 9, output_tokens: 0, cache_read_input_tokens: 4 },
    stopReason: 'tool_use',
  });
  expect(scripted.cloud.requests.at(-1)).toMatchObject({
    headers: { authorization: 'Bearer sk-own' },
    body: {
      model: 'some-model',
      max_tokens: 200,
      stream: true,
      stream_options: { include_usage: true },
      thinking: { type: 'disabled' },
    },
  });
});

test('tool calls stay apart, and each in one piece, however a service numbers them', async () => {
  const piece = (id: string, name: string | undefined, args: string, index?: number) =>
    delta({ tool_calls: [{ index, id, function: { name, arguments: args } }] });
  const walk = { name: 'walk', input: { to: 'Sam' } };
  const give = { name: 'give', input: { item: 'bread' } };
  for (const index of [0, undefined]) {
    const { answer } = await hear([
      piece('a', 'walk', '{"to":', index),
      piece('a', undefined, '"Sam"}', index),
      piece('b', 'give', '{"item":"bread"}', index),
      piece('c', 'give', '{"item":', index),
      // Another id with each piece.
      piece('d', 'give', '"bread"}', index),
      event('[DONE]'),
    ]);
    expect(answer.toolUses).toMatchObject([walk, give, give]);
  }
});

test('thoughts that arrive in many pieces go back whole with the tool call', async () => {
  const thought = (fields: object) =>
    delta({ reasoning_details: [{ type: 'reasoning.text', index: 0, ...fields }] });
  const { answer } = await hear([
    thought({ text: 'Look ', signature: null }),
    thought({ text: 'first.', signature: null }),
    thought({ text: null, signature: 'abc' }),
    thought({ text: null, signature: null }),
    delta(call(0, '{}', 'look'), 'tool_calls'),
  ]);
  expect(answer.toolUses[0]?.thoughts?.data).toEqual([
    { type: 'reasoning.text', index: 0, text: 'Look first.', signature: 'abc' },
  ]);
});

test('a reply in a list of thoughts and texts has only the texts', async () => {
  const thinking = [{ type: 'text', text: 'A greeting.' }];
  const content = [
    { type: 'thinking', thinking },
    { type: 'text', text: 'hey Sam' },
  ];
  expect((await hear([delta({ content }, 'stop')])).heard).toEqual(['hey Sam']);
  const whole = new Response(JSON.stringify({ choices: [{ message: { content } }] }));
  expect((await hear(whole, { onTextDelta: undefined })).answer.text).toBe('hey Sam');
});

test('a reply is read to its end, whatever line breaks it uses', async () => {
  const said = [delta({ content: 'hey! ' }), delta({ content: 'Sam' }, 'stop')];
  const tight = said.join('').replaceAll('\n\n', '\n').replaceAll('data:', '  data:');
  for (const reply of [[tight], [tight.replaceAll('\n', '\r\n'), 'data: [DONE]\n']]) {
    expect((await hear(reply)).answer).toMatchObject({ text: 'hey! Sam', stopReason: 'end_turn' });
  }
  const leftOpen = stream([...said, event('[DONE]')], 'hangs');
  expect((await hear(leftOpen)).heard).toEqual(['hey! ', 'Sam']);
});

test('a complete JSON reply is read whatever its content type, with all tool calls', async () => {
  const use = (name: string) => ({ index: 0, id: name, function: { name, arguments: '{"a":1}' } });
  const message = { tool_calls: [use('look'), null, { type: 'other' }, use('wave')] };
  const reply = new Response(JSON.stringify({ choices: [{ message }] }));
  const { answer } = await hear(reply, { onTextDelta: undefined });
  expect(answer.toolUses).toEqual([
    { id: 'look', name: 'look', input: { a: 1 } },
    { id: 'wave', name: 'wave', input: { a: 1 } },
  ]);
});

test('thoughts that a service counts only in the total are output too', async () => {
  const usage = { prompt_tokens: 14, completion_tokens: 2, total_tokens: 333 };
  const { answer } = await hear([delta({ content: 'hey' }, 'stop'), event({ choices: [], usage })]);
  expect(answer.usage).toMatchObject({ input_tokens: 14, output_tokens: 319 });
});

test('a reply that never ends is aborted', async () => {
  const endless = () => new ReadableStream({ pull: (c) => c.enqueue(Buffer.alloc(1e6, 'a')) });
  await expect(hear(new Response(endless()))).rejects.toThrow('no end');
  await expect(hear(new Response(endless(), { status: 500 }))).rejects.toThrow('API 500');
});

test.each([
  ['lines', 'and on\n', 100],
  ['one word', 'aaaaaaaa', 200],
])('a reply of endless %s is cut at the length limit', async (_, piece, times) => {
  const endless = stream(Array(20_000).fill(delta({ content: piece })), 'hangs');
  const { heard, answer } = await hear(endless);
  expect(heard.join('').trim()).toBe(piece.repeat(times).trim());
  expect(answer).toMatchObject({ stopReason: 'max_tokens', usage: { output_tokens: 200 } });
  const whole = await hear(
    new Response(JSON.stringify({ choices: [{ message: { content: piece.repeat(20_000) } }] }), {
      headers: { 'content-type': 'application/json' },
    }),
  );
  expect(whole.answer.text).toBe(answer.text);
});

test('a reply that breaks off or ends in an error rejects', async () => {
  await expect(hear([delta({ content: 'well, I' })])).rejects.toThrow('broke off');
  for (const finish_reason of ['insufficient_system_resource', 'error']) {
    const interrupted = [delta({ content: 'well, I' }, finish_reason)];
    await expect(hear(interrupted)).rejects.toThrow('broke off');
    const reply = new Response(JSON.stringify({ choices: [{ message: {}, finish_reason }] }));
    await expect(hear(reply, { onTextDelta: undefined })).rejects.toThrow('broke off');
  }
  const error = event({ error: { code: 502, message: 'upstream died' } });
  await expect(hear([delta({ content: 'well, I' }), error])).rejects.toThrow('deepseek API 502');
  const choices = [{ error: { code: 502, message: 'upstream died' }, finish_reason: 'error' }];
  await expect(hear([event({ choices })])).rejects.toThrow('deepseek API 502');
  const whole = new Response(JSON.stringify({ choices }));
  await expect(hear(whole, { onTextDelta: undefined })).rejects.toThrow('deepseek API 502');
});

test('a text answer to a forced tool counts as its call', async () => {
  const said = 'Sure!\n```json\n{"mood":"happy"}\n```';
  const { answer } = await hear([delta({ content: said }, 'stop')], {
    system: 'Be short.',
    toolChoice: { type: 'tool', name: 'feel' },
  });
  expect(answer).toMatchObject({
    text: '',
    toolUses: [
      { id: expect.stringMatching(/^toolu_fallback_\d+$/), name: 'feel', input: { mood: 'happy' } },
    ],
    stopReason: 'end_turn',
  });
});

test('messages keep their order: tool results, then the user’s text and pictures', () => {
  const image = { type: 'base64', media_type: 'image/png', data: 'AAAA' } as const;
  expect(
    toOpenAIMessages(
      [
        { role: 'assistant', content: [{ type: 'tool_use', id: 'a', name: 'look', input: {} }] },
        {
          role: 'user',
          content: [
            { type: 'text', text: 'and?' },
            { type: 'tool_result', tool_use_id: 'a', content: 'a room' },
            { type: 'image', source: image },
          ],
        },
      ],
      '',
    ),
  ).toEqual([
    {
      role: 'assistant',
      content: null,
      tool_calls: [{ id: 'a', type: 'function', function: { name: 'look', arguments: '{}' } }],
    },
    { role: 'tool', tool_call_id: 'a', content: 'a room' },
    {
      role: 'user',
      content: [
        { type: 'text', text: 'and?' },
        { type: 'image_url', image_url: { url: 'data:image/png;base64,AAAA' } },
      ],
    },
  ]);
});

test.each<[ProviderKind, model: string, fields: object]>([
  ['openai', DEFAULT_MODELS.openai, { max_completion_tokens: 2200, reasoning_effort: 'none' }],
  ['openai', 'gpt-5-chat-latest', { max_tokens: 200, stop: ['\nPlayer:'] }],
  ['grok', 'grok-4-fast-non-reasoning', { max_tokens: 200, stop: ['\nPlayer:'] }],
  ['qwen', 'qwen3.8-max', { max_tokens: 200, stop: ['\nPlayer:'], enable_thinking: false }],
  ['openrouter', 'openai/gpt-5-mini', { max_tokens: 2200, stop: ['\nPlayer:'] }],
])(
  'the request to %s for %s has only supported fields, and room for reasoning',
  async (kind, model, fields) => {
    const { cloud } = scripted;
    await ownProvider(kind, cloud.apiUrl);
    const provider = await buildLocalProviderFor(kind, model);
    cloud.answer({ choices: [{ message: { content: 'hey' } }] }, { when });
    const messages: ModelRequest['messages'] = [{ role: 'user', content: 'hi' }];
    await provider.call({ messages, maxTokens: 200, stopSequences: ['\nPlayer:'] });
    expect(cloud.requests.at(-1)?.body).toEqual({ model, messages, ...fields });
  },
);

test('OpenRouter is told which part of a prompt to cache for Claude', async () => {
  const { cloud } = scripted;
  await ownProvider('openrouter', cloud.apiUrl);
  const ask = async (model: string) => {
    const provider = await buildLocalProviderFor('openrouter', model);
    cloud.answer({ choices: [{ message: { content: 'hey' } }] }, { when });
    const kept = (text: string) =>
      ({ type: 'text', text, cache_control: { type: 'ephemeral' } }) as const;
    await provider.call({
      system: [kept('You are Mira.')],
      messages: [{ role: 'user', content: [kept('hi'), { type: 'text', text: '[now: …]' }] }],
      maxTokens: 200,
    });
    return JSON.stringify(cloud.requests.at(-1)?.body).match(/"text":"[^"]+","cache_control"/g);
  };
  expect(await ask(DEFAULT_MODELS.openrouter)).toEqual([
    '"text":"You are Mira.","cache_control"',
    '"text":"hi","cache_control"',
  ]);
  expect(await ask('openai/gpt-5-mini')).toBeNull();
});
