import { EventEmitter, once } from 'node:events';
import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ChatMessage } from '#shared/chatMessage';
import { greetVoiceCall } from '../calls/greeting';
import { applyCallReport } from '../calls/registry';
import { saveCharacter } from '../companions/characters';
import { resetMemoryForCharacter } from '../companions/removal';
import { testCompanion } from '../companions/testCompanion';
import { appendMessage, readRecent } from '../history/transcript';
import { setAiBackendKind } from '../llm/backendKind';
import { scriptedCloud } from '../llm/scriptedCloud';
import type { ModelRequest } from '../models/types';
import { notesIn, paths } from '../profile/paths';
import { toBubble } from '../talk/bubble';
import { recordSpeechResult } from '../voice/speak/heard';
import {
  noteCutOff,
  observeVoiceLine,
  sendCompanionVoiceTurn,
  sendVoiceGreetingTurn,
  sendVoiceIdleTurn,
} from './callTurns';
import { sendChatMessage } from './chatTurn';
import { intoChat, onceConnected } from './deliver';
import { sendDesktopLineTurn } from './desktopLine';
import { consumeGoodbye } from './goodbyes';
import { latestRows } from './latestRows';
import { sendLaunchFailedTurn } from './launchFailed';
import { joinActivity } from './parts';
import { endTurn, isTurnRunning } from './turns';

const scripted = scriptedCloud();
let her: string;

beforeEach(async () => {
  await setAiBackendKind('cloud-proxy');
  her = (await saveCharacter(testCompanion())).id;
});

const asked = (n = -1) => scripted.cloud.requests.at(n)?.body as ModelRequest;
const latest = () => JSON.stringify(asked().messages.at(-1));
const quiet = () => ({
  characterId: her,
  id: 'a',
  quietSeconds: 9,
  peers: [],
  awaitingAnswer: false,
});
const texts = (rows: ChatMessage[]) => rows.map(({ text }) => text);

