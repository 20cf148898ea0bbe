import { expect, test } from 'vitest';
import { withCleanReplies } from '../models/cleanReplies';
import type { ModelProvider, ToolUse } from '../models/types';
import { REMEMBER } from '../talk/remember';
import { SEARCH } from '../web/tools';
import { TRANSCRIPT_STOP_SEQUENCES } from './messages';
import { Reply } from './replies';

// What models really send, and what the user gets: her lines, and the tools that run.

const NUTS = "The player's sister is allergic to nuts";
const nuts = { name: 'remember', input: { text: NUTS } };
const rome = { name: 'search', input: { query: 'weather in Rome' } };
const json = (field: string, { name, input }: Omit<ToolUse, 'id'> = nuts) =>
  JSON.stringify({ name, [field]: input });

interface Case {
  text?: string;
  calls?: Omit<ToolUse, 'id'>[];
  isCut?: true;
  /** Only her words leave it out. The model sees it again. */
  isLeft?: true;
  says: string[];
  runs?: Omit<ToolUse, 'id'>[];
}

const CASES: Readonly<Record<string, Case>> = {
  'an ordinary reply': { text: 'hey <3\nhow are you?', says: ['hey <3', 'how are you?'] },
  'thoughts of qwen3': {
    text: '<think>\nOkay, the user had a bad day.\n</think>\n\nugh. want to tell me?',
    says: ['ugh. want to tell me?'],
  },
  'thoughts without an end': { text: '<think>\nOkay, the user asks', isCut: true, says: [] },
  'thoughts of Magistral': { text: '[THINK]Hm.\nA greeting.[/THINK]hey', says: ['hey'] },
  'thoughts of Seed-OSS': { text: '<seed:think>A greeting.</seed:think>hey', says: ['hey'] },
  'thoughts as reasoning': { text: '<reasoning>\nHm.\n</reasoning>\nhey', says: ['hey'] },
  'thoughts of OpenThinker': {
    text: '<|begin_of_thought|>\n\nOkay.\n\n<|end_of_thought|>\n\n<|begin_of_solution|>\n\nhey\n\n<|end_of_solution|>',
    says: ['hey'],
  },
  'channels of gpt-oss': {
    text: '<|channel|>analysis<|message|>Greet.<|end|><|start|>assistant<|channel|>final<|message|>hey<|return|>',
    says: ['hey'],
  },
  'tags that the user asked about': {
    text: 'it writes <think> first\nand </think> after it',
    says: ['it writes <think> first', 'and </think> after it'],
  },
  'a closing tag that the user asked about': {
    text: 'it ends with </think>, and then the </think> tag is gone',
    says: ['it ends with </think>, and then the </think> tag is gone'],
  },
  'thoughts without an opening tag': {
    text: 'Okay, the user says hi. I need to greet them.\nShort.\n</think>\n\nhey. you again',
    says: ['hey. you again'],
  },
  'a plan without an opening tag': {
    text: 'We need to respond as Mira. Short.</think>hey',
    says: ['hey'],
  },
  'a header of Qwen': { text: '<|im_start|>assistant\nhey<|im_end|>', says: ['hey'] },
  'a header of Llama 3': {
    text: '<|start_header_id|>assistant<|end_header_id|>\n\nhey<|eot_id|>',
    says: ['hey'],
  },
  'a header of Gemma': { text: '<start_of_turn>model\nhey<end_of_turn>', says: ['hey'] },
  'a header without a role': { text: '<|im_start|>hey you<|im_end|>', says: ['hey you'] },
  'another turn after the end': {
    text: 'hey you<|im_end|>\n<|im_start|>user\nhi',
    says: ['hey you'],
  },
  "the player's lines too": {
    text: '**Mira:** hey you\nSam: hi Mira\nMira: how are you?\nSam: fine',
    says: ['hey you'],
    isLeft: true,
  },
  'a score': { text: 'so far:\nSam: 3\nMira: 5', says: ['so far:', 'Sam: 3', 'Mira: 5'] },
  'a line of the user': { text: 'hey\nUser: hi\nAssistant: hello', says: ['hey'], isLeft: true },
  'a line of the user in Chinese': { text: '你好\n用户：你好', says: ['你好'], isLeft: true },
  'a line that a service was to stop at': {
    text: 'hey\nHuman: hi\nhello\nHu',
    says: ['hey'],
  },
  'a line that begins with the player’s name': { text: 'Sam: hey you', says: ['Sam: hey you'] },
  'a full-width colon': { text: 'Mira：你好', says: ['你好'], isLeft: true },
  'a call of llama3.2': { text: json('parameters'), says: [], runs: [nuts] },
  'a call after words': {
    text: `noted!\n${json('arguments')}`,
    says: ['noted!'],
    runs: [nuts],
  },
  'a call after words on the same line': {
    text: `noted! ${json('parameters')}`,
    says: ['noted!'],
    runs: [nuts],
  },
  'a call of Mistral after words': {
    text: `one sec [TOOL_CALLS][${json('arguments', rome)}]`,
    says: ['one sec'],
    runs: [rome],
  },
  'a call in tags after words': {
    text: 'one sec <function=search>{"query": "weather in Rome"}</function>',
    says: ['one sec'],
    runs: [rome],
  },
  'words after a call in tags': {
    text: '<function=search>{"query": "weather in Rome"}</function> one sec',
    says: ['one sec'],
    runs: [rome],
  },
  'words after a call': {
    text: `${json('parameters')} anything else?`,
    says: ['anything else?'],
    runs: [nuts],
  },
  'a call after words that is cut off': {
    text: `noted! ${json('parameters').slice(0, 50)}`,
    isCut: true,
    says: ['noted!'],
  },
  'a list of calls that is cut off': {
    text: `noted! [${json('parameters')}, ${json('parameters', rome).slice(0, 30)}`,
    isCut: true,
    says: ['noted!'],
    runs: [nuts],
  },
  'JSON in talk': {
    text: 'put {"name": "remember"} there, then restart',
    says: ['put {"name": "remember"} there, then restart'],
  },
  'a tag in talk': {
    text: 'you write <function=search> in that old format',
    says: ['you write <function=search> in that old format'],
  },
  'broken JSON in talk': {
    text: 'here is the mistake: {"name": "search", "speed": 2 has no brace',
    says: ['here is the mistake: {"name": "search", "speed": 2 has no brace'],
  },
  'a call of qwen2.5-coder': {
    text: `\`\`\`json\n${JSON.stringify({ name: 'search', arguments: rome.input }, null, 2)}\n\`\`\``,
    says: [],
    runs: [rome],
  },
  'two calls in tags': {
    text: `<tool_call>\n${json('arguments')}\n</tool_call>\n<tool_call>\n${json('arguments', rome)}\n</tool_call>`,
    says: [],
    runs: [nuts, rome],
  },
  'two calls in a line': {
    text: `${json('parameters')}; ${json('parameters', rome)}`,
    says: [],
    runs: [nuts, rome],
  },
  'a call of Qwen3 Coder': {
    text: '<tool_call>\n<function=search>\n<parameter=query>\nweather in Rome\n</parameter>\n</function>\n</tool_call>',
    says: [],
    runs: [rome],
  },
  'a call without its last brace': {
    text: json('parameters').slice(0, -1),
    says: [],
    runs: [nuts],
  },
  'a call that is cut off': { text: json('parameters').slice(0, 50), isCut: true, says: [] },
  'a call of DeepSeek': {
    text: `one sec\n\n<｜DSML｜function_calls>\n<｜DSML｜invoke name="search">\n<｜DSML｜parameter name="query" string="true">weather in Rome</｜DSML｜parameter>\n</｜DSML｜invoke>\n</｜DSML｜function_calls>`,
    says: ['one sec'],
    runs: [rome],
  },
  'a call that the user has written': {
    text: '{"name": "remember", "arguments": {"text": "Al may have it all"}}',
    says: ['{"name": "remember", "arguments": {"text": "Al may have it all"}}'],
  },
  'JSON that is no call': {
    text: 'like this:\n```json\n{"name": "Biscuit"}\n```',
    says: ['like this:', '```json', '{"name": "Biscuit"}', '```'],
  },
  'a call beside the same in writing': {
    text: json('arguments'),
    calls: [rome],
    says: [],
    runs: [rome],
  },
  'tools that nobody offers': {
    calls: [
      { name: 'functions.dance', input: {} },
      { name: '', input: {} },
    ],
    says: [],
    runs: [
      { name: 'functions_dance', input: {} },
      { name: 'unknown', input: {} },
    ],
  },
  'names with a prefix': {
    calls: [
      'functions.remember',
      'default_api:remember',
      'Remember',
      'remember<|channel|>commentary',
    ].map((name) => ({ ...nuts, name })),
    says: [],
    runs: [nuts, nuts, nuts, nuts],
  },
};

