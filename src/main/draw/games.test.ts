import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { ChatPush } from '#shared/chatTurn';
import { DECLINED_LINE } from '#shared/declined';
import type { DrawGameState, DrawStroke } from '#shared/draw/state';
import { IpcChannel } from '#shared/ipc/contract';
import { type CloudRequest, isLine } from '../../../dev/cloud/script';
import { applyCallReport } from '../calls/registry';
import { saveCharacter } from '../companions/characters';
import { isPlaying } from '../companions/playing';
import { testCompanion } from '../companions/testCompanion';
import { loadConfig, updateConfig } from '../config/store';
import { sendChatMessage } from '../conversation/chatTurn';
import { readRecent } from '../history/transcript';
import { setAiBackendKind } from '../llm/backendKind';
import { scriptedCloud } from '../llm/scriptedCloud';
import { endStage } from '../service/endings';
import { pushTo } from '../windows/push';
import { drawState, endDraw, gameOf, openDraw, receiveSnapshot, startDraw } from './games';

vi.mock('../windows/push');

const scripted = scriptedCloud();
let her: string;

/** A page that shows a picture whenever it is asked. */
function showPage(): void {
  let shown = 0;
  vi.mocked(pushTo).mockImplementation((...[, channel, payload]: unknown[]) => {
    if (channel !== IpcChannel.draw.snapshotRequest) return;
    const { requestId } = payload as { requestId: string };
    const picture = Buffer.from(`picture ${shown++}`).toString('base64');
    setImmediate(() => receiveSnapshot(requestId, `data:image/png;base64,${picture}`));
  });
}

beforeEach(async () => {
  vi.mocked(pushTo).mockClear();
  await setAiBackendKind('cloud-proxy');
  await updateConfig((config) => ({ ...config, preferred_name: 'Sam', draw_intro_done: true }));
  her = (await saveCharacter(testCompanion())).id;
  showPage();
});
// Ends the log of each session before its folder is deleted.
afterEach(() => endStage('sessions', 'account_switch', 5000));

const state = () => drawState(her) as DrawGameState;
const chatLines = () => state().chat.map(({ text }) => text);
const asked = () => JSON.stringify(scripted.cloud.requests.at(-1)?.body);
const line = (id: string): DrawStroke => ({
  id,
  points: [
    { x: 10, y: 10 },
    { x: 1200, y: 90 },
  ],
});
const drawLines = (...ids: string[]) => {
  for (const id of ids) gameOf(her)?.addStroke(line(id));
};

test('the companion looks at the user’s drawing, guesses aloud, and wins with the right word', async () => {
  await startDraw(her, 2);
  expect(state()).toMatchObject({ phase: 'pick', round: 1, drawer: 'player', word: null });
  const [word = ''] = state().wordChoices;
  expect(state().wordChoices).toHaveLength(3);
  gameOf(her)?.pickWord('something else');
  expect(state().phase).toBe('pick');
  gameOf(her)?.pickWord(word);
  expect(state()).toMatchObject({ phase: 'drawing', word });

  gameOf(her)?.handlePlayerLine(`it is a ${word}`);
  expect(chatLines().at(-1)).toBe("You can't type this word! You're drawing it, not guessing it.");
  scripted.cloud.reply('[game] I win\n**a very long snake?**');
  drawLines('a', 'b', 'c');
  expect(state().strokes[0]?.points[1]).toEqual({ x: 1000, y: 90 });
  await vi.waitFor(() => expect(chatLines().at(-1)).toBe('a very long snake?'));
  expect(asked()).toMatch(/"type":"image".*YOUR TURN TO GUESS/);
  expect(asked()).not.toContain(`"${word}"`);

  scripted.cloud.reply(`oh, ${word.toUpperCase()}!`);
  scripted.cloud.reply('too easy');
  gameOf(her)?.handlePlayerLine('look again');
  await vi.waitFor(() => expect(state().phase).toBe('turn-end'), 15_000);
  expect(state().scores).toEqual({ player: 0, ai: 1 });
  expect(state().chat.find(({ correct }) => correct)?.correctRange).toEqual({
    start: 4,
    end: 4 + word.length,
  });
  await vi.waitFor(() => expect(chatLines().at(-1)).toBe('too easy'));
  await endDraw(her);
  expect((await readRecent(her, 1))[0]?.text).toBe('You and Mira played Draw! for a few seconds.');
});

