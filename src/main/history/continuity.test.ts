import { appendFile, mkdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ChatMessage } from '#shared/chatMessage';
import { DECLINED_NOTE } from '#shared/declined';
import { resetMemoryForCharacter } from '../companions/removal';
import { buildLlmProvider } from '../llm/provider';
import { blockedReply, ProviderRefusal } from '../models/refusal';
import type { ModelProvider, ModelResult } from '../models/types';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { endStage } from '../service/endings';
import { logger } from '../service/log';
import { buildLaunchContinuity, foldIfDue, readChatContext } from './continuity';
import { markDeclined, readRecent, transcriptPath } from './transcript';

vi.mock('../llm/provider');
freshUserData();

const TEA = 'They like tea, but never with milk, and fear nothing except spiders.';
const HER = '07d3f8c3-06cd-465e-aadd-a704b22f66c9';
const call = vi.fn<ModelProvider['call']>();

beforeEach(async () => {
  vi.spyOn(logger, 'warn').mockReset().mockReturnValue();
  vi.mocked(buildLlmProvider).mockResolvedValue({
    model: 'small',
    call,
  } as Partial<ModelProvider> as ModelProvider);
  call.mockReset().mockResolvedValue(reply(`<summary>${TEA}</summary>`));
  await mkdir(paths.memoryDir(HER), { recursive: true });
});

const reply = (text: string, stopReason = 'end_turn') => ({ text, stopReason }) as ModelResult;
const line = (n: number): ChatMessage => ({
  id: `row-${n}`,
  role: n % 2 ? 'user' : 'companion',
  text: `line ${n}`,
  ts: Date.UTC(2025, 2, 5) + n,
});
const played: ChatMessage = {
  ...line(0),
  role: 'system',
  event: { kind: 'play', game: 'Chess', durationMs: 1 },
};
const lines = (count: number) => Array.from({ length: count }, (_, i) => line(i + 1));
const store = (rows: ChatMessage[]) =>
  writeFile(transcriptPath(HER), rows.map((row) => `${JSON.stringify(row)}\n`).join(''));
const bridgePath = () => join(paths.memoryDir(HER), 'bridge.json');
const bridge = async () => JSON.parse(await readFile(bridgePath(), 'utf8'));
const putBridge = (summary: string, summarizedCount: number) =>
  writeFile(bridgePath(), JSON.stringify({ summary, summarizedCount }));
const foldedLines = (n = 0) =>
  String(call.mock.calls[n]?.[0].messages[0]?.content)
    .match(/line \d+$/gm)
    ?.map((it) => Number(it.slice(5)));

test('a chat is summarised from a hundred lines on, except for the latest fifty', async () => {
  await store([...lines(99), played]);
  await foldIfDue(HER, '');
  expect(call).not.toHaveBeenCalled();

  await store(lines(100));
  await foldIfDue(HER, '{{char}} is curious');
  expect(foldedLines()).toEqual(lines(50).map((_, i) => i + 1));
  expect(await bridge()).toMatchObject({ summary: TEA, summarizedCount: 50 });
  expect(await readChatContext(HER)).toEqual({
    summary: TEA,
    history: lines(100).slice(50),
    base: 50,
  });
});

test('a long chat without a summary is summarised 300 lines at a time', async () => {
  await store(lines(400));
  await foldIfDue(HER, '');
  expect(foldedLines()).toHaveLength(300);
  await foldIfDue(HER, '');
  expect(foldedLines(1)).toEqual(
    lines(350)
      .map((_, i) => i + 1)
      .slice(300),
  );
  expect((await readChatContext(HER)).base).toBe(350);
});

test('without a summary, lines from long ago are left out', async () => {
  await store(lines(2000));
  await foldIfDue(HER, '');
  expect(foldedLines()?.[0]).toBe(1101);
  expect(await bridge()).toMatchObject({ summarizedCount: 1400 });
});

test('long lines are summarised in amounts that a small model can read', async () => {
  await store(lines(100).map((row) => ({ ...row, text: `${'a'.repeat(3990)} ${row.text}` })));
  await foldIfDue(HER, '');
  expect(foldedLines()).toHaveLength(15);
  expect(await readChatContext(HER)).toMatchObject({ base: 15, summary: TEA });
});

