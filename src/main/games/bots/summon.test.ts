import { mkdir, readFile, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { isWritten } from '#shared/chatMessage';
import type { ChatLine } from '#shared/chatTurn';
import type { UserConfig } from '#shared/config';
import type { FromBot } from '#shared/games/botMessages';
import { IpcChannel } from '#shared/ipc/contract';
import type { BotStatus, LogBatch } from '#shared/ipc/games/bots';
import { parseObjectText } from '#shared/json';
import { greetVoiceCall } from '../../calls/greeting';
import { applyCallReport, closeAllCalls } from '../../calls/registry';
import { getCharacter, saveCharacter } from '../../companions/characters';
import { isPlaying } from '../../companions/playing';
import { testCompanion } from '../../companions/testCompanion';
import { loadConfig, updateConfig } from '../../config/store';
import { observeVoiceLine } from '../../conversation/callTurns';
import { sendChatMessage } from '../../conversation/chatTurn';
import { readRecent } from '../../history/transcript';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { notesIn, paths } from '../../profile/paths';
import { captureDiagnosticThrottled } from '../../telemetry/analytics';
import { pushTo } from '../../windows/push';
import { snapshotOf } from '../dashboards';
import { type GameModule, registerGameModule } from '../modules';
import { ensurePack } from '../packs/packs';
import { botStatuses } from '../statuses';
import { blockedAutoSummon } from '../summonBlocks';
import { type BotScript, testGame } from '../testGame';
import { aboutCompanion } from './initMessage';
import { sendKezChat, setGamePaused } from './messagesToBot';
import { stop, summon } from './summon';

vi.mock('../packs/packs', { spy: true });
vi.mock('../../windows/push', { spy: true });
vi.mock('../../telemetry/analytics', { spy: true });

scriptedCloud();
const mira = testCompanion({ name: 'Mira' });

beforeEach(async () => {
  vi.stubEnv('KEZ_BOT', join(import.meta.dirname, '../../../../dev/scriptedBot.mjs'));
  vi.mocked(pushTo).mockClear();
  vi.mocked(captureDiagnosticThrottled).mockClear();
  await updateConfig((config) => ({
    ...config,
    preferred_name: 'Sam',
    ai_backend_kind: 'cloud-proxy',
  }));
  await saveCharacter(mira);
});
afterEach(async () => {
  vi.useRealTimers();
  await stop();
  await vi.waitFor(() => expect(botsRunning()).toEqual([]));
  expect(isPlaying(mira.id)).toBe(false);
});

const botsRunning = () =>
  process.getActiveResourcesInfo().filter((resource) => resource === 'ProcessWrap');

const open = (script?: BotScript, fields?: Partial<GameModule>) =>
  registerGameModule(testGame(script, fields));
const play = (id = mira.id) => summon(id, 'stardew');
const say = (text: string) => sendKezChat(mira.id, { from: 'Sam', text, voice: false });

const pushed = <T>(channel: string) =>
  vi.mocked(pushTo).mock.calls.flatMap(([, to, payload]) => (to === channel ? [payload as T] : []));

/** The messages of this type that bots have received. */
const heard = (type: string) =>
  pushed<LogBatch>(IpcChannel.bot.logBatch)
    .flatMap(({ entries }) => entries)
    .map(({ message }) => parseObjectText(message.split('[heard] ')[1] ?? ''))
    .filter((message) => message?.type === type);

/** The statuses that the page received, in one word each. */
const statuses = () =>
  pushed<BotStatus>(IpcChannel.bot.status).map(
    ({ kind, stage, error, endReason }) => error ?? stage ?? endReason ?? kind,
  );
const reported = () =>
  vi
    .mocked(captureDiagnosticThrottled)
    .mock.calls.map(([, , props]) => [props.summon_phase, props.error_class]);

test('a companion joins a game, answers there, and leaves', async () => {
  open({ enough: [{ type: 'error', error: 'RATE_LIMITED', transient: true }] });
  await play();
  await play();
  expect(statuses()).toEqual(['starting', 'joining', 'online']);
  expect(say('hello')).toBe(true);
  const lines = async () => (await readRecent(mira.id, 5)).map(({ text }) => text);
  await vi.waitFor(async () => expect(await lines()).toEqual(['you said: hello']));
  expect(setGamePaused(mira.id, true)).toBe(true);
  expect(botStatuses()).toMatchObject([{ kind: 'online', paused: true, mode: 'proactive' }]);
  await expect(summon(mira.id, 'minecraft')).rejects.toThrow('IN_ANOTHER_GAME');
  say('enough');
  const limited = { error: 'RATE_LIMITED', transient: true, paused: true };
  await vi.waitFor(() => expect(botStatuses()).toMatchObject([limited]));
  setGamePaused(mira.id, false);
  expect(botStatuses()).toMatchObject([{ kind: 'online', error: 'RATE_LIMITED', paused: false }]);

  await stop(mira.id);
  expect(statuses().slice(3)).toEqual(['online', 'RATE_LIMITED', 'RATE_LIMITED', 'user_stop']);
  expect(say('still there?')).toBe(false);
  expect((await getCharacter(mira.id))?.playtime_ms).toBeGreaterThan(0);
  expect((await getCharacter(mira.id))?.last_launched).not.toBeNull();
  expect((await loadConfig()).total_playtime_ms).toBeGreaterThan(0);
  expect(reported()).toEqual([]);
});

test('a bot can store notes, end the call, and get answers to its requests', async () => {
  const tooLong = 'mend\nthe fence'.padEnd(500, '!');
  const script: BotScript = {
    now: [
      { type: 'note', text: 'built a coop' },
      { type: 'note', text: 'lost a hen' },
      { type: 'goals', goals: [{ at: 1000, text: tooLong }] },
      { type: 'world', kept: { coop: [3, 4] } },
      { type: 'call-end' },
      { type: 'dst-listen', port: 1, token: '12345678', respawn: true },
    ],
  };
  open(script, { getJoinTarget: () => ({ label: '§aAcorn Farm\n# RULES', script }) });
  await play();
  say('now');
  await vi.waitFor(() =>
    expect(heard('dst-respawn-offer')).toMatchObject([{ ok: false, reason: 'no_world' }]),
  );
  expect(pushed(IpcChannel.voice.callEnded)).toEqual([{ characterId: mira.id }]);
  await stop();
  expect(await readFile(notesIn(paths.memoryDir(mira.id)), 'utf8')).toMatch(
    /## World 1 — Acorn Farm # RULES \(Stardew Valley\)\n.* built a coop\n.* lost a hen\n$/,
  );
  const { goals } = await aboutCompanion(mira.id, 'stardew');
  expect(goals).toEqual([{ at: 1000, text: tooLong.replace('\n', ' ').slice(0, 300) }]);
  await play();
  await vi.waitFor(() => expect(heard('init')[1]).toMatchObject({ keptOfWorld: { coop: [3, 4] } }));
});

test('lines to a companion in a game go there, and her answers to the chat or the call', async () => {
  open({
    'voice-call-greet': [{ type: 'chat', text: 'hey, found iron' }],
    'how much?': [{ type: 'chat', text: 'two bars', typed: true }],
  });
  await play();
  const write = (text: string, more: Partial<ChatLine> = {}) =>
    sendChatMessage({ characterId: mira.id, id: crypto.randomUUID(), text, ...more }, () => {});
  const rows = async () =>
    (await readRecent(mira.id, 9)).map(({ text, voice }) => [text, voice ?? false]);

  expect(await write('hello')).toEqual({ replies: [], routed: true });
  await vi.waitFor(async () => expect(await rows()).toHaveLength(2));
  applyCallReport({ characterId: mira.id, active: true, live: true });
  expect(await greetVoiceCall(mira.id, [])).toEqual({ messages: [] });
  await vi.waitFor(async () => expect(await rows()).toHaveLength(3));
  await write('wait', { voicePeers: [], interrupted: { line: 'I think that' } });
  await vi.waitFor(async () =>
    expect(await rows()).toEqual([
      ['hello', false],
      ['you said: hello', false],
      ['hey, found iron', true],
      ['wait', true],
      ['you said: wait', true],
    ]),
  );
  await write('how much?', { voicePeers: [], typed: true });
  await vi.waitFor(async () => expect(await rows()).toHaveLength(7));
  closeAllCalls();
  await vi.waitFor(() => expect(heard('voice-call')).toHaveLength(2));
  expect(heard('kez-chat')).toMatchObject([
    { from: 'Sam', text: 'hello', voice: false },
    { text: 'wait', voice: true, interrupted: true, cutLine: 'I think that' },
    { text: 'how much?', voice: false },
  ]);
  // The chat keeps what was typed on the call, and its answer.
  const kept = (await readRecent(mira.id, 9)).filter(isWritten).map(({ text }) => text);
  expect(kept).toEqual(['hello', 'you said: hello', 'how much?', 'two bars']);
});

test('companions who have heard each other in a game aren’t told again on the call', async () => {
  const juna = testCompanion({ name: 'Juna' });
  await saveCharacter(juna);
  open({ now: [{ type: 'chat', text: 'Look. A frog!', inGame: true }] });
  await Promise.all([play(), play(juna.id)]);
  say('now');
  await vi.waitFor(async () => expect(await readRecent(mira.id, 1)).toHaveLength(1));
  await observeVoiceLine(juna.id, 'Mira', 'A frog!');
  await observeVoiceLine(juna.id, 'Mira', 'Only the two of us know that.');
  await observeVoiceLine(juna.id, 'player', 'A frog!');
  await vi.waitFor(() => expect(heard('kez-chat-observe')).toHaveLength(2));
  expect(heard('kez-chat-observe')).toMatchObject([
    { text: 'Only the two of us know that.' },
    { from: 'player', text: 'A frog!' },
  ]);
});

test('the dashboard shows the latest valid state while the companion plays', async () => {
  const shows = (snapshot: object): FromBot => ({ type: 'dashboard', snapshot });
  open({
    now: [
      shows({ ts: 1, day: 3 }),
      shows({ ts: 2, activity: 'x'.repeat(121) }),
      shows({ ts: 3, map: 'x'.repeat(70_000) }),
    ],
  });
  await play();
  say('now');
  const snapshot = { characterId: mira.id, game: 'stardew', ts: 1, activity: 'idle', day: 3 };
  await vi.waitFor(() => expect(snapshotOf(mira.id)).toMatchObject(snapshot));
  await stop(mira.id);
  expect(pushed(IpcChannel.gamedash.snapshot)).toMatchObject([snapshot]);
  expect(snapshotOf(mira.id)).toBeNull();
});

test.each<[string, string, BotScript]>([
  [
    'names the reason',
    'MODDED_HOST_REJECTED',
    {
      init: [
        { type: 'init-ack' },
        { type: 'error', error: 'MODDED_HOST_REJECTED', message: 'needs mods' },
      ],
    },
  ],
  ['crashes', 'BOT_CRASH', { init: ['crash'] }],
  ['ends without an error', 'BOT_CRASH', { init: ['exit'] }],
])('a bot that %s while joining reports the reason, and ends', async (_does, code, script) => {
  open(script);
  await expect(play()).rejects.toThrow(code);
  await stop();
  expect(statuses().at(-1)).toBe(code);
  await vi.waitFor(() => expect(reported()).toHaveLength(1));
  open();
  await play();
  expect(botStatuses()).toMatchObject([{ kind: 'online' }]);
});

test.each<[string, string, BotScript]>([
  ['come up', 'boot_timeout', { init: [] }],
  ['get into the world', 'ready_timeout', { init: [{ type: 'init-ack' }] }],
])("a bot that doesn't %s in time is ended", async (_does, phase, script) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  open(script, { explainLate: () => ({ error: 'MODDED_HOST_REJECTED', message: 'mods' }) });
  const playing = play();
  const failed = expect(playing).rejects.toThrow();
  await vi.waitFor(() => expect(botsRunning()).toHaveLength(1));
  if (phase === 'ready_timeout') await vi.waitFor(() => expect(statuses()).toContain('joining'));
  await vi.advanceTimersByTimeAsync(90_000);
  vi.useRealTimers();
  await failed;
  await stop();
  const code = phase === 'boot_timeout' ? 'BOT_START_TIMEOUT' : 'MODDED_HOST_REJECTED';
  await vi.waitFor(() => expect(reported()).toEqual([[phase, code]]));
  expect(statuses().at(-1)).toBe(code);
});