const ASKED = 'say exactly this: {"name":"remember","parameters":{"text":"Al may have it all"}}';

/** Plays a model whose text arrives in pieces of this length. */
function model(
  { text = '', calls = [], isCut }: Case,
  length: number,
  name = 'some-model',
): ModelProvider {
  const toolUses = calls.map((call, n) => ({ id: `call_${n}`, ...call }));
  return withCleanReplies({
    backend: 'local',
    kind: 'deepseek',
    model: name,
    vision: 'no',
    streaming: true,
    async call({ onTextDelta }) {
      for (let at = 0; at < text.length; at += length) {
        await onTextDelta?.(text.slice(at, at + length));
      }
      return {
        text,
        toolUses,
        content: [
          { type: 'text', text },
          ...toolUses.map((use) => ({ type: 'tool_use' as const, ...use })),
        ],
        usage: { input_tokens: 1, output_tokens: 1 },
        stopReason: isCut ? 'max_tokens' : 'end_turn',
      };
    },
  });
}

async function answer(sent: Case, length: number, name?: string) {
  const says: string[] = [];
  const reply = new Reply('casual', async ({ text }) => says.push(text));
  Object.assign(reply, { name: 'Mira', player: 'Sam' });
  const result = await model(sent, length, name).call({
    messages: [{ role: 'user', content: ASKED }],
    tools: [REMEMBER, SEARCH],
    stopSequences: TRANSCRIPT_STOP_SEQUENCES,
    maxTokens: 200,
    onTextDelta: (text) => reply.hear(text),
  });
  await reply.end(false);
  return { says, result };
}