test('a prompt contains at most 150 lines, including records of games', async () => {
  const chat = lines(500);
  await store([...chat.slice(0, 350), played, ...chat.slice(350)]);
  await putBridge('Long ago.', 100);
  const context = await readChatContext(HER);
  expect(context).toEqual({
    summary: 'Long ago.',
    history: [played, ...chat.slice(350)],
    base: 350,
  });
});

test('a summary without a recorded end is followed by the next game', async () => {
  const chat = lines(12);
  await store([...chat.slice(0, 10), played, ...chat.slice(10)]);
  await putBridge('Long ago.', 10);
  expect((await readChatContext(HER)).history).toEqual([played, ...chat.slice(10)]);
});

test('a summary that covers more lines than exist is ignored', async () => {
  await store(lines(80));
  await putBridge('Somebody else.', 120);
  expect(await readChatContext(HER)).toEqual({ summary: '', history: lines(80), base: 0 });
});

test('a game gets the latest lines of the chat, and records of earlier games', async () => {
  expect(await buildLaunchContinuity(HER)).toBeNull();
  await store([played, line(1)]);
  const { role, text, ts } = line(1);
  expect(await buildLaunchContinuity(HER)).toEqual({
    summary: '',
    recent: [
      { role: 'system', text: expect.stringContaining('Shared history'), ts: played.ts },
      { role, text, ts },
    ],
  });
});

test('a game’s prompt leaves out lines from earlier games, except answers to the chat', async () => {
  const game: ChatMessage = {
    ...line(6),
    role: 'system',
    event: { kind: 'play', game: 'minecraft', durationMs: 4 },
  };
  const inGame: ChatMessage = { ...line(3), role: 'companion' };
  await store([line(1), inGame, line(4), line(5), { ...line(6), ts: line(5).ts }, game, line(8)]);
  const { recent = [] } = (await buildLaunchContinuity(HER)) ?? {};
  const texts = recent.flatMap(({ role, text }) => (role === 'system' ? [] : [text]));
  expect(texts).toEqual(['line 1', 'line 3', 'line 5', 'line 6', 'line 8']);
});

test.each<[string, () => ModelResult | Promise<ModelResult>]>([
  ['cut off', () => reply('<summary>They like', 'max_tokens')],
  ['empty', () => reply('<summary> </summary>')],
  ['a placeholder', () => reply('<summary>[your summary here]</summary>')],
  ['too short', () => reply('<summary>We talked.</summary>')],
  ['refused', () => reply("I'm sorry, but I can't help with that.")],
  [
    'refused at length',
    () => reply(`I’m sorry, but I can’t help with this, ${'as it is private, '.repeat(5)}`),
  ],
  ['failed', () => Promise.reject(new Error('no answer'))],
  ['overtaken by a memory reset', () => resetMemoryForCharacter(HER).then(() => reply('x'))],
  [
    'overtaken by a switch of accounts',
    () => endStage('sessions', 'account_switch', 1000).then(() => reply('x')),
  ],
])('a summary that was %s changes nothing', async (_, answer) => {
  await store(lines(100));
  call.mockImplementation(async () => answer());
  await foldIfDue(HER, '');
  expect(call).toHaveBeenCalledOnce();
  await expect(bridge()).rejects.toThrow('ENOENT');
  expect(logger.warn).toHaveBeenCalledOnce();
});

test('a short addition doesn’t replace the summary, but follows it', async () => {
  const earlier = 'Sam likes tea, and fears spiders. '.repeat(20);
  await store(lines(100));
  await putBridge(earlier, 0);
  await foldIfDue(HER, '');
  expect((await bridge()).summary).toBe(`${earlier}\n${TEA}`);
  await putBridge('a'.repeat(5000), 0);
  await foldIfDue(HER, '');
  expect((await bridge()).summary).toMatch(new RegExp(`^a{3000,}\n${TEA}$`));
  expect((await bridge()).summary).toHaveLength(4000);
});

test('friendly words without a summary don’t replace even a short one', async () => {
  await store(lines(100));
  await putBridge(TEA, 0);
  const words = "Sure! I'd be happy to help you with that summary of our conversation.";
  call.mockResolvedValue(reply(words));
  await foldIfDue(HER, '');
  expect((await bridge()).summary).toBe(`${TEA}\n${words}`);
  // Neither these words nor an unchanged summary are repeated.
  await putBridge(`${TEA}\n${words}`, 0);
  await foldIfDue(HER, '');
  expect((await bridge()).summary).toBe(`${TEA}\n${words}`);
  call.mockResolvedValue(reply(`${TEA}\n${words}`));
  await putBridge(TEA, 0);
  await foldIfDue(HER, '');
  expect((await bridge()).summary).toBe(`${TEA}\n${words}`);
});

