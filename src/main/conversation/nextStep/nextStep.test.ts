import { existsSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { saveCharacter } from '../../companions/characters';
import { testCompanion } from '../../companions/testCompanion';
import { appendMessage } from '../../history/transcript';
import { buildLlmProvider } from '../../llm/provider';
import type { ModelProvider, ModelResult } from '../../models/types';
import { drainScopedWrites } from '../../profile/barrier';
import { freshUserData } from '../../profile/freshUserData';
import { notesIn, paths } from '../../profile/paths';
import { endStage } from '../../service/endings';
import { readObject } from '../../storage/files';
import { capture } from '../../telemetry/analytics';
import { noteChatMessage } from '../chatSessions';
import { readHomeNextStep } from './ledger';
import { afterOutcome, runPendingQuitNextSteps } from './pendingCheck';
import { checkEndedCall } from './sessionEnd';
import { checkTalk } from './talkCheck';

vi.mock('../../llm/provider');
vi.mock('../../telemetry/analytics', { spy: true });
freshUserData();

const MINUTE = 60_000;
const call = vi.fn<ModelProvider['call']>();
let her: string;
let folder: string;

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
  vi.mocked(capture).mockClear();
  vi.mocked(buildLlmProvider).mockResolvedValue({ kind: 'anthropic', call } as never);
  call.mockReset().mockResolvedValue({
    text: 'note: ask how the exam went\nplayer: Tell Mira how the exam went\ngame: none',
  } as ModelResult);
  her = (await saveCharacter(testCompanion())).id;
  folder = paths.memoryDir(her);
});
afterEach(() => void vi.useRealTimers());

/** The user writes these lines, one a minute. */
async function write(count: number): Promise<void> {
  for (let n = 1; n <= count; n++) {
    if (n > 1) vi.advanceTimersByTime(MINUTE);
    noteChatMessage(her);
    const row = { id: `${Date.now()}`, role: 'user', text: `line ${n}`, ts: Date.now() } as const;
    await appendMessage(her, row);
  }
  await drainScopedWrites();
}
const outcomes = () =>
  vi
    .mocked(capture)
    .mock.calls.flatMap(([event, props]) =>
      event === 'next_step_checked' ? [props?.outcome] : [],
    );
const homeStep = () => readHomeNextStep(folder, her);

test('a chat that has gone quiet leaves a plan for the next one', async () => {
  await write(3);
  vi.advanceTimersByTime(5 * MINUTE);
  await vi.waitFor(() => expect(outcomes()).toEqual(['trivial']));
  await appendMessage(her, { id: 'hi', role: 'companion', text: 'how are you?', ts: Date.now() });
  vi.advanceTimersByTime(3000);
  await write(4);
  vi.advanceTimersByTime(5 * MINUTE);
  await vi.waitFor(() => expect(outcomes()).toEqual(['trivial', 'saved']));
  const [request] = call.mock.calls[0] ?? [];
  expect(request?.system).toContain('Up next with Mira');
  expect(request?.messages[0]?.content).toMatch(
    /a text chat, about 3 minutes.*first:\nyou: how are you\?\nplayer: line 1.*player: line 4\n/s,
  );
  expect(await readFile(notesIn(folder), 'utf8')).toContain('next time: ask how the exam went');
  expect(await homeStep()).toMatchObject({
    source: 'plan',
    text: 'Tell Mira how the exam went',
    surface: 'chat',
    game: null,
  });
  vi.advanceTimersByTime(MINUTE);
  await write(1);
  expect(await homeStep()).toBeNull();
  await endStage('sessions', 'account_switch', 1000);
  expect(outcomes()).toEqual(['trivial', 'saved', 'not_covered']);
});

test('a plan stays on the home screen until it is done', async () => {
  const talk = async (reply: string) => {
    call.mockResolvedValueOnce({ text: reply } as ModelResult);
    const asked = call.mock.calls.length;
    await write(4);
    vi.advanceTimersByTime(5 * MINUTE);
    await vi.waitFor(() => expect(outcomes()).toHaveLength(asked + 1));
    return JSON.stringify(call.mock.lastCall?.[0].messages);
  };
  await talk('note: ask how the exam went\ngame: none');
  expect(await talk('Same.')).toMatch(/Up next since .*: .{2}ask how the exam went/);
  expect(await homeStep()).toMatchObject({ text: 'Ask how the exam went' });
  await talk('none');
  expect(await homeStep()).toBeNull();
  expect((await readFile(notesIn(folder), 'utf8')).match(/next time/g)).toHaveLength(1);
});

test("what another companion says on a call isn't taken for the user's words", async () => {
  const startedAt = Date.now();
  const say = (text: string) =>
    appendMessage(her, { id: text, role: 'user', text, ts: Date.now(), voice: true });
  const check = () => {
    const lastAt = startedAt + 3 * MINUTE;
    return checkTalk({ characterId: her, surface: 'call', startedAt, lastAt });
  };
  await say('I have an exam on Friday');
  await say('(Juk, on the call): oh, two of you!');
  expect(await check()).toBe('trivial');
  vi.advanceTimersByTime(2 * MINUTE);
  await say('wish me luck');
  expect(await check()).toBe('saved');
  expect(call.mock.lastCall?.[0].messages[0]?.content).toContain(
    'Friday\nanother companion: oh, two of you!\nplayer: wish',
  );
});

test('a quit right after a call leaves the question about plans to the next start', async () => {
  const startedAt = Date.now();
  for (const text of ['I have an exam on Friday', 'wish me luck']) {
    await appendMessage(her, { id: text, role: 'user', text, ts: Date.now(), voice: true });
    vi.advanceTimersByTime(2 * MINUTE);
  }
  call.mockImplementationOnce(
    ({ signal }) =>
      new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  );
  const ended = { characterId: her, durationMs: Date.now() - startedAt, goodbye: null };
  const check = checkEndedCall(ended, 'user_hangup');
  await vi.waitFor(() => expect(call).toHaveBeenCalled());
  await endStage('sessions', 'app_quit', 1000);
  await check;
  const pending = join(folder, 'PENDING_NEXT_STEP.json');
  expect(await readObject(pending)).toMatchObject({ surface: 'call' });

  vi.advanceTimersByTime(2 * MINUTE);
  await runPendingQuitNextSteps();
  expect(await homeStep()).toMatchObject({ text: 'Tell Mira how the exam went' });
  expect(existsSync(pending)).toBe(false);
});

test('the plan for a chat that a quit ended is made at the next start', async () => {
  await write(4);
  await endStage('sessions', 'app_quit', 1000);
  expect(outcomes()).toEqual(['deferred']);
  const pending = join(folder, 'PENDING_NEXT_STEP.json');
  const text = await readFile(pending, 'utf8');

  // The two have already talked in this run, so the old chat isn't asked about.
  await runPendingQuitNextSteps();
  expect(existsSync(pending)).toBe(false);

  const other = (await saveCharacter(testCompanion())).id;
  await appendMessage(other, { id: 'a', role: 'user', text: 'hi', ts: Date.now() });
  const left = join(paths.memoryDir(other), 'PENDING_NEXT_STEP.json');
  await writeFile(left, text.replaceAll(her, other));
  vi.setSystemTime(Date.now() + 8 * 24 * 60 * MINUTE);
  await runPendingQuitNextSteps();
  expect(existsSync(left)).toBe(false);
  expect(call).not.toHaveBeenCalled();
  expect([afterOutcome('timeout', 1), afterOutcome('timeout', 2)]).toEqual(['retry', 'delete']);
  expect([afterOutcome('busy', 2), afterOutcome('none', 0)]).toEqual(['keep', 'delete']);
});