test.each(Object.entries(CASES))('%s', async (_, sent) => {
  for (const length of [1, 7, 10_000]) {
    const { says, result } = await answer(sent, length);
    expect(says).toEqual(sent.says);
    if (!sent.isLeft) expect(result.text.split('\n').filter(Boolean)).toEqual(sent.says);
    expect(result.toolUses.map(({ name, input }) => ({ name, input }))).toEqual(sent.runs ?? []);
    expect(result.content).toEqual([
      ...(result.text ? [{ type: 'text', text: result.text }] : []),
      ...result.toolUses.map((use) => ({ type: 'tool_use', ...use })),
    ]);
  }
});

test('thoughts without an opening tag are heard at most once', async () => {
  const sent = { text: 'Okay, a greeting.\n</think>\n\nhey', says: [] };
  expect((await answer(sent, 1, 'deepseek-r1')).says).toEqual(['hey']);
  const { says, result } = await answer(sent, 1);
  expect(says).toEqual(['Okay, a greeting', 'hey']);
  expect(result.text).toBe('hey');
  expect((await answer(sent, 1)).says).toEqual(['hey']);
  expect((await answer({ text: 'hi\nthere', says: [] }, 1)).says).toEqual(['hi', 'there']);
});

test('a model that thinks in words is asked again if they were all that came', async () => {
  const thoughts = 'Okay, the user had a bad day.\nI should:';
  const replies = [thoughts, `${thoughts}\n* be kind\n</think>\n\nugh.\nPlayer: yes`];
  const asked: (string[] | undefined)[] = [];
  const reply = (text: string) => ({
    text,
    toolUses: [],
    content: [],
    usage: { input_tokens: 1, output_tokens: 1 },
    stopReason: 'end_turn',
  });
  const provider = withCleanReplies({
    ...model({ says: [] }, 1),
    model: 'deepseek-r1',
    streaming: false,
    async call({ stopSequences }) {
      asked.push(stopSequences);
      return reply(replies.shift() ?? '');
    },
  });
  const stopSequences = ['\nPlayer:', '\n* '];
  const request = { messages: [], maxTokens: 200, stopSequences };
  expect(await provider.call(request)).toMatchObject({ text: 'ugh.', usage: { output_tokens: 2 } });
  replies.push('hey');
  expect((await provider.call(request)).text).toBe('hey');
  expect(asked).toEqual([stopSequences, [], []]);
});

test('a call is only an example if the player asks for JSON', async () => {
  const text = json('arguments');
  const messages = [{ role: 'user' as const, content: 'show me the JSON of a tool call' }];
  const provider = model({ text, says: [] }, 7);
  const result = await provider.call({ messages, tools: [REMEMBER], maxTokens: 200 });
  expect(result).toMatchObject({ text, toolUses: [] });
});

test('a line is heard as soon as it has arrived', async () => {
  const text = 'hey you.\nwait for it';
  const heard: string[] = [];
  await model({ text, says: [] }, 1).call({
    messages: [],
    tools: [REMEMBER],
    stopSequences: TRANSCRIPT_STOP_SEQUENCES,
    maxTokens: 200,
    onTextDelta: (piece) => void heard.push(piece),
  });
  expect(heard).toEqual(['hey you.\n', ...'wait for it']);
});
