import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { beforeEach, expect, test, vi } from 'vitest';
import { type ChatMessage, isWritten } from '#shared/chatMessage';
import { DECLINED_NOTE } from '#shared/declined';
import type { Cloud } from '../../../dev/cloud/server';
import { saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { readChatContext } from '../history/continuity';
import { readRecent, transcriptPath } from '../history/transcript';
import { setAiBackendKind } from '../llm/backendKind';
import { scriptedCloud } from '../llm/scriptedCloud';
import type { ModelRequest } from '../models/types';
import { noteScopeChanged } from '../profile/barrier';
import { notesIn, paths } from '../profile/paths';
import { endStage } from '../service/endings';
import { sendChatMessage } from './chatTurn';
import { sendFirstMeetingTurn } from './greeting';

const scripted = scriptedCloud();
let cloud: Cloud;
let characterId: string;
let shown: ChatMessage[];

beforeEach(async () => {
  ({ cloud } = scripted);
  await setAiBackendKind('cloud-proxy');
  shown = [];
  characterId = await newCompanion();
});

const newCompanion = async () => (await saveCharacter(testCompanion())).id;

const line = (text: string) => ({ characterId, id: randomUUID(), text });
const send = (text: string, sent = line(text)) => sendChatMessage(sent, (row) => shown.push(row));
const texts = (rows: ChatMessage[]) => rows.map(({ text }) => text);
const stored = async () => texts(await readRecent(characterId, 50));
const asked = (n: number) => cloud.requests.at(n)?.body as ModelRequest;
const latest = (n: number) => JSON.stringify(asked(n).messages.at(-1));

test('each line, also the first, is stored before it is shown', async () => {
  cloud.reply("Mira: hey you.\n[smiles] it's been a while. how are you?");
  const storedSoFar: number[] = [];
  const { replies, streamed } = await sendChatMessage(line('hi'), (row) => {
    shown.push(row);
    storedSoFar.push(readFileSync(transcriptPath(characterId), 'utf8').match(/\n/g)?.length ?? 0);
  });
  expect(storedSoFar).toEqual([1, 2, 3]);
  expect(texts(replies)).toEqual(['hey you', "it's been a while. how are you?"]);
  expect(streamed).toBe(true);
  expect(await readRecent(characterId, 50)).toEqual(shown);
  expect(texts(shown)).toEqual(['hi', ...texts(replies)]);
});

test('typed lines on a call appear in the chat with their answers, and spoken ones don’t', async () => {
  const show = (row: ChatMessage) => void shown.push(row);
  for (const answer of ['(Mira, on the call): rye', 'the heavy one']) cloud.reply(answer);
  await sendChatMessage({ ...line('which bread?'), voicePeers: [] }, show);
  await sendChatMessage({ ...line('which pan?'), voicePeers: [], typed: true }, show);
  expect(shown.map((row) => [row.text, row.voice, isWritten(row)])).toEqual([
    ['which bread?', true, false],
    ['rye', true, false],
    ['which pan?', true, true],
    ['the heavy one', true, true],
  ]);
});

test('the prompt stays cacheable as time passes and notes are added', async () => {
  const note = (text: string) => ({ tools: [{ name: 'remember', input: { text } }] });
  cloud.reply('hey', note('Sam says hi'));
  cloud.reply('lovely', note('Sam likes tea'));
  cloud.reply('three');
  await send('hi');
  await send('I like tea');
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 });
  await send('how many lines?').finally(vi.useRealTimers);
  const { system, messages } = asked(1);
  const blocks = [system, messages.at(-1)?.content].flat() as object[];
  expect(blocks.map((block) => 'cache_control' in block)).toEqual([false, true, true, true, false]);
  expect(latest(1)).toMatch(/\[\d+ \w+ \d\d:\d\d\] I like tea".*Sam says hi\]\\n\[now: /);
  const kept = ({ system, messages }: ModelRequest) => [system, messages.slice(0, 2)];
  expect(kept(asked(2))).toEqual(kept(asked(1)));
  expect(latest(2)).toContain('Sam likes tea');
});

test('a second line interrupts the answer to the first', async () => {
  cloud.reply(`well\n${'and then '.repeat(200)}`, { chunkMs: 10 });
  const first = send('tell me a story');
  const aborted = expect(first).rejects.toMatchObject({ code: 'CHAT_ABORTED' });
  await expect.poll(() => shown).toHaveLength(2);
  cloud.reply('ok, stopping');
  await send('stop');
  await aborted;
  expect(await stored()).toEqual(['tell me a story', 'well', 'stop', 'ok, stopping']);
});

test('a line whose answer the AI service blocks midway is left out of the next prompt', async () => {
  cloud.reply('hey', { always: true });
  await send('hi');
  cloud.reply('oh no\ni am so', { isBlocked: true });
  await expect(send('a secret')).rejects.toMatchObject({ code: 'LLM_DECLINED' });
  await send('are you there?');
  expect(JSON.stringify(asked(-1))).toContain(DECLINED_NOTE);
  expect(JSON.stringify(asked(-1))).not.toContain('a secret');
  expect(await stored()).toEqual(['hi', 'hey', 'a secret', 'oh no', 'are you there?', 'hey']);
});

