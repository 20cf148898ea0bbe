import { mkdir, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SessionDigest } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import type { LanHost } from '#shared/minecraft/lanHost';
import { getCharacter, patchCharacter, saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { loadConfig } from '../config/store';
import { noteCompanionGoodbye } from '../conversation/goodbyes';
import { keepInMemory } from '../conversation/memory';
import { readHomeNextStep } from '../conversation/nextStep/ledger';
import { runPendingQuitNextSteps } from '../conversation/nextStep/pendingCheck';
import { buildLaunchContinuity } from '../history/continuity';
import { appendMessage, readRecent } from '../history/transcript';
import { buildLlmProvider } from '../llm/provider';
import type { ModelProvider, ModelResult } from '../models/types';
import { drainScopedWrites } from '../profile/barrier';
import { freshUserData } from '../profile/freshUserData';
import { paths } from '../profile/paths';
import { getActiveScope, setActiveScope } from '../profile/scope';
import { endStage } from '../service/endings';
import { readObject } from '../storage/files';
import { capture } from '../telemetry/analytics';
import { pushTo } from '../windows/push';
import { type GameModule, registerGameModule } from './modules';
import { settlePlaysOfLastRun } from './openPlays';
import { PlaySession } from './playSession';
import { testGame } from './testGame';

vi.mock('../llm/provider');
vi.mock('../windows/push', { spy: true });
vi.mock('../telemetry/analytics', { spy: true });
vi.mock('../history/transcript', { spy: true });

const MINUTE = 60_000;
const ACCOUNT = '7c9e6679-7425-40de-944b-e07fc1f90ae7';
const call = vi.fn<ModelProvider['call']>();
let her: string;

freshUserData();
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] });
  vi.mocked(capture).mockClear();
  vi.mocked(buildLlmProvider).mockResolvedValue({ kind: 'anthropic', call } as never);
  call.mockReset().mockResolvedValue({ text: 'none' } as ModelResult);
  her = (await saveCharacter(testCompanion({ name: 'Mira' }))).id;
});
afterEach(async () => {
  vi.useRealTimers();
  setActiveScope('local');
  await Promise.all(sessions.splice(0).map((session) => session.close({ reason: 'user_stop' })));
  await drainScopedWrites();
});

const sessions: PlaySession[] = [];
function play(game: GameId = 'stardew'): PlaySession {
  const scope = getActiveScope();
  const session = new PlaySession({ characterId: her, scope, game, boot: undefined });
  sessions.push(session);
  return session;
}
const wait = (ms: number) => vi.advanceTimersByTime(ms);
const talk = (...lines: string[]): SessionDigest => ({
  lines: lines.map((text, n) => ({ who: n % 2 ? 'you' : 'player', text })),
  playerLines: lines.length,
  selfLines: 0,
});
const rows = async () => {
  await drainScopedWrites();
  return (await readRecent(her, 9)).map(({ text }) => text);
};
const told = (name: string) =>
  vi.mocked(capture).mock.calls.flatMap(([event, props]) => (event === name ? [props] : []));
const outcomes = () => told('next_step_checked').map((props) => props?.outcome);

test.each([
  [59_000, 'a few seconds'],
  [60_000, '1 minute'],
  [3_590_000, '60 minutes'],
  [3_600_000, '1 hour'],
])('a game of %d ms is written into the chat once, as %s', async (ms, duration) => {
  const session = play();
  wait(ms);
  await Promise.all([session.close({ reason: 'user_stop' }), session.close({ reason: 'crash' })]);
  expect(await rows()).toEqual([`You and Mira played Stardew Valley for ${duration}.`]);
  expect((await getCharacter(her))?.playtime_ms).toBe(ms);
  expect((await loadConfig()).total_playtime_ms).toBe(ms);
  expect(told('bot_session_ended')).toMatchObject([{ reason: 'user_stop', duration_ms: ms }]);
});

