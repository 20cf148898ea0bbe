import { beforeEach, expect, test, vi } from 'vitest';
import type { RoomState } from '#shared/rooms/state';
import { testManifest, testState } from '#shared/rooms/testRoom';
import { capture } from '../../telemetry/analytics';
import { type LineOutcome, speakEditorLine, speakRoomReaction } from '../lines/desktopLines';
import type { RoomContext } from '../rooms/rooms';
import { awaitPause } from './liveLines';
import { forgetMissed, missedBy } from './missed';
import { reactTo } from './reactions';
import { closeTogether, openTogether, type Together, togetherByToken } from './session';

const her = 'her';
const manifest = testManifest();
const room = (change: Partial<RoomState> = {}): RoomContext => ({
  manifest,
  state: testState(change),
  files: new Map(),
});
const atNight = room({ time: 'night' });
const atDusk = room({ time: 'dusk' });

const state = vi.hoisted(() => ({
  saved: null as RoomContext | null,
  live: 'her' as string | null,
  lines: { onCall: false, occupied: false, running: false },
  outcome: 'ok' as LineOutcome,
}));
vi.mock('../rooms/rooms', () => ({
  kezlinkResident: () => 'her',
  roomSource: { getRoom: async () => state.saved },
}));
vi.mock('../session/live', () => ({
  kezlinkLiveCharacter: () => state.live,
  noteKezlinkCount: () => {},
}));
vi.mock('../lines/desktopLines', () => ({
  desktopLineState: () => state.lines,
  speakRoomReaction: vi.fn(async () => state.outcome),
  speakEditorLine: vi.fn(async () => ({ outcome: state.outcome })),
}));
vi.mock('../../telemetry/analytics', () => ({ capture: vi.fn() }));

let session: Together;
beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  // Skip all cooldowns.
  vi.advanceTimersByTime(3_600_000);
  Object.assign(state, { live: her, outcome: 'ok', saved: room() });
  state.lines = { onCall: false, occupied: false, running: false };
  forgetMissed(her);
  openTogether('token', her, room());
  session = togetherByToken('token') as Together;
  return () => {
    closeTogether('token');
    vi.useRealTimers();
  };
});

const outcomes = () =>
  vi.mocked(capture).mock.calls.map(([, props]) => props?.reason ?? props?.outcome);

/** Closes an editor that was open for a while, with this room as the result. */
function close(after: RoomContext, together?: Together, openFor = 60_000) {
  state.saved = after;
  const openedAt = performance.now() - openFor;
  return reactTo({ characterId: her, openedAt, before: Promise.resolve(room()) }, together);
}

test('the companion comments on a changed room, but not twice in a row', async () => {
  await close(atNight);
  expect(speakRoomReaction).toHaveBeenCalledWith(
    her,
    expect.stringContaining('What they changed: set your room to always look like night.'),
  );
  await close(atDusk);
  expect(speakRoomReaction).toHaveBeenCalledTimes(1);
  expect(outcomes()).toEqual(['shown', 'cooldown']);
  expect(missedBy(her)?.room).toEqual(room());
});

test('the companion stays silent if nothing has changed or nobody can hear her', async () => {
  await close(room(), undefined, 200);
  await close(room());
  state.lines.onCall = true;
  await close(atNight);
  state.live = null;
  await close(atNight);
  expect(outcomes()).toEqual(['no_change', 'on_call', 'not_live']);
  expect(speakRoomReaction).not.toHaveBeenCalled();
});

test('changes that the companion mentioned in the editor aren’t repeated at its end', async () => {
  session.sync(atNight);
  awaitPause(session);
  await vi.advanceTimersByTimeAsync(5000);
  await close(atNight, session);
  await close(atDusk, session);
  expect(outcomes()).toEqual(['shown', 'seen_live', 'cooldown']);
});

test('while the user decorates, the companion speaks only in pauses', async () => {
  session.sync(atNight);
  awaitPause(session);
  await vi.advanceTimersByTimeAsync(4000);
  session.sync(atDusk);
  awaitPause(session);
  await vi.advanceTimersByTimeAsync(4000);
  expect(speakEditorLine).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(speakEditorLine).toHaveBeenCalledTimes(1);

  session.sync(atNight);
  awaitPause(session);
  await vi.advanceTimersByTimeAsync(39_000);
  expect(speakEditorLine).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(1000);
  expect(speakEditorLine).toHaveBeenCalledTimes(2);
  expect(outcomes()).toEqual(['shown', 'cooldown', 'shown']);
});

test('the companion waits for her other line to end, and says at most four', async () => {
  state.lines.running = true;
  session.sync(atNight);
  awaitPause(session);
  await vi.advanceTimersByTimeAsync(5000);
  state.lines.running = false;
  await vi.advanceTimersByTimeAsync(3000);
  expect(speakEditorLine).toHaveBeenCalledTimes(1);
  for (const next of [atDusk, atNight, atDusk, atNight, atDusk]) {
    await vi.advanceTimersByTimeAsync(60_000);
    session.sync(next);
    awaitPause(session);
    await vi.advanceTimersByTimeAsync(5000);
  }
  expect(speakEditorLine).toHaveBeenCalledTimes(4);
  expect(outcomes().at(-1)).toBe('cap');
});

test('the companion may stay silent, and learns when her own changes were undone', async () => {
  state.outcome = 'silence';
  session.applyOwnChanges(atNight.state, 'answer');
  session.sync(room());
  awaitPause(session);
  await vi.advanceTimersByTimeAsync(40_000);
  expect(speakEditorLine).toHaveBeenCalledWith(her, expect.stringContaining('undid your last'));
  expect(session.unseenChanges()).toEqual([]);
});