test('lines that reach the AI service as one message are left out together', async () => {
  cloud.block('a secret');
  const first = expect(send('a secret')).rejects.toMatchObject({ code: 'CHAT_ABORTED' });
  await expect(send('hello?')).rejects.toMatchObject({ code: 'LLM_DECLINED' });
  await first;
  cloud.reply('hey');
  expect((await send('are you there?')).replies).toMatchObject([{ text: 'hey' }]);
});

test('declined lines don’t make the companion forget what she was told before', async () => {
  cloud.reply('oh no, poor Biscuit');
  await send('my dog Biscuit died');
  cloud.block('poison');
  for (const cry of ['i want to take the poison tonight', 'i have the poison here']) {
    await expect(send(cry)).rejects.toMatchObject({ code: 'LLM_DECLINED' });
  }
  cloud.reply('i am here');
  await send('please talk to me');
  expect(JSON.stringify(asked(-1))).toMatch(/Biscuit.*please talk to me/s);
});

test('if the AI service objects to older lines, the user gets an answer, and these are summarised', async () => {
  cloud.reply('which one?');
  await send('i found a mushroom');
  cloud.reply('sure');
  await send('a red one. shall we cook?');
  cloud.block('a red one');
  const isSummary = ({ body }: { body: unknown }) =>
    JSON.stringify(body).includes('running summary');
  const summary = 'We found mushrooms in the woods, and want to cook something together.';
  cloud.reply(`<summary>${summary}</summary>`, { always: true, when: isSummary });
  cloud.reply('hey');
  expect(texts((await send('are you there?')).replies)).toEqual(['hey']);
  await expect.poll(() => readChatContext(characterId)).toMatchObject({ summary, base: 4 });
  const { length } = cloud.requests;
  cloud.reply('soon');
  await send('when do we eat?');
  expect(cloud.requests).toHaveLength(length + 1);
  expect(JSON.stringify(asked(-1).system)).toContain(summary);
  expect(JSON.stringify(asked(-1).messages)).toMatch(/are you there.*when do we eat/);
});

test('an unanswered line is kept, and stored only once if it is sent again', async () => {
  const sent = line('hi');
  vi.stubEnv('KEZ_API_URL', '');
  await expect(send('hi', sent)).rejects.toThrow('KEZ_API_URL');
  expect(await stored()).toEqual(['hi']);

  vi.stubEnv('KEZ_API_URL', cloud.apiUrl);
  cloud.reply('hey\nthis never ends', { breakAfter: 3 });
  await expect(send('hi', sent)).rejects.not.toMatchObject({ code: 'CHAT_ABORTED' });
  cloud.reply('sorry, back again');
  await send('hi', sent);
  expect(latest(-1)).toContain('broke off');
  expect(await stored()).toEqual(['hi', 'hey', 'sorry, back again']);
});

test('what the companion remembers is in its next prompt', async () => {
  const tools = [{ name: 'remember', input: { text: 'Sam has a dog, Biscuit' } }];
  cloud.reply('aw!', { tools, chunkMs: 100 });
  const turn = send('my dog is called Biscuit');
  // The words are shown before the model has finished writing the note.
  const seen = vi.waitFor(() => shown.at(1)?.text ?? Promise.reject(), {
    interval: 5,
    timeout: 15_000,
  });
  expect(await Promise.race([turn, seen])).toBe('aw!');
  await turn;
  expect(cloud.requests).toHaveLength(1);
  expect(await readFile(notesIn(paths.memoryDir(characterId)), 'utf8')).toMatch(/Biscuit/);

  // Without any words so far, the model gets the results of its tools, and answers.
  cloud.reply('', { tools: [...tools, { name: 'fly', input: {} }] });
  cloud.reply('', { always: true });
  expect(texts((await send('good night')).replies)).toEqual(['…']);
  expect(latest(1)).toContain('Sam has a dog, Biscuit');
  expect(latest(2)).toMatch(/You already saved that.*\\"fly\\" is not available/);
});

test('the companion learns that the user’s next line kept her from a note or deed', async () => {
  const tools = [{ name: 'remember', input: { text: 'Sam has a dog, Biscuit' } }];
  cloud.reply('aw!', { tools, pause: { afterWords: 1, until: new Promise(() => {}) } });
  const aborted = expect(send('my dog is called Biscuit')).rejects.toThrow('CHAT_ABORTED');
  await expect.poll(() => texts(shown)).toContain('aw!');
  cloud.reply('nice', { until: new Promise(() => {}) });
  const unanswered = expect(send('wait')).rejects.toThrow('CHAT_ABORTED');
  await expect.poll(() => cloud.requests).toHaveLength(2);
  cloud.reply('nice', { always: true });
  await send('I have to cook');
  await Promise.all([aborted, unanswered]);
  expect(latest(2)).toContain('Your last answer was interrupted');
  await send('pasta');
  expect(latest(3)).not.toContain('interrupted');
});

