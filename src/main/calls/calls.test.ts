import { EventEmitter } from 'node:events';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CallReport } from '#shared/calls';
import { IpcChannel } from '#shared/ipc/contract';
import { getCharacter, saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { noteCompanionGoodbye } from '../conversation/goodbyes';
import { runTurn } from '../conversation/turns';
import { readRecent } from '../history/transcript';
import { drainScopedWrites } from '../profile/barrier';
import { freshUserData } from '../profile/freshUserData';
import { endStage } from '../service/endings';
import { capture } from '../telemetry/analytics';
import { onCallsClosed } from './closing';
import {
  closeAllCalls,
  endCallFromCompanion,
  isCallActive,
  liveCallsNow,
  noteUnheard,
  stopAwaitingReports,
  wasCallRecentlyActive,
  whenConnected,
} from './registry';

const handlers = vi.hoisted(() => new Map<string, (...args: unknown[]) => unknown>());
vi.mock('../ipc/handle', () => ({
  handle: (channel: string, _: unknown, handler: () => unknown) => handlers.set(channel, handler),
}));
vi.mock('../telemetry/analytics', { spy: true });

freshUserData();
await import('./handlers');

const MINUTE = 60_000;
let her: string;
let page: EventEmitter;

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.mocked(capture).mockClear();
  page = new EventEmitter();
  her = (await saveCharacter(testCompanion({ name: 'Mira' }))).id;
});
afterEach(() => {
  closeAllCalls();
  stopAwaitingReports();
  vi.useRealTimers();
});

const report = async (change: Omit<CallReport, 'characterId'>) => {
  await handlers.get(IpcChannel.voice.callState)?.({ characterId: her, ...change }, page);
  await drainScopedWrites();
};
const wait = (ms: number) => vi.setSystemTime(Date.now() + ms);
const connect = async () => {
  await report({ active: true });
  await report({ active: true, live: true });
};
const rows = async () => (await readRecent(her, 9)).map(({ text }) => text);
const ended = () =>
  vi
    .mocked(capture)
    .mock.calls.flatMap(([event, props]) =>
      event === 'voice_call_ended' || event === 'next_step_checked'
        ? [props?.reason ?? props?.outcome]
        : [],
    );

test('a connected call is recorded in the chat, and one that only rang isn’t', async () => {
  await report({ active: true });
  expect(isCallActive(her)).toBe(true);
  expect((await getCharacter(her))?.last_chatted).toBeDefined();
  await report({ active: false });
  expect(await rows()).toEqual([]);

  await connect();
  wait(3 * MINUTE);
  await report({ active: true, live: true });
  expect(liveCallsNow()).toEqual([{ characterId: her, connectedMs: 3 * MINUTE }]);
  await report({ active: false, connectedMs: 3 * MINUTE, reason: 'user_hangup' });
  expect(await rows()).toEqual(['You and Mira called for 3 minutes.']);
  expect(ended()).toEqual(['user_hangup', 'trivial']);
  wait(8000);
  expect(wasCallRecentlyActive(her)).toBe(true);
  wait(1);
  expect(wasCallRecentlyActive(her)).toBe(false);
});

test('a quit ends a call, and later reports from its page are ignored', async () => {
  const closed = vi.fn();
  onCallsClosed(closed);
  await connect();
  wait(3 * MINUTE);
  await endStage('sessions', 'app_quit', 1000);
  await report({ active: true, live: true });
  await report({ active: false, connectedMs: 3 * MINUTE });
  expect(isCallActive(her)).toBe(false);
  expect(await rows()).toEqual(['You and Mira called for 3 minutes.']);
  expect(ended()).toEqual(['app_quit', 'deferred']);
  expect(closed).toHaveBeenCalledOnce();
});

test('a page that reloads ends its call, and can start another', async () => {
  await connect();
  wait(MINUTE);
  noteUnheard([{ characterId: her, heard: 'And then the salt.' }]);
  page.emit('did-start-navigation', { isMainFrame: true, isSameDocument: false });
  await drainScopedWrites();
  expect(ended()).toEqual(['renderer_reload', 'not_covered']);
  expect(await rows()).toEqual([
    expect.stringContaining('cutting you off at "And then the salt."'),
    'You and Mira called for 1 minute.',
  ]);
  await connect();
  expect(isCallActive(her)).toBe(true);
});

test('a greeting is cancelled if its page closes before the call connects', async () => {
  await report({ active: true });
  const greeting = runTurn(her, (signal) => whenConnected(her, signal));
  page.emit('destroyed');
  await expect(greeting).rejects.toThrow('CHAT_ABORTED');
});

test('after a companion hangs up in a game, the page can keep the call open', async () => {
  await connect();
  wait(MINUTE);
  noteCompanionGoodbye(her, 'call', null);
  endCallFromCompanion(her);
  expect(isCallActive(her)).toBe(false);
  await report({ active: true, live: true });
  expect(isCallActive(her)).toBe(true);
  endCallFromCompanion(her);
  await endStage('sessions', 'account_switch', 1000);
  expect(await rows()).toEqual(['You and Mira called for 1 minute.']);
  expect(ended()).toEqual(['account_switch', 'goodbye']);
});
