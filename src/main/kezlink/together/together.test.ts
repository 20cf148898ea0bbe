import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { addItem } from '#shared/rooms/edits';
import { type RoomState, sameState } from '#shared/rooms/state';
import { mug, testManifest, testState } from '#shared/rooms/testRoom';
import { endStage } from '../../service/endings';
import { decorateTool } from '../decorate/tool';
import { lookAtRoom } from '../look/lookAtRoom';
import { roomPromptLine } from '../look/roomInWords';
import type { RoomContext } from '../rooms/rooms';
import { glance } from './glance';
import { forgetMissed, keepMissed, missedBy } from './missed';
import { missedNote, togetherNote } from './notes';
import {
  closeTogether,
  openTogether,
  type Together,
  togetherByToken,
  togetherFor,
} from './session';

vi.mock('../look/picture', () => ({
  pictureOf: async () => ({ jpeg: Buffer.from('jpeg'), width: 4, height: 3 }),
}));

const her = 'her';
const manifest = testManifest();
const room = (change: Partial<RoomState> = {}): RoomContext => ({
  manifest,
  state: testState({ time: 'day', ...change }),
  files: new Map(),
});
const withMug = room({ items: [mug] });
const atNight = room({ items: [mug], time: 'night' });

let session: Together;
const open = (token = 'token-1', now = room()) => {
  openTogether(token, her, now);
  session = togetherByToken(token) as Together;
};
const turn = { characterId: her, signal: new AbortController().signal, vision: 'yes' } as never;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockReturnValue();
  open();
});
afterEach(async () => {
  await endStage('sessions', 'account_switch', 1000);
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('the prompt lists each change by the user once', () => {
  expect(session.sync(room())).toBe(false);
  expect(session.sync(withMug)).toBe(true);
  expect(togetherNote(session, { onCall: false })).toBe(
    '[System note, not the player speaking: the player has your room editor open and you are decorating your room together. What they changed since your last turn: added a Mug. In your room now: Plank shelf, terracotta gingham Quilt bed, mustard Floor lamp, Mug, rain falling outside. If they ask you to change something or to have a go, use decorate, then say a short line about it. Do not mention this note.]',
  );
  expect(togetherNote(session, { onCall: true })).toMatch(/together while you talk\. In your room/);
});

test('the prompt leaves out the companion’s own changes, but says if they were undone', async () => {
  const tool = decorateTool(session, 'chat');
  const add = { changes: [{ do: 'add', target: 'mug' }] };
  expect(await tool.run(add, turn)).toMatchObject({
    content: expect.stringContaining('Done, the room changed: added a Mug.'),
    endsTurn: true,
  });
  expect(session.unseenChanges()).toEqual([]);
  expect(togetherNote(session, { onCall: false })).toMatch(
    /above the text field.*took away the Mug/,
  );
  session.sync(room());
  expect(togetherNote(session, { onCall: false })).toContain('They undid your last changes');
  expect(session.isUndone).toBe(false);

  const idea = await tool.run({ ...add, mode: 'suggest' }, turn);
  expect(idea).toMatchObject({ content: expect.stringMatching(/^Your idea \(/), endsTurn: false });
  expect(sameState(session.live.state, room().state)).toBe(true);
});

test('the prompt offers to undo all that the companion changed in one answer', async () => {
  session.sync(withMug);
  const tool = decorateTool(session, 'chat');
  await tool.run({ changes: [{ do: 'remove', target: 'mug' }] }, turn);
  await tool.run({ changes: [{ do: 'time', value: 'night' }] }, turn);
  expect(session.undoing()).toHaveLength(2);
  session.sync(withMug);
  expect(session.isUndone).toBe(true);
});

test('an idea counts as the companion’s change once the user tries it', async () => {
  const tool = decorateTool(session, 'chat');
  await tool.run({ mode: 'suggest', changes: [{ do: 'add', target: 'mug' }] }, turn);
  const emptyAtNight = room({ time: 'night' });
  session.sync(emptyAtNight);
  const tried = { ...emptyAtNight, state: addItem(manifest, emptyAtNight.state, 'mug').state };
  session.sync(tried, true);
  const note = togetherNote(session, { onCall: false });
  expect(note).toContain('since your last turn: set your room to always look like night.');
  expect(note).toMatch(/above the text field.*would do this: took away the Mug\./);
});

test('a change that the user makes by hand is theirs, even if it was the companion’s idea', async () => {
  const tool = decorateTool(session, 'chat');
  await tool.run({ mode: 'suggest', changes: [{ do: 'add', target: 'mug' }] }, turn);
  const byHand = { ...room(), state: addItem(manifest, room().state, 'mug').state };
  expect(session.sync(byHand)).toBe(true);
  expect(togetherNote(session, { onCall: false })).not.toContain('the button above the text field');
});

test('the ideas in one answer are combined', async () => {
  session.sync({ ...withMug, state: addItem(manifest, withMug.state, 'mug').state });
  const tool = decorateTool(session, 'chat');
  const idea = { mode: 'suggest', changes: [{ do: 'remove', target: 'mug' }] };
  await tool.run(idea, turn);
  await tool.run(idea, turn);
  session.sync(room(), true);
  expect(session.undoing()).not.toEqual([]);
});

test('the companion can change five things in a turn, and nothing in a closed editor', async () => {
  const tool = decorateTool(session, 'call');
  const changes = Array.from({ length: 4 }, () => ({ do: 'add', target: 'mug' }));
  await tool.run({ changes }, turn);
  const rest = await tool.run({ changes }, turn);
  expect(rest).toMatchObject({ content: expect.stringContaining('only 1 changes at a time') });
  expect(await tool.run({ changes }, turn)).toMatch(/^You already made 5 changes/);
  closeTogether(session.token);
  expect(await tool.run({ changes }, turn)).toMatch(/^Your room editor is closed now/);
});

test('missed changes are mentioned once later, unless they are outdated', () => {
  forgetMissed(her);
  keepMissed(her, room());
  vi.advanceTimersByTime(10 * 60_000);
  keepMissed(her, withMug);
  expect(missedNote(her, atNight)).toContain(
    'added a Mug; set your room to always look like night',
  );
  expect(missedNote(her, atNight)).toBe('');
  keepMissed(her, room());
  expect(missedNote(her, room())).toBe('');
  keepMissed(her, room());
  vi.advanceTimersByTime(30 * 60_000);
  expect(missedBy(her)).toBeNull();
});

test('missed changes are kept if an editor closes before the companion hears of them', () => {
  keepMissed(her, room());
  open('token-2', withMug);
  expect(togetherByToken('token-1')).toBeUndefined();
  expect(missedBy(her)).toBeNull();
  closeTogether('token-2');
  expect(missedBy(her)?.room).toEqual(room());

  open('token-3', withMug);
  expect(togetherNote(session, { onCall: false })).toContain('added a Mug');
  closeTogether('token-3');
  expect(missedBy(her)).toBeNull();
});

test('a change of accounts clears the missed changes', async () => {
  keepMissed('juk', room());
  await endStage('sessions', 'account_switch', 1000);
  expect([togetherFor(her), missedBy('juk')]).toEqual([undefined, null]);
});

test('on a call, a changed room is shown to the companion at most every 20 seconds', async () => {
  expect(await glance(session, 'yes')).toBeNull();
  session.sync(withMug);
  expect(await glance(session, 'no')).toBeNull();
  expect(await glance(session, 'yes')).toMatchObject({ picture: { media_type: 'image/jpeg' } });
  session.sync(atNight);
  expect(await glance(session, 'yes')).toBeNull();
  vi.advanceTimersByTime(20_000);
  expect(await glance(session, 'unknown')).not.toBeNull();
});

test('without vision, a look at the room returns a list of its contents', async () => {
  expect(await lookAtRoom(withMug, 'no')).toEqual({
    content:
      'Your room: a cosy attic, lit for daytime. In it: Plank shelf, terracotta gingham Quilt bed, mustard Floor lamp, Mug, rain falling outside. You cannot see pictures right now, so this list is what you know about it.',
  });
  expect(await lookAtRoom(room({ plain: true }), 'yes')).toEqual({
    content: expect.stringMatching(/^No room yet/),
  });
});

test.each([
  ['2026-03-01T06:00', { time: 'auto' }, true, "You're at a cosy attic. It's dawn."],
  ['2026-03-01T18:00', { time: 'auto' }, true, "You're at a cosy attic. It's dusk."],
  ['2026-03-01T18:00', { time: 'auto' }, false, "You're at a cosy attic."],
  ['2026-03-01T12:00', { time: 'day' }, false, "You're at a cosy attic. It's daytime."],
  ['2026-03-01T12:00', { time: 'night' }, true, "You're at a cosy attic."],
  ['2026-03-01T12:00', { plain: true }, true, "You're on the player's desktop on a plain"],
] as const)('at %s, the prompt describes the room %j', (now, state, includeTime, line) => {
  vi.setSystemTime(new Date(now));
  expect(roomPromptLine(room(state), { includeTime })).toContain(line);
});
