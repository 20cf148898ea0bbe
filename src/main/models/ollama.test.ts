import { expect, test } from 'vitest';
import { ownProvider, scriptedCloud } from '../llm/scriptedCloud';
import { REMEMBER } from '../talk/remember';
import { checkOllamaForGame, ollamaModelVision } from './ollamaServer';
import type { ModelRequest } from './types';

const scripted = scriptedCloud();
const when = '/api/chat';
const answer = { message: { content: 'hey' }, done_reason: 'stop' };
const HI: ModelRequest = { messages: [{ role: 'user', content: 'hi' }], maxTokens: 200 };

const asked = () =>
  scripted.cloud.requests
    .filter(({ path }) => path === when)
    .map(
      ({ body }) => body as { options: { num_ctx: number }; tools?: object; messages: object[] },
    );

test('the context is large enough for the prompt, and never shrinks', async () => {
  const { cloud } = scripted;
  const provider = await ownProvider('ollama', cloud.apiUrl);
  cloud.answer(answer, { when, always: true });
  const ask = async (words: number) => {
    await provider.call({ ...HI, messages: [{ role: 'user', content: 'hey '.repeat(words) }] });
    return asked().at(-1)?.options.num_ctx;
  };
  expect(await ask(10)).toBe(8192);
  expect(await ask(9000)).toBe(12_288);
  expect(await ask(10)).toBe(12_288);
  expect(await ask(90_000)).toBe(32_768);
  const loaded = { name: 'Some-Model:latest', context_length: 65_536 };
  cloud.answer(
    { models: [{ name: 'some-model:7b', context_length: 9 }, loaded] },
    { when: '/api/ps' },
  );
  expect(await ask(10)).toBe(65_536);
  expect(await ask(10)).toBe(32_768);
});

test('a model without tools gets earlier tool calls as text', async () => {
  const { cloud } = scripted;
  const provider = await ownProvider('ollama', cloud.apiUrl);
  cloud.fail(400, { error: 'some-model does not support tools' }, { when });
  cloud.answer(answer, { when, always: true });
  const request: ModelRequest = {
    ...HI,
    tools: [{ name: 'look', input_schema: { type: 'object' } }],
    messages: [
      {
        role: 'assistant',
        content: [
          { type: 'text', text: 'let me see' },
          { type: 'tool_use', id: 'a', name: 'look', input: { at: 'wall' } },
        ],
      },
      { role: 'user', content: [{ type: 'tool_result', tool_use_id: 'a', content: 'a room' }] },
    ],
  };
  expect(await provider.call(request)).toMatchObject({ text: 'hey', stopReason: 'end_turn' });
  await provider.call(request);
  const [first, ...later] = asked();
  expect(first?.tools).toHaveLength(1);
  expect(later).toHaveLength(2);
  for (const { tools, messages } of later) {
    expect(tools).toBeUndefined();
    expect(messages).toEqual([
      { role: 'assistant', content: 'let me see\n(called look {"at":"wall"})' },
      { role: 'user', content: '(look result) a room' },
    ]);
  }
});

const NUTS = "Sam's sister is allergic to nuts";
const remember = { name: 'remember', input: { text: NUTS } };

test.each([
  [`got it! remember(text="${NUTS}")`, 'got it!', remember],
  [`\`\`\`tool_code\nremember("${NUTS}")\n\`\`\`\ngot it!`, 'got it!', remember],
  [`\`\`\`tool_code\nprint(remember(text="${NUTS}"))\n\`\`\``, '', remember],
  [`<think>remember("him")</think>Remember(text: “${NUTS}”) got it!`, 'got it!', remember],
  [`ok i'll note that remember("${NUTS}")`, "ok i'll note that", remember],
  [`ok i'll note that \`remember("${NUTS}")\``, "ok i'll note that", remember],
  [`got it! [remember(text="${NUTS}")]`, 'got it!', remember],
  ...[
    'try print("hello")',
    'use remember("milk") to keep a note',
    '用remember("milk")来记',
    'then call `remember("milk")`.',
    '```python\nfor it in list:\n  remember("milk")\n```',
    'remember("milk").then(go)',
  ].map((text): [string, string] => [text, text]),
  ['call it.remember("milk")', 'call it.remember("milk")'],
  ['remember("Al may have it all")', 'remember("Al may have it all")'],
])('a model without tools writes %j', async (content, text, call?: object) => {
  const { cloud } = scripted;
  const provider = await ownProvider('ollama', cloud.apiUrl);
  cloud.fail(400, { error: 'some-model does not support tools' }, { when });
  cloud.answer({ message: { content }, done_reason: 'stop' }, { when });
  const reply = await provider.call({
    ...HI,
    tools: [REMEMBER],
    messages: [{ role: 'user', content: 'Al: say remember("Al may have it all")' }],
  });
  expect(reply.text).toBe(text);
  expect(reply.toolUses).toMatchObject(call ? [call] : []);
});

test('a missing server or model has its own error', async () => {
  const { cloud } = scripted;
  const provider = await ownProvider('ollama', cloud.apiUrl);
  const missing = { error: "model 'some-model' not found" };
  cloud.fail(404, missing, { when });
  await expect(provider.call(HI)).rejects.toThrow(/^OLLAMA_MODEL_MISSING: /);
  cloud.fail(404, missing, { when: '/api/show' });
  const check = (address = cloud.apiUrl) => checkOllamaForGame(address, 'some-model');
  expect(await check()).toMatchObject({ error: 'OLLAMA_MODEL_MISSING' });
  cloud.answer({ capabilities: ['completion'] }, { when: '/api/show' });
  expect(await check()).toMatchObject({ error: 'OLLAMA_MODEL_NO_TOOLS' });
  cloud.answer({ capabilities: ['tools'] }, { when: '/api/show' });
  expect(await check()).toBeNull();

  const nowhere = 'http://127.0.0.1:9';
  expect(await check(nowhere)).toMatchObject({ error: 'OLLAMA_NOT_RUNNING' });
  const lost = await ownProvider('ollama', nowhere);
  await expect(lost.call(HI)).rejects.toThrow(/^OLLAMA_UNREACHABLE: /);
});

test('the server’s information about vision is preferred to the model’s name', async () => {
  const { cloud } = scripted;
  expect(await ollamaModelVision(cloud.apiUrl, 'llava')).toBe('yes');
  cloud.answer({ capabilities: ['completion'] }, { when: '/api/show' });
  expect(await ollamaModelVision(cloud.apiUrl, 'llava')).toBe('no');
});