test.each([
  `I will wrap it in <summary> and </summary> tags. <summary>${TEA}</summary>`,
  `I will wrap it in \`<summary>\`.\n<summary>\n${TEA}\n</summary>`,
  `<summary>${TEA}</summary> I kept the <summary> tags.`,
  `<summary>${TEA}`,
  TEA,
])('the summary in %j is found', async (text) => {
  await store(lines(100));
  call.mockResolvedValue(reply(text));
  await foldIfDue(HER, '');
  expect((await bridge()).summary).toBe(TEA);
});

test('a summary beside its tags isn’t replaced by the words between them', async () => {
  await store(lines(100));
  call.mockResolvedValue(reply(`I'll wrap it in <summary> and </summary> tags.\n\n${TEA}`));
  await foldIfDue(HER, '');
  expect((await bridge()).summary).toContain(TEA);
});

test('if the provider refuses the summary model, its default model is used', async () => {
  await store(lines(100));
  call.mockRejectedValueOnce(new ProviderRefusal('anthropic', 404, 'model: claude-x'));
  await foldIfDue(HER, '');
  expect(call.mock.calls.map(([request]) => request.model)).toEqual([
    'claude-haiku-5-5',
    undefined,
  ]);
  expect((await bridge()).summary).toBe(TEA);
});

test('prompts leave out only the lines that the AI service has declined', async () => {
  const add = (row: ChatMessage) => appendFile(transcriptPath(HER), `${JSON.stringify(row)}\n`);
  const told: ChatMessage = { ...line(3), text: 'a secret' };
  await store([line(1), line(2), told]);
  await markDeclined(HER, `[5 Mar 10:00] ${told.text}`);
  await add({ ...line(4), replyTo: { role: 'user', text: told.text } });
  const first = await readChatContext(HER);
  expect(first.history).toHaveLength(4);
  expect(JSON.stringify(first.history)).not.toContain(told.text);
  expect((await readRecent(HER, 2))[0]).toMatchObject({ text: told.text });

  for (const n of [5, 7]) {
    await add(line(n));
    await markDeclined(HER, line(n).text);
  }
  await add(line(9));
  const { history } = await readChatContext(HER);
  expect(history.map(({ text }) => text)).toEqual([
    'line 1',
    'line 2',
    DECLINED_NOTE,
    'line 4',
    DECLINED_NOTE,
    DECLINED_NOTE,
    'line 9',
  ]);
});

test('of the lines that the AI service declines to summarise, only a few are left out', async () => {
  await store(lines(120));
  call.mockImplementation(async ({ messages }) => {
    const content = String(messages[0]?.content);
    if (/line 30$/m.test(content)) throw blockedReply();
    const numbers = content.match(/(?<=: line )\d+$/gm) ?? [];
    const earlier = /(?<=Existing summary:\n)\d.*/.exec(content)?.[0] ?? '';
    return reply(`${earlier} ${numbers.join(' ')}`.padEnd(200, '.'));
  });
  await foldIfDue(HER, '');
  const { summary, summarizedCount } = await bridge();
  const told = String(summary).match(/\d+/g)?.map(Number) ?? [];
  expect(summarizedCount).toBe(70);
  expect(told.length).toBeGreaterThanOrEqual(65);
  expect(told).not.toContain(30);
  expect(call.mock.calls.length).toBeLessThan(12);
});

test('if the AI service declines to summarise all lines, it is asked again after fifty more', async () => {
  await store(lines(100));
  call.mockRejectedValue(blockedReply());
  await foldIfDue(HER, '');
  const { length } = call.mock.calls;
  await store(lines(149));
  await foldIfDue(HER, '');
  expect(call).toHaveBeenCalledTimes(length);
  call.mockResolvedValue(reply(TEA));
  await store(lines(150));
  await foldIfDue(HER, '');
  expect(await readChatContext(HER)).toMatchObject({ summary: TEA, base: 100 });
});

test('if the AI service objects to older lines, all but the latest exchange are summarised', async () => {
  await store(lines(22));
  await foldIfDue(HER, '', { isOlderDeclined: true });
  expect(await readChatContext(HER)).toMatchObject({
    summary: TEA,
    history: lines(22).slice(20),
  });
});
