import { mkdir, writeFile } from 'node:fs/promises';
import { beforeEach, expect, test, vi } from 'vitest';
import { greetVoiceCall } from '../calls/greeting';
import { applyCallReport } from '../calls/registry';
import { getCharacter, saveCharacter } from '../companions/characters';
import { removeForUser, resetMemoryForCharacter } from '../companions/removal';
import { testCompanion } from '../companions/testCompanion';
import { maybeCompactChatMemory } from '../history/memoryCompaction';
import { readRecent } from '../history/transcript';
import { setAiBackendKind } from '../llm/backendKind';
import { scriptedCloud } from '../llm/scriptedCloud';
import type { ModelRequest } from '../models/types';
import { noteScopeChanged, withScopedTurn } from '../profile/barrier';
import { notesIn, paths } from '../profile/paths';
import { endStage } from '../service/endings';
import { nextStepMemoryLine } from '../talk/planLine';
import { observeVoiceLine } from './callTurns';
import { sendChatMessage } from './chatTurn';
import { intoChat } from './deliver';
import { keepInMemory } from './memory';
import { readOpenPlan } from './nextStep/ledger';
import { joinActivity } from './parts';
import { speak } from './speak';
import type { Surroundings } from './surroundings';
import type { ChatTool } from './tools/tool';
import { runTurn } from './turns';

// A made-up game, in which the two put noughts and crosses on nine fields.

const scripted = scriptedCloud();
let her: string;
const crosses: number[] = [];
const overheard = vi.fn();

const mark: ChatTool = {
  definition: { name: 'mark', input_schema: { type: 'object' } },
  endsTurn: true,
  run: async ({ field }) => {
    crosses.push(Number(field));
    return 'Done.';
  },
};

const atTheBoard: Surroundings = {
  line: 'You and the player play noughts and crosses.',
  tools: [],
  news: () => 'They have the middle.',
};

const join = () =>
  joinActivity(her, {
    game: 'noughts and crosses',
    surroundings: async () => atTheBoard,
    // A number is a move, which the companion answers with her own. Anything else is talk.
    answerLine: async ({ characterId, text }, keep) => {
      if (!/^[1-9]$/.test(text)) return null;
      const note = `[They took field ${text}.]`;
      const occasion = { keepLine: keep, note, tools: [mark], deliver: intoChat(characterId) };
      const { messages } = await runTurn(characterId, (signal) =>
        speak({ ...occasion, characterId, surface: 'chat' }, signal),
      );
      return { replies: messages };
    },
    observeLine: overheard,
    greetCaller: () => true,
  });

beforeEach(async () => {
  await setAiBackendKind('cloud-proxy');
  her = (await saveCharacter(testCompanion())).id;
});

const say = async (text: string) => {
  const line = { characterId: her, id: crypto.randomUUID(), text };
  const { replies, routed } = await sendChatMessage(line, () => {});
  return [...replies.map((row) => row.text), ...(routed ? ['(in the game)'] : [])];
};
const asked = () => JSON.stringify(scripted.cloud.requests.at(-1)?.body as ModelRequest);