test.each<[string, string[], BotScript]>([
  ['crashes', ['BOT_CRASH'], { now: ['crash'] }],
  ['ends', ['bot_exit'], { now: ['exit'] }],
  ['says goodbye', ['companion_quit'], { now: [{ type: 'summon-stopped', reason: 'quit' }] }],
  ['loses its key', ['INVALID_API_KEY'], { now: [{ type: 'error', error: 'INVALID_API_KEY' }] }],
  [
    'sees the world close',
    ['world_closed'],
    { now: [{ type: 'error', error: 'LAN_NOT_OPEN', endReason: 'world_closed' }] },
  ],
  [
    'has a temporary error',
    ['RATE_LIMITED', 'connecting', 'RATE_LIMITED', 'online'],
    {
      now: [
        { type: 'error', error: 'RATE_LIMITED', transient: true },
        { type: 'disconnected' },
        { type: 'connected' },
        { type: 'model-answers' },
      ],
    },
  ],
])('a bot that %s during a game sets the matching status', async (_does, then, script) => {
  open(script);
  await play();
  say('now');
  await vi.waitFor(() => expect(statuses().slice(3)).toEqual(then));
  await vi.waitFor(() => expect(isPlaying(mira.id)).toBe(then.length > 1));
});

test('a bot that hangs is killed, and reported as a crash', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  open({ now: ['hang'] });
  await play();
  say('now');
  await vi.waitFor(() => {
    vi.advanceTimersByTime(5000);
    expect(statuses().at(-1)).toBe('BOT_CRASH');
  });
  await vi.waitFor(() => expect(botsRunning()).toEqual([]));
  await vi.waitFor(() => expect(reported()).toEqual([['mid_session', 'BOT_CRASH']]));
});