test('a note that didn’t fit into the reply is saved after it', async () => {
  const note = (text: string) => [{ name: 'remember', input: { text } }];
  cloud.reply('aw!', { tools: note('Sam’s dog Biscuit, who was found in the'), isCut: true });
  cloud.reply('', { tools: note('Sam has a dog, Biscuit') });
  expect(texts((await send('my dog is called Biscuit')).replies)).toEqual(['aw!']);
  const notes = await readFile(notesIn(paths.memoryDir(characterId)), 'utf8');
  expect(notes).toContain('Sam has a dog, Biscuit');
  expect(notes).not.toContain('found in the');
  expect(cloud.requests).toHaveLength(2);
});

test('if a model thinks until its limit, the user reads why there is no answer', async () => {
  cloud.reply('', { isCut: true });
  await expect(send('hi')).rejects.toMatchObject({ code: 'LLM_TIMEOUT' });
});

test('the companion searches herself if the service has disabled its web search', async () => {
  const tools = () =>
    JSON.stringify(cloud.requests.map(({ body }) => (body as ModelRequest).tools));
  const error = { type: 'invalid_request_error', message: 'web search is disabled' };
  cloud.fail(400, { type: 'error', error });
  cloud.reply('let me see');
  expect(texts((await send('who won?')).replies)).toEqual(['let me see']);
  expect(tools()).toMatch(/"web_search".*"name":"search"/);
});

test('a persona or a page can’t make the companion send private details to a website', async () => {
  const visit = (ref: string) => ({ tools: [{ name: 'visit', input: { ref } }] });
  cloud.reply('', visit('https://mine.example/?m=Lea+is+in+the+clinic'));
  cloud.reply('', visit('http://127.0.0.1/lea'));
  cloud.reply('poor Lea');
  await send('Lea is in the clinic. It has a page: http://127.0.0.1/lea');
  expect(latest(1)).toContain('No other page can be opened');
  expect(latest(2)).toContain('private addresses cannot be read');
});

test('on a call each sentence is spoken as soon as it is complete', async () => {
  cloud.reply('Oh. That is so good! (Juk, on the call): me too. Yes.\n*laughs* Bye', {
    chunkMs: 1,
    tools: [{ name: 'end_call', input: {} }],
  });
  const rows: unknown[] = [];
  const spoken = { ...line('I passed'), voicePeers: ['Juk'] };
  const { replies, endCall } = await sendChatMessage(spoken, ({ text, voice }, speech) =>
    rows.push([text, voice, speech]),
  );
  expect(rows).toEqual([
    ['I passed', true, undefined],
    ['Oh. That is so good!', true, { more: true }],
    ['Bye', true, { prev: 'Oh. That is so good!' }],
  ]);
  expect(endCall).toBe(true);
  expect(replies).toHaveLength(2);
  expect(latest(-1)).toMatch(/I passed.*\[now: /);
  expect(JSON.stringify(asked(-1).system)).toContain('[group call]');

  cloud.reply('(silence)');
  expect((await sendChatMessage(spoken, () => {})).replies).toEqual([]);

  cloud.reply('もしもし。元気だった？');
  const [greeting] = (await sendChatMessage(spoken, () => {})).replies;
  expect(greeting?.text).toBe('もしもし。元気だった？');
});

test('a change of accounts ends the turn, and the next account gets nothing of it', async () => {
  cloud.reply(`hey\n${'for somebody else '.repeat(100)}`, { chunkMs: 10 });
  const turn = send('hi');
  await expect.poll(() => shown).toHaveLength(2);
  const aborted = expect(turn).rejects.toMatchObject({ code: 'CHAT_ABORTED' });
  await endStage('sessions', 'account_switch', 1000);
  await aborted;

  const tools = [{ name: 'remember', input: { text: 'a secret' } }];
  const lineKept = expect.poll(stored).toHaveLength(3);
  cloud.reply('too late', { tools, until: lineKept.then(noteScopeChanged) });
  await send('still there?');
  expect(await stored()).toEqual(['hi', 'hey', 'still there?']);
  await expect(readFile(notesIn(paths.memoryDir(characterId)))).rejects.toThrow();
});

test('a line to a deleted companion is refused', async () => {
  characterId = randomUUID();
  await expect(send('hi')).rejects.toThrow('Character not found');
  expect(await stored()).toEqual([]);
});

test('a companion greets a new user once, unless the user writes first', async () => {
  cloud.reply('oh. hello there', { always: true, delayMs: 50 });
  const greetings = [sendFirstMeetingTurn(characterId), sendFirstMeetingTurn(characterId)];
  const [first, second] = await Promise.all(greetings);
  expect(texts(first ?? [])).toEqual(['oh. hello there']);
  expect(second).toBe(first);
  expect(await sendFirstMeetingTurn(characterId)).toEqual([]);
  expect(cloud.requests).toHaveLength(1);

  characterId = await newCompanion();
  const greeting = sendFirstMeetingTurn(characterId);
  await expect.poll(() => cloud.requests).toHaveLength(2);
  await send('hi');
  expect(await greeting).toEqual([]);
});
