import { expect, test } from 'vitest';
import { applyPromptBudget, describeBudgetReport } from './budget';
import { estimateRequestTokens, estimateTextTokens, type MessagesRequest } from './tokenEstimates';
import type { ModelMessage } from './types';

/** Five letters make two tokens. */
const words = (tokens: number) => 'hello '.repeat(tokens / 2);
const MODEL = 'claude-haiku-4-5';
const user = (content: ModelMessage['content']): ModelMessage => ({ role: 'user', content });
const companion = (content: ModelMessage['content']): ModelMessage => ({
  role: 'assistant',
  content,
});
const result = (content: string): ModelMessage =>
  user([{ type: 'tool_result', tool_use_id: 'a', content }]);
const image = { type: 'image', source: { type: 'url', url: 'https://a.example/b.png' } } as const;

test('the token estimate depends on the kind of text', () => {
  expect(estimateTextTokens('hello there')).toBe(4);
  expect(estimateTextTokens('12345 !')).toBe(3);
  expect(estimateTextTokens('你好')).toBe(3);
});

test('the token estimate of an image depends on its size', () => {
  const size = (data: string) =>
    estimateRequestTokens({
      model: MODEL,
      messages: [
        user([{ type: 'image', source: { type: 'base64', media_type: 'image/png', data } }]),
      ],
    }) - estimateRequestTokens({ model: MODEL, messages: [user([])] });
  const png = Buffer.alloc(33);
  png.write('\x89PNG\r\n\x1a\n\0\0\0\rIHDR', 'latin1');
  png.writeUInt32BE(1920, 16);
  png.writeUInt32BE(1080, 20);
  expect(size(png.toString('base64'))).toBe(2785);
  const jpeg = Buffer.from('ffd8ffc00011080438078003012200021101031101', 'hex');
  expect(size(jpeg.toString('base64'))).toBe(2785);
  expect(size('bm90IGFuIGltYWdl')).toBe(4800);
});

test('a prompt that fits isn’t changed, but a costly one is reported', () => {
  const request: MessagesRequest = { model: 'claude-haiku-5-5', messages: [user('hi')] };
  expect(applyPromptBudget(request)).toBeUndefined();
  request.messages = [user(words(150_000))];
  const report = applyPromptBudget(request);
  expect(report && describeBudgetReport(report, 'main')).toBe(
    'main claude-haiku-5-5 prompt est 150k > 100k: over the long-prompt tier, sent untouched (bills 5x if the real count is over too)',
  );
  expect(applyPromptBudget({ ...request, model: 'claude-sonnet-4-5' })).toBeUndefined();
});

test('an overlong prompt loses its oldest turns, and still begins with the user', () => {
  const messages = [
    user(words(10_000)),
    companion([{ type: 'tool_use', id: 'a', name: 'look', input: {} }]),
    result(words(10_000)),
    companion('a room'),
    user(words(100_000)),
    companion('mhm'),
    user(words(70_000)),
  ];
  const request: MessagesRequest = { model: MODEL, messages };
  const report = applyPromptBudget(request);
  expect(request.messages).toHaveLength(3);
  expect(request.messages[0]?.content).toMatch(/^\[Earlier turns .*\]\nhello /);
  expect(messages).toHaveLength(7);
  expect(report && describeBudgetReport(report, 'main')).toBe(
    'main claude-haiku-4-5 prompt est 190.1k > 180k context safety net: dropped 4 old message(s), stubbed 0 image(s), shortened 0 tool result(s) -> est 170.1k',
  );
});

test('if no turn can be dropped, old images go first, then the ends of tool results', () => {
  const look = companion([{ type: 'tool_use', id: 'a', name: 'look', input: {} }]);
  const seen = user([{ type: 'tool_result', tool_use_id: 'a', content: [image, image] }, image]);
  const request: MessagesRequest = {
    model: MODEL,
    messages: [look, seen, look, result(words(200_000))],
  };
  applyPromptBudget(request);
  expect(JSON.stringify(request.messages[1]).match(/an image was here/g)).toHaveLength(3);
  const cut = `${'hello '.repeat(1000)}\n[... the rest of this result was cut to keep the context short]`;
  expect(request.messages[3]).toEqual(result(cut));
});