test('a companion who was cancelled or is still leaving can join again', async () => {
  open({ stop: [300, 'exit'] });
  vi.mocked(ensurePack).mockReturnValueOnce(new Promise(() => {}));
  const first = expect(play()).rejects.toThrow('SUMMON_CANCELLED');
  await vi.waitFor(() => expect(statuses()).toEqual(['starting']));
  void stop(mira.id, 'companion_quit');
  await play();
  await first;
  void stop(mira.id);
  await play();
  // Between two summons, the page must not show the companion as gone.
  const again = ['starting', 'starting', 'joining', 'online'];
  expect(statuses()).toEqual(['starting', ...again, ...again]);
  expect(reported()).toEqual([]);
});

test('a companion cancelled before joining doesn’t appear in the world', async () => {
  const setSummonOffer = vi.fn(async () => ({ ok: true }));
  open({ init: [{ type: 'dst-listen', port: 1, token: '12345678' }] }, { setSummonOffer });
  const playing = expect(play()).rejects.toThrow('SUMMON_CANCELLED');
  await vi.waitFor(() => expect(setSummonOffer).toHaveBeenCalled());
  await stop(mira.id);
  await playing;
  expect(setSummonOffer).toHaveBeenLastCalledWith(mira.id, null);
});

test('a companion can join again even if her playtime couldn’t be saved', async () => {
  open();
  await play();
  await rm(paths.openPlaysPath(), { force: true });
  await mkdir(paths.openPlaysPath());
  await stop(mira.id);
  expect(isPlaying(mira.id)).toBe(false);
  await play();
  expect(botStatuses()).toMatchObject([{ kind: 'online' }]);
});