test.each([
  ['the computer slept', 600 * MINUTE],
  ['its clock was set back', -60 * MINUTE],
])('if %s during a game, only the time before and after it counts', async (_, ms) => {
  await patchCharacter(her, (character) => ({ ...character, playtime_ms: 90 * MINUTE }));
  const session = play();
  wait(20 * MINUTE);
  vi.setSystemTime(Date.now() + ms);
  // The minute of the change doesn't count.
  wait(11 * MINUTE);
  await session.close({ reason: 'user_stop' });
  expect(await rows()).toEqual(['You and Mira played Stardew Valley for 30 minutes.']);
  expect((await getCharacter(her))?.playtime_ms).toBe(120 * MINUTE);
  expect((await loadConfig()).total_playtime_ms).toBe(30 * MINUTE);
});

test('lines and plans from a game are kept after it', async () => {
  call.mockResolvedValueOnce({ text: 'note: plant the melons\ngame: none' } as ModelResult);
  await appendMessage(her, { id: 'a', role: 'user', text: 'bring seeds', ts: Date.now() });
  await appendMessage(her, { id: 'b', role: 'companion', text: 'Seeds, yes.', ts: Date.now() });
  const session = play();
  session.updateDigest(
    talk(
      'bring seeds',
      'Seeds, yes',
      'hurry',
      'on my way',
      `the  melons next, ${'please '.repeat(40)}`,
    ),
  );
  wait(5 * MINUTE);
  await session.close({ reason: 'user_stop' });
  await vi.waitFor(() => expect(outcomes()).toEqual(['saved']));
  expect(JSON.stringify(call.mock.calls)).toMatch(
    /playing Stardew Valley with the player, about 5 minutes.*you: on my way/,
  );
  expect(await readHomeNextStep(paths.memoryDir(her), her)).toMatchObject({
    text: 'Plant the melons',
    surface: 'game',
    game: null,
  });

  // The chat already has what was written in the app, and what she said on a call.
  const { recent = [] } = (await buildLaunchContinuity(her)) ?? {};
  expect(recent.at(-1)?.text).toMatch(
    /for 5 minutes.*last words there were player: "hurry" you: "on my way" player: "the melons next, (please ){10}/,
  );
  expect(recent.at(-1)?.text.match(/seeds/i)).toBeNull();
});

test.each(['crash', 'kicked', 'account_switch'])(
  'after a game that ended with "%s", the companion isn’t asked for a plan',
  async (reason) => {
    const session = play();
    session.updateDigest(talk('the melons next'));
    wait(5 * MINUTE);
    await session.close({ reason, error_class: 'BOT_CRASH' });
    expect(outcomes()).toEqual(['not_covered']);
    expect(call).not.toHaveBeenCalled();
    expect(told('bot_session_failed')).toMatchObject([{ error_class: 'BOT_CRASH', reason }]);
  },
);

test('the end of a game is tracked with the numbers that the bot has counted', async () => {
  const lives = { respawns: 1, deaths: 2, lastDeathCause: 'bees' };
  const survivor = play('dontstarve');
  survivor.updateCounts({ lives: { respawns: 0, deaths: 1 } });
  survivor.updateCounts({ lives });
  await survivor.close({ reason: 'user_stop' });
  expect(told('bot_session_ended')).toMatchObject([{ deaths: 2, last_death_cause: 'bees' }]);

  const facts = { versionName: '1.21', protocol: null, host: { client: 'quilt' } as LanHost };
  const worldFacts = vi.fn<NonNullable<GameModule['worldFacts']>>().mockReturnValueOnce(facts);
  registerGameModule(testGame({}, { id: 'minecraft', worldFacts }));
  // The user closes their world.
  await play('minecraft').close({ reason: 'world_closed' });
  expect(told('mc_session_actions')).toMatchObject([
    { stats_missing: true, reason: 'world_closed', host_client: 'quilt', modded: true },
  ]);
});

test('a companion who leaves a game by herself keeps her plan, and isn’t asked for another', async () => {
  const session = play();
  wait(5 * MINUTE);
  await keepInMemory(her, 'Plan for next time in Stardew Valley: water the crops', {});
  noteCompanionGoodbye(her, 'game', { line: 'water the crops', game: null });
  await session.close({ reason: 'companion_quit' });
  await vi.waitFor(async () =>
    expect(await readHomeNextStep(paths.memoryDir(her), her)).toMatchObject({
      text: 'Water the crops',
      game: 'stardew',
    }),
  );
  expect(outcomes()).toEqual(['goodbye']);
  expect(call).not.toHaveBeenCalled();

  wait(MINUTE);
  void play();
  await vi.waitFor(async () =>
    expect(await readHomeNextStep(paths.memoryDir(her), her)).toBeNull(),
  );
});