test('a called companion greets first, and knows the plan from last time', async () => {
  scripted.cloud.reply('Hey! How was the exam? Tell me everything.');
  const show = vi.fn();
  const greeting = { peers: [], plan: 'ask about the exam', deliver: intoChat(her, show) };
  const { messages, endCall } = await sendVoiceGreetingTurn(her, greeting);
  expect(messages).toMatchObject([
    { text: 'Hey! How was the exam?', voice: true },
    { text: 'Tell me everything.', voice: true },
  ]);
  expect(show.mock.calls).toEqual([
    [messages[0], { more: true }],
    [messages[1], { prev: 'Hey! How was the exam?' }],
  ]);
  expect(endCall).toBeUndefined();
  expect(latest()).toMatch(/pick up next time: \\"ask about the exam\\".*\[now: /s);
  expect(JSON.stringify(asked().system)).toMatch(/^\[\{"type":"text","text":"\[voice call\] /);
  expect(await readRecent(her, 9)).toEqual(messages);
});

test('a greeting that the user didn’t hear isn’t stored', async () => {
  scripted.cloud.reply('Hey! Is anybody there?');
  const show = vi.fn();
  const deliver = onceConnected(her, show, async (signal) => {
    await once(new EventEmitter(), 'connected', { signal });
  });
  const turn = sendVoiceGreetingTurn(her, { peers: [], deliver });
  await vi.waitFor(() => expect(show).toHaveBeenCalled());
  endTurn(her);
  expect(await turn).toEqual({ messages: [] });
  expect(await readRecent(her, 9)).toEqual([]);
});

test('a line that was typed on a call is answered in the chat if the user hangs up', async () => {
  let goOn = () => {};
  const until = new Promise<void>((resolve) => {
    goOn = resolve;
  });
  scripted.cloud.reply('It is the bread.', { pause: { afterWords: 1, until } });
  const line = { characterId: her, id: 'a', text: 'what smells so good', typed: true } as const;
  const answer = sendChatMessage({ ...line, voicePeers: [] }, () => {});
  await vi.waitFor(() => expect(isTurnRunning(her)).toBe(true));
  endTurn(her);
  goOn();
  expect((await answer).replies).toMatchObject([{ text: 'It is the bread.' }]);
});

test('after a new call, a companion first answers what the user typed before, then greets', async () => {
  scripted.cloud.reply('It is the bread.', { delayMs: 100 });
  const line = { characterId: her, id: 'a', text: 'what smells so good', typed: true } as const;
  const answer = sendChatMessage({ ...line, voicePeers: [] }, () => {});
  await vi.waitFor(() => expect(isTurnRunning(her)).toBe(true));
  scripted.cloud.reply('Hello again.');
  applyCallReport({ characterId: her, active: true, live: true });
  const greeting = greetVoiceCall(her, []);
  expect((await answer).replies).toMatchObject([{ text: 'It is the bread.' }]);
  expect((await greeting).messages).toMatchObject([{ text: 'Hello again.' }]);
});

test('companions on a call talk to each other, but not endlessly', async () => {
  await observeVoiceLine(her, 'player', 'hi you two');
  await observeVoiceLine(her, 'Juk', 'Is tea a soup?');
  const heard = {
    characterId: her,
    id: 'a',
    speakerName: 'Juk',
    peers: ['Juk', 'Oru'],
  };
  scripted.cloud.reply('(Juk, on the call): yes\nIt is <b>not</b>.');
  const show = vi.fn();
  const { messages } = await sendCompanionVoiceTurn({ ...heard, depth: 3 }, show);
  expect(texts(messages)).toEqual(['It is not.']);
  expect(show).toHaveBeenCalledExactlyOnceWith(messages[0], {});
  expect(latest()).not.toContain('let it breathe');
  expect(JSON.stringify(asked().system)).toContain('Juk and Oru (3 of you companions');
  scripted.cloud.reply('(stays quiet)');
  expect(await sendCompanionVoiceTurn({ ...heard, depth: 4 }, show)).toEqual({ messages: [] });
  expect(latest()).toContain('let it breathe');
  expect(texts(await readRecent(her, 9)).slice(0, 2)).toEqual([
    'hi you two',
    '(Juk, on the call): Is tea a soup?',
  ]);
});

test.each([
  ['Then the water.', 'cutting you off at "Then the water."'],
  ['', 'hearing nothing of what you said last'],
])('a companion interrupted after "%s" knows it when she speaks next', async (heard, note) => {
  await noteCutOff(her, heard);
  scripted.cloud.reply('Where was I?');
  await sendVoiceIdleTurn(quiet(), () => {});
  expect(JSON.stringify(asked().messages)).toContain(JSON.stringify(note).slice(1, -1));
});

test('a companion can end a quiet call, and leaves a plan for the next one', async () => {
  const input = { next_time: 'finish the roof', next_time_for_player: 'finish the roof' };
  const tools = [{ name: 'end_call', input: { ...input, next_time_game: 'Minecraft' } }];
  scripted.cloud.reply('Bye then!', { tools, delayMs: 50 });
  const silence = { ...quiet(), quietSeconds: 90.4 };
  const turn = sendVoiceIdleTurn(silence, () => {});
  expect(await sendVoiceIdleTurn(silence, () => {})).toEqual({ messages: [] });
  expect(await turn).toMatchObject({ messages: [{ text: 'Bye then!' }], endCall: true });
  expect(latest()).toContain('quiet for about 90 seconds');
  expect(await readFile(notesIn(paths.memoryDir(her)), 'utf8')).toContain(
    'Plan for next time in Minecraft: finish the roof',
  );
  expect(consumeGoodbye(her, 'call')).toEqual({
    plan: { line: 'Finish the roof', game: 'minecraft' },
  });
  expect(consumeGoodbye(her, 'call')).toBeNull();
});

test('a plan that didn’t fit into a goodbye isn’t saved in part', async () => {
  const tools = [{ name: 'end_call', input: { next_time: 'finish the' } }];
  scripted.cloud.reply('Bye then!', { tools, isCut: true });
  expect(await sendVoiceIdleTurn(quiet(), () => {})).toMatchObject({ endCall: true });
  expect(consumeGoodbye(her, 'call')).toBeNull();
  expect(existsSync(notesIn(paths.memoryDir(her)))).toBe(false);
});

test('a companion hangs up without a word after a goodbye', async () => {
  scripted.cloud.reply('', { tools: [{ name: 'end_call', input: {} }] });
  expect(await sendVoiceIdleTurn(quiet(), () => {})).toEqual({ messages: [], endCall: true });
});

test('a companion whose voice fails knows that the user reads her lines', async () => {
  const line = 'they read what you say';
  await recordSpeechResult(her, Promise.reject(new Error('no voice'))).catch(() => {});
  scripted.cloud.reply('Hey!');
  await sendVoiceGreetingTurn(her, { peers: [], deliver: intoChat(her) });
  expect(latest()).toContain(line);
  await recordSpeechResult(her, Promise.resolve());
  scripted.cloud.reply('Still there?');
  await sendVoiceIdleTurn(quiet(), () => {});
  expect(latest()).not.toContain(line);
});

test('the call learns why a greeting failed, but not what fails unasked', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  scripted.cloud.fail(401, undefined, { always: true });
  const greeting = sendVoiceGreetingTurn(her, { peers: [], deliver: intoChat(her) });
  await expect(greeting).rejects.toThrow('LLM_SIGNED_OUT');
  expect(await sendVoiceIdleTurn(quiet(), () => {})).toEqual({ messages: [] });
});

test('a companion who couldn’t join a game says why', async () => {
  await appendMessage(her, { id: 'a', role: 'user', text: 'come in', ts: 1 });
  scripted.cloud.reply('on my way', { delayMs: 50 });
  scripted.cloud.reply("couldn't get in.");
  const line = { characterId: her, id: 'b', text: 'are you there?' };
  const answer = sendChatMessage(line, () => {});
  await expect.poll(() => isTurnRunning(her)).toBe(true);
  const fail = (why: string) =>
    sendLaunchFailedTurn(her, { surface: 'chat', game: 'Minecraft', why });
  await fail('refused\nat line 3');
  expect(texts((await answer).replies)).toEqual(['on my way']);
  expect(texts(await readRecent(her, 2))).toEqual(['on my way', "couldn't get in"]);
  expect(latest()).toMatch(/just failed \(refused\)/);
  scripted.cloud.reply('not this world');
  await fail('FORGE_HOST_BLOCKED: it runs Forge.');
  expect(latest()).toContain('The reason: it runs Forge. Tell the player');

  scripted.cloud.reply(`well\n${'and then '.repeat(200)}`, { chunkMs: 10 });
  const excuse = fail('refused');
  await expect.poll(async () => texts(await readRecent(her, 1))).toEqual(['well']);
  await resetMemoryForCharacter(her);
  await excuse;
  expect(await readRecent(her, 9)).toEqual([]);
});

test('a companion on the desktop says one line, or stays silent', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const skipped: string[] = [];
  const onSkip = (reason: string) => skipped.push(reason);
  const line = { kind: 'poke', onSkip } as const;
  const room = { line: "You're in a cosy attic.", tools: [], news: () => 'They moved the mug.' };
  const leave = joinActivity(her, { surroundings: async () => room });
  vi.stubEnv('KEZ_FACEPACK_DIR', 'resources/facepacks');
  scripted.cloud.reply('[laugh] hey, that tickles', { delayMs: 50 });
  const turn = sendDesktopLineTurn(her, line);
  await sendDesktopLineTurn(her, line);
  expect(await turn).toEqual({ text: 'hey, that tickles', face: 'laugh' });
  expect(await readRecent(her, 9)).toMatchObject([{ desktop: true }]);
  expect(latest()).toMatch(/they just clicked you there.*They moved the mug\./s);
  scripted.cloud.reply('(silence)');
  await sendDesktopLineTurn(her, { ...line, kind: 'idle' });
  scripted.cloud.fail(400);
  await sendDesktopLineTurn(her, line);
  leave();
  await sendDesktopLineTurn(her, line);
  expect(skipped).toEqual(['busy', 'silence', 'error', 'no_room']);
});

test('the lines in a call’s prompt advance in steps of 40', () => {
  const rows = (count: number) =>
    Array.from({ length: count }, (_, i) => ({ id: `${i + 1}`, role: 'user' }) as ChatMessage);
  const firstOf = (count: number, base = 0) => latestRows(rows(count), base)[0]?.id;
  expect([40, 79, 80, 119, 120].map((count) => firstOf(count))).toEqual([
    '1',
    '1',
    '41',
    '41',
    '81',
  ]);
  expect(firstOf(70, 30)).toBe('11');
});

test.each([
  ['*silence*', ''],
  ['[says nothing]', ''],
  ['(沉默)', ''],
  ['(silence) ok', 'ok'],
  ['silence is golden.', 'silence is golden.'],
  ['Note to self: likes tea', ''],
  ['(Juk, on the call): hi', ''],
])('%s is spoken as "%s"', (line, spoken) => {
  expect(toBubble(line, 'spoken')).toBe(spoken);
});