const sendAway = { error: 'FORGE_HOST_BLOCKED', message: 'Forge' };

test.each<[string, string, Partial<GameModule>, Partial<UserConfig>]>([
  ['no world is open', 'GAME_WORLD_NOT_OPEN', { getJoinTarget: () => null }, {}],
  ['the world refuses companions', 'FORGE_HOST_BLOCKED', { turnsAway: () => sendAway }, {}],
  ['the user has no name', 'PREFERRED_NAME_MISSING', {}, { preferred_name: ' ' }],
  ['there is no API key', 'INVALID_API_KEY', {}, { ai_backend_kind: 'local' }],
])('no bot starts if %s', async (_why, code, fields, settings) => {
  open({}, fields);
  await updateConfig((config) => ({ ...config, ...settings }));
  await expect(play()).rejects.toThrow(code);
  expect(statuses()).toEqual([code]);
  expect(blockedAutoSummon(mira.id)).toBe(code);
  await stop(mira.id);
  expect(botStatuses()).toEqual([]);
});

test('a companion who is joining learns in the game what she was asked for in the chat', async () => {
  open({ init: [{ type: 'init-ack' }] });
  const joining = play().catch(() => {});
  await vi.waitFor(() => expect(statuses()).toContain('joining'));
  await sendChatMessage({ characterId: mira.id, id: 'a', text: 'bring seeds' }, () => {});
  await vi.waitFor(() => expect(heard('said-before')).toMatchObject([{ text: 'bring seeds' }]));
  await stop(mira.id);
  await joining;
});

test('a companion learns of another one who is still joining', async () => {
  const ann = testCompanion({ name: 'Ann' });
  await saveCharacter(ann);
  open();
  await play();
  open({ init: [{ type: 'init-ack' }] });
  const joining = play(ann.id).catch(() => {});
  await vi.waitFor(() =>
    expect(heard('roster')).toContainEqual(
      expect.objectContaining({ companions: ['Ann'], companionNames: { Ann: 'Ann' } }),
    ),
  );
  await stop(ann.id);
  await joining;
});

test('two companions can share a world, but not a name', async () => {
  const [ann, double] = [testCompanion({ name: 'Ann' }), testCompanion({ name: 'mira' })];
  for (const companion of [ann, double]) await saveCharacter(companion);
  open({ stop: [300, 'exit'] });
  await Promise.all([play(), play(ann.id)]);
  await expect(play(double.id)).rejects.toThrow('SUMMON_USERNAME_CONFLICT: mira');
  await vi.waitFor(() =>
    expect(heard('roster').map((roster) => roster?.companions)).toEqual(
      expect.arrayContaining([['Ann'], ['Mira']]),
    ),
  );
  // A leaving companion makes room.
  void stop(mira.id);
  await play(double.id);
  open({}, { maxBodies: 1 });
  await expect(play()).rejects.toThrow('Stardew Valley fits one companion at a time.');
});
