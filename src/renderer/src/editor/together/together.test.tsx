// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setRoomTime } from '#shared/rooms/edits';
import { mug, testManifest, testState } from '#shared/rooms/testRoom';
import type { RoomOp, TogetherEvent } from '#shared/rooms/together';
import { useChatStore } from '../../chat/chatStore';
import { testKez } from '../../link/testKez';
import { edit, openRoom, useEditorStore } from '../editorStore';
import { useStageStore } from '../stage/stageStore';
import { RoomTogether } from './RoomTogether';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const pack = { id: 'cozy', manifest: testManifest(), rev: 1, source: 'bundled' } as const;
const stored = testState({ items: [mug] });
const kez = testKez({
  kezlinkPacks: async () => [pack],
  kezlinkRoomGet: async (characterId) => ({ characterId, state: stored, pack, saved: true }),
  chatHistory: async () => [],
});
const history = () => useEditorStore.getState().history;
const room = () => history()?.present;

const addMug: RoomOp = { op: 'add', id: 'mug', side: 'right' };
const night: RoomOp = { op: 'time', time: 'night' };
const pushEdits = (
  mode: 'apply' | 'suggest',
  ops: RoomOp[],
  { token = 'token', id = '1' } = {},
) => {
  const event: TogetherEvent = { token, kind: 'edits', id, mode, ops, changes: 1 };
  act(() => kez.push('onKezlinkEditorEvent', event));
};
const press = (name: string) => act(() => screen.getByRole('button', { name }).click());

beforeEach(async () => {
  await openRoom('her', vi.fn());
  vi.useFakeTimers();
  render(<RoomTogether token="token" characterId="her" name="Mira" />);
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  useEditorStore.setState({ characterId: null, history: null });
});

test('the companion’s joint edits are undone together, until the user edits the room', () => {
  pushEdits('apply', [addMug, night]);
  expect(room()).toMatchObject({ time: 'night', items: [mug, { id: 'mug' }] });
  press("Undo Mira's changes");
  expect([room(), history()?.past.length]).toEqual([stored, 0]);

  pushEdits('apply', [night]);
  act(() => edit((state) => setRoomTime(state, 'dusk')));
  expect(screen.queryByRole('button', { name: "Undo Mira's changes" })).toBeNull();
});

test('the companion’s edits in one answer are undone together, but not those in different ones', () => {
  pushEdits('apply', [night]);
  pushEdits('apply', [addMug], { id: '2' });
  pushEdits('apply', [{ op: 'remove', index: 0, id: 'mug' }], { id: '2' });
  expect(room()?.items).toHaveLength(1);
  press("Undo Mira's changes");
  expect([room(), history()?.past]).toEqual([{ ...stored, time: 'night' }, [stored]]);
});

test('ignores edits that are for another editor or change nothing', () => {
  pushEdits('apply', [night], { token: 'another' });
  pushEdits('apply', [{ op: 'remove', index: 0, id: 'plant' }]);
  expect(room()).toBe(history()?.saved ?? room());
  expect(history()?.past).toHaveLength(0);
});

test('the companion’s idea changes nothing until the user tries it', () => {
  pushEdits('suggest', [addMug]);
  press('Dismiss');
  pushEdits('suggest', [addMug]);
  pushEdits('suggest', [night]);
  expect(room()).toEqual(stored);
  press("Try Mira's idea");
  expect(room()).toMatchObject({ time: 'night', items: [mug] });
  expect(screen.queryByRole('button', { name: "Try Mira's idea" })).toBeNull();
});

test('sends the room to the companion once the user pauses', () => {
  for (const time of ['dusk', 'night', 'day'] as const) {
    act(() => edit((state) => setRoomTime(state, time)));
    vi.advanceTimersByTime(300);
  }
  expect(kez.kezlinkEditorSync).not.toHaveBeenCalled();
  vi.advanceTimersByTime(100);
  expect(kez.kezlinkEditorSync.mock.calls).toEqual([
    [{ token: 'token', characterId: 'her', state: room(), isHers: false }],
  ]);
});

test('an unsent line to the companion is kept when the editor is closed', () => {
  const field = () => screen.getByRole<HTMLInputElement>('textbox');
  fireEvent.change(field(), { target: { value: 'More plants' } });
  cleanup();
  render(<RoomTogether token="token" characterId="her" name="Mira" />);
  expect(field().value).toBe('More plants');
});

test('each of the companion’s lines shows once in the room, even if a later one is removed', async () => {
  const viewport = { scale: 1, left: 0, top: 0, width: 1000, height: 600 };
  useStageStore.setState({ viewport });
  await act(() => vi.advanceTimersByTimeAsync(0));
  const shows = (...texts: string[]) =>
    act(() => {
      const messages = texts.map((text) => ({ id: text, role: 'companion', text, ts: 0 }) as const);
      const { chats } = useChatStore.getState();
      // She is still typing the next line.
      const chat = { ...chats.her, messages, doing: 'typing' } as (typeof chats)[string];
      useChatStore.setState({ chats: { her: chat } });
    });
  shows('Hi.');
  screen.getByText('Hi.');
  shows('Hi.', 'I am out of reach.');
  screen.getByText('Hi.');
  screen.getByText('I am out of reach.');
  for (let i = 0; i < 2; i++) act(() => vi.advanceTimersByTime(12_000));
  shows('Hi.');
  expect(screen.queryByText('Hi.')).toBeNull();
});