test('a quit postpones the question about plans to the next start, with the last lines', async () => {
  const session = play();
  wait(5 * MINUTE);
  await endStage('sessions', 'app_quit', 1000);
  session.updateDigest(talk('we plant melons next', 'we do', 'good night'));
  const pending = join(paths.memoryDir(her), 'PENDING_NEXT_STEP.json');
  expect(await readObject(pending)).toMatchObject({
    surface: 'game',
    game: 'stardew',
    digest: { lines: { length: 3 } },
  });
  await session.close({ reason: 'app_quit' });
  expect(outcomes()).toEqual(['deferred']);
  expect(await rows()).toHaveLength(1);
  expect((await readRecent(her, 1))[0]?.event).toMatchObject({
    said: [{ text: 'we plant melons next' }, { text: 'we do' }, { text: 'good night' }],
  });

  // Only this run knows that the two have met.
  const other = (await saveCharacter(testCompanion())).id;
  await mkdir(paths.memoryDir(other), { recursive: true });
  const text = (await readFile(pending, 'utf8')).replaceAll(her, other);
  await writeFile(join(paths.memoryDir(other), 'PENDING_NEXT_STEP.json'), text);
  await runPendingQuitNextSteps();
  expect(outcomes()).toEqual(['deferred', 'none']);
  expect(JSON.stringify(call.mock.lastCall)).toContain('player: we plant melons next');
});

test('after a crash of the program, the next start records the interrupted game once', async () => {
  const session = play();
  wait(5 * MINUTE);
  session.updateDigest(talk('look at my barn'));
  vi.setSystemTime(Date.now() + 5 * MINUTE);
  await drainScopedWrites();
  // The disk may be full at the first start.
  vi.mocked(appendMessage).mockRejectedValueOnce(new Error('ENOSPC'));
  for (const _ of [1, 2, 3]) await settlePlaysOfLastRun();
  expect(await rows()).toEqual(['You and Mira played Stardew Valley for 5 minutes.']);
  const [row] = await readRecent(her, 1);
  expect(row?.ts).toBe(Date.now() - 5 * MINUTE);
  expect(row?.event).toMatchObject({ said: [{ text: 'look at my barn' }] });
  expect((await getCharacter(her))?.playtime_ms).toBe(5 * MINUTE);
  expect(await readObject(paths.openPlaysPath())).toEqual({});
});

test('an unreadable companion doesn’t keep the games of others from being recorded', async () => {
  const unread = (await saveCharacter(testCompanion())).id;
  await rm(paths.characterPath(unread));
  await mkdir(paths.characterPath(unread));
  const time = { startedAt: Date.now(), lastAt: Date.now() + MINUTE };
  const left = (id: string) => ({ id, game: 'stardew', ...time });
  const plays = { [unread]: left(unread), [her]: left(her) };
  await writeFile(paths.openPlaysPath(), JSON.stringify(plays));
  await settlePlaysOfLastRun().catch(() => {});
  expect(await rows()).toEqual(['You and Mira played Stardew Valley for 1 minute.']);
  expect(Object.keys((await readObject(paths.openPlaysPath())) ?? {})).toEqual([unread]);
});

test('a game ended by a change of accounts is recorded only in its own profile', async () => {
  await saveCharacter(testCompanion({ id: her }), { scope: ACCOUNT });
  const push = vi.mocked(pushTo).mockClear();
  const session = play();
  await endStage('sessions', 'account_switch', 1000);
  await session.close({ reason: 'bot_exit' });
  setActiveScope(ACCOUNT);
  expect(await rows()).toEqual([]);
  setActiveScope('local');
  expect(await rows()).toEqual(['You and Mira played Stardew Valley for a few seconds.']);

  // If the switch didn't wait, the row is added when the profile opens again.
  push.mockClear();
  const late = play();
  await drainScopedWrites();
  setActiveScope(ACCOUNT);
  await late.close({ reason: 'account_switch' });
  expect(await rows()).toEqual([]);
  expect(push).not.toHaveBeenCalledWith('main', 'chat:message', expect.anything());
  setActiveScope('local');
  await settlePlaysOfLastRun();
  expect(await rows()).toHaveLength(2);
});