test('the companion draws her word without saying it, and hears the guesses', async () => {
  await updateConfig((config) => ({ ...config, draw_intro_done: undefined }));
  expect(await openDraw(her)).toMatchObject({ phase: 'setup', rounds: 1, intro: true });
  const pen = (intent: string) => ({
    name: 'pen',
    input: { intent, points: line('').points, style: 'straight', closed: false },
  });
  scripted.cloud.reply('behold', { tools: [pen('a roof'), pen('a wall')] });
  scripted.cloud.reply('done');
  await startDraw(her, 5);
  const word = () => gameOf(her)?.word ?? '';
  expect(state()).toMatchObject({ phase: 'drawing', drawer: 'ai', word: null, rounds: 1 });
  await vi.waitFor(() => expect(chatLines().at(-1)).toBe('done'));
  expect(state().strokes).toHaveLength(2);
  const strokes = vi
    .mocked(pushTo)
    .mock.calls.filter(([, channel]) => channel === IpcChannel.draw.aiStroke);
  expect(strokes).toHaveLength(2);

  scripted.cloud.reply(`it is a ${word()}, obviously\nwarmer`);
  const guess = { characterId: her, id: crypto.randomUUID(), text: 'hello' };
  expect(await sendChatMessage(guess, () => {})).toMatchObject({ replies: [], routed: true });
  expect(await readRecent(her, 1)).toMatchObject([{ text: 'hello', inGame: true }]);
  await vi.waitFor(() => expect(chatLines().at(-1)).toContain("can't type this word"));
  expect(chatLines().slice(-3, -1)).toEqual(['hello', 'warmer']);
  expect(asked()).toMatch(/Sam says: ..hello.*NONE of them is it/);

  scripted.cloud.reply('(silence)');
  gameOf(her)?.handlePlayerLine(`a ${word()}s?`);
  expect(state()).toMatchObject({ phase: 'turn-end', scores: { player: 1, ai: 0 } });
  await vi.waitFor(async () => expect((await loadConfig()).draw_intro_done).toBe(true));
  expect(chatLines().at(-1)).toContain('Sam got it.');
});