test('a running game can answer a line first, and describes itself in the prompt', async () => {
  const leave = join();
  scripted.cloud.reply('ha, got you', { tools: [{ name: 'mark', input: { field: 3 } }] });
  expect(await say('5')).toEqual(['ha, got you', '(in the game)']);
  expect(crosses).toEqual([3]);
  expect(asked()).toMatch(/They took field 5.*They have the middle/);

  scripted.cloud.reply('a good one');
  expect(await say('how was your day?')).toEqual(['a good one']);
  expect(asked()).toMatch(/You and the player play noughts and crosses/);
  expect(asked()).not.toMatch(/no games to join|"name":"mark"/);
  const rows = await readRecent(her, 9);
  expect(rows.map(({ text }) => text)).toEqual([
    '5',
    'ha, got you',
    'how was your day?',
    'a good one',
  ]);
  expect((await getCharacter(her))?.last_chatted).toBeDefined();

  await observeVoiceLine(her, 'Juk', 'who is winning?');
  expect(overheard).toHaveBeenCalledWith('Juk', 'who is winning?');
  await keepInMemory(her, nextStepMemoryLine('a rematch', null));
  expect(await greetVoiceCall(her, [])).toEqual({ messages: [] });
  expect(scripted.cloud.requests).toHaveLength(2);
  // The companion hasn't brought it up yet.
  expect(await readOpenPlan(paths.memoryDir(her))).toMatchObject({ step: 'a rematch' });
  leave();
  scripted.cloud.reply('five what?');
  expect(await say('5')).toEqual(['five what?']);
  expect(asked()).not.toContain('You and the player play noughts and crosses');
});

test('available games are offered to the companion unless she is already playing', async () => {
  const line = 'Noughts and crosses can begin at once.';
  const withdraw = joinActivity(null, { offers: async () => ({ line, tools: [mark] }) });
  scripted.cloud.reply('let us play', { always: true });
  await say('what now?');
  expect(asked()).toMatch(/can begin at once.*"name":"mark"/);
  expect(asked()).not.toContain('no games to join');
  const leave = join();
  await say('and now?');
  expect(asked()).not.toContain('can begin at once');
  leave();
  withdraw();
});

test('the companion says so if a tool fails', async () => {
  const broken: ChatTool = { ...mark, run: () => Promise.reject(new Error('no chalk')) };
  const withdraw = joinActivity(null, { offers: async () => ({ line: '', tools: [broken] }) });
  scripted.cloud.reply('', { tools: [{ name: 'mark', input: { field: 1 } }] });
  scripted.cloud.reply('it will not write');
  expect(await say('you begin')).toEqual(['it will not write']);
  expect(asked()).toContain('mark failed. Tell the player it did not work right now.');
  withdraw();
});

test('the companion still answers if a game fails or starts in another account', async () => {
  const fails = () => {
    throw new Error('the board fell down');
  };
  const leave = joinActivity(her, {
    surroundings: async () => fails(),
    observeLine: fails,
    greetCaller: fails,
  });
  scripted.cloud.reply('hello', { always: true });
  expect(await say('hi')).toEqual(['hello']);
  await observeVoiceLine(her, 'Juk', 'what was that noise?');
  expect((await readRecent(her, 1))[0]?.text).toContain('what was that noise?');
  applyCallReport({ characterId: her, active: true, live: true });
  expect((await greetVoiceCall(her, [])).messages).toHaveLength(1);
  leave();

  const end = joinActivity(her, { answerLine: async () => fails() });
  await expect(say('your turn')).rejects.toThrow('the board fell down');
  end();
  expect((await readRecent(her, 1))[0]?.text).toBe('your turn');

  await withScopedTurn(async () => {
    noteScopeChanged();
    join();
  });
  await removeForUser(her);
});

test('a companion in an activity can’t be deleted or lose her notes until it ends', async () => {
  await mkdir(paths.memoryDir(her), { recursive: true });
  const note = `- [2025-05-01T09:00:00.000Z] ${'likes tea. '.repeat(90)}`;
  await writeFile(notesIn(paths.memoryDir(her)), Array(40).fill(note).join('\n'));
  join();
  await maybeCompactChatMemory(her);
  await expect(resetMemoryForCharacter(her)).rejects.toThrow('Stop first');
  await expect(removeForUser(her)).rejects.toThrow('Stop first');
  expect(scripted.cloud.requests).toEqual([]);

  await endStage('bots', 'account_switch', 1000);
  scripted.cloud.reply(`- [1 May 2025] ${'likes tea. '.repeat(200)}`, { always: true });
  expect(await maybeCompactChatMemory(her)).toBe(true);
  await removeForUser(her);
});