test('a companion learns of strokes that aren’t on the page, and may write points as text', async () => {
  await updateConfig((config) => ({ ...config, draw_intro_done: undefined }));
  const pen = (points: unknown) => ({
    name: 'pen',
    input: { intent: 'a roof', points, style: 'straight', closed: 'false' },
  });
  const { points } = line('');
  scripted.cloud.reply('', {
    tools: [pen(JSON.stringify(points)), pen(points.map(({ x, y }) => [x, y])), pen('a roof')],
  });
  scripted.cloud.reply('done');
  await startDraw(her, 1);
  await vi.waitFor(() => expect(chatLines().at(-1)).toBe('done'));
  expect(state().strokes).toHaveLength(2);
  expect(asked()).toMatch(/"content":"drawn".*"content":"drawn".*"content":"NOT drawn/);
});

test('empty replies of the companion are left out of the next prompt', async () => {
  await updateConfig((config) => ({ ...config, draw_intro_done: undefined }));
  const input = { intent: 'a roof', points: line('').points, style: 'straight', closed: false };
  scripted.cloud.reply('', { tools: [{ name: 'pen', input }] });
  scripted.cloud.reply('');
  await startDraw(her, 1);
  await vi.waitFor(() => expect(scripted.cloud.requests).toHaveLength(2));
  scripted.cloud.reply('colder');
  gameOf(her)?.handlePlayerLine('a zeppelin?');
  await vi.waitFor(() => expect(chatLines().at(-1)).toBe('colder'));
  expect(asked()).not.toContain('"content":[]');
});

test('a companion counts as playing only after the game has begun', async () => {
  await openDraw(her);
  expect(isPlaying(her)).toBe(false);
  await startDraw(her, 1);
  expect(isPlaying(her)).toBe(true);
});

test('a drawing game that never began leaves no message', async () => {
  await Promise.all([openDraw(her), endDraw(her)]);
  await endDraw(her);
  expect(drawState(her)).toBeNull();
  expect(await readRecent(her, 1)).toEqual([]);
});

test('leaving while a drawing game starts cancels it', async () => {
  await openDraw(her);
  const starting = startDraw(her, 3);
  await endDraw(her);
  await expect(starting).rejects.toThrow('DRAW_ENDED');
  expect(drawState(her)).toBeNull();
});

test('a failed reply is shown once and retried, and a user without a name is "the player"', async () => {
  await updateConfig((config) => ({
    ...config,
    preferred_name: '',
    ui_language: 'ru',
    draw_intro_done: undefined,
  }));
  // The client tries twice to reach the service.
  scripted.cloud.refuse();
  scripted.cloud.refuse();
  scripted.cloud.fail(400);
  await startDraw(her, 1);
  const text = expect.stringMatching(/^OUT_OF_REACH: /);
  await vi.waitFor(() => expect(state().chat.at(-1)).toMatchObject({ failed: true, text }));
  expect(chatLines()[0]).toBe('Раунд 1 из 1. Рисует Mira. Отвечай по-английски.');
  expect(asked()).toMatch(/the player guesses.*They have to name it in ENGLISH/);
  gameOf(her)?.handlePlayerLine('hello?');
  await vi.waitFor(() => expect(asked()).toMatch(/the player says: ..hello.*canvas is BLANK/));
  await vi.waitFor(() => expect(state().chat.filter(({ failed }) => failed)).toHaveLength(1));
});

test('the companion answers, but doesn’t guess, while she can’t see the drawing', async () => {
  vi.mocked(pushTo).mockImplementation((...[, channel, payload]: unknown[]) => {
    if (channel !== IpcChannel.draw.snapshotRequest) return;
    receiveSnapshot((payload as { requestId: string }).requestId, '');
  });
  await startDraw(her, 1);
  gameOf(her)?.pickWord(state().wordChoices[0] ?? '');
  drawLines('a');
  // She may take a note first.
  const tools = [{ name: 'remember', input: { text: 'Sam is slow' } }];
  scripted.cloud.reply('', { tools });
  scripted.cloud.reply('take your time');
  gameOf(her)?.handlePlayerLine('one moment');
  await vi.waitFor(() => expect(chatLines().at(-1)).toBe('take your time'));
  expect(asked()).toContain("You can't see Sam's canvas just now");
});

test('what the user writes after a turn is answered in the next one, or before the gallery', async () => {
  await updateConfig((config) => ({ ...config, draw_intro_done: undefined }));
  scripted.cloud.reply('(silence)', { always: true });
  await startDraw(her, 1);
  gameOf(her)?.handlePlayerLine(gameOf(her)?.word ?? '');
  gameOf(her)?.handlePlayerLine('are you sad now?');
  await vi.waitFor(() => expect(state().phase).toBe('pick'), 60_000);
  scripted.cloud.reply('a little');
  gameOf(her)?.pickWord(state().wordChoices[0] ?? '');
  await vi.waitFor(() => expect(chatLines().at(-1)).toBe('a little'));
  expect(asked()).toMatch(/Sam just said: ..are you sad now/);

  const isAbout = (text: string) => (request: CloudRequest) =>
    isLine(request) && JSON.stringify(request.body).includes(text);
  scripted.cloud.reply('anytime', { when: isAbout('can we play again') });
  gameOf(her)?.checkGuess('ai', gameOf(her)?.word ?? '');
  gameOf(her)?.handlePlayerLine('can we play again?');
  await vi.waitFor(() => expect(chatLines().at(-1)).toBe('anytime'), 60_000);
  expect(state().phase).toBe('turn-end');
  await vi.waitFor(() => expect(state().phase).toBe('gallery'), 60_000);
});

test('on a call, the user hears why their line gets no answer', async () => {
  applyCallReport({ characterId: her, active: true, live: true });
  onTestFinished(() => void applyCallReport({ characterId: her, active: false }));
  await startDraw(her, 1);
  gameOf(her)?.pickWord(state().wordChoices[0] ?? '');
  scripted.cloud.block('poison');
  gameOf(her)?.handlePlayerLine('i have the poison here');
  // Comparing whole pushes in each attempt would take longer than the pause between them.
  const said = () =>
    vi
      .mocked(pushTo)
      .mock.calls.flatMap(([, channel, push]) =>
        channel === IpcChannel.chat.message ? (push as ChatPush).message : [],
      );
  await vi.waitFor(() => expect(said()).toMatchObject([{ text: DECLINED_LINE, voice: true }]));
});
