// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { setRoomTime } from '#shared/rooms/edits';
import { plainRoomState, type RoomState, sameState } from '#shared/rooms/state';
import { mug, testManifest, testState } from '#shared/rooms/testRoom';
import { testKez } from '../link/testKez';
import {
  addItemById,
  commitCompanionEdit,
  discardAndClose,
  edit,
  keepUnsaved,
  openRoom,
  requestClose,
  saveRoom,
  selectItem,
  undoEdit,
  undoIf,
  useEditorStore,
} from './editorStore';
import { answerLogin, endStep } from './guidedSetup';
import { isDirty } from './history';

vi.mock('../link/kez', () => import('../link/testKez'));

const manifest = testManifest();
const pack = { id: 'cozy', manifest, rev: 1, source: 'bundled' } as const;
const plant = { id: 'plant', x: 600, y: 560 };

/** The stored room; `null` for a companion without one. */
let stored: RoomState | null;
let isFull = false;
const kez = testKez({
  kezlinkPacks: async () => [pack],
  kezlinkRoomGet: async (characterId) => ({
    characterId,
    state: stored ?? testState(),
    pack,
    saved: stored !== null,
  }),
  kezlinkRoomSet: async (characterId, state) => {
    if (isFull) throw new Error('the disk is full');
    stored = structuredClone(state);
    return { characterId, state: stored, pack, saved: true };
  },
});

const now = useEditorStore.getState;
const room = () => now().history?.present as RoomState;
const close = vi.fn();
const open = (id = 'juk') => openRoom(id, close);

beforeEach(async () => {
  isFull = false;
  stored = testState({ items: [mug, plant] });
  localStorage.clear();
  useEditorStore.setState({ characterId: null, history: null });
  close.mockClear();
  await open();
});

test('doesn’t replace a room that can’t be read with a new one', async () => {
  kez.kezlinkRoomGet.mockRejectedValueOnce(new Error('EIO'));
  await open('sam');
  expect(now()).toMatchObject({ status: 'failed', history: null });
  expect(await saveRoom()).toBe(false);
  expect(kez.kezlinkRoomSet).not.toHaveBeenCalled();
});

test('restores unsaved changes, even after another room was open', async () => {
  edit((state) => setRoomTime(state, 'dusk'));
  edit((state) => setRoomTime(state, 'night'));
  await open();
  undoEdit();
  expect(room().time).toBe('dusk');
  keepUnsaved();
  await open('sam');
  await open();
  expect(room().time).toBe('dusk');
  discardAndClose();
  keepUnsaved();
  await open();
  expect(room().time).toBe('auto');
});

test('asks before closing if the changes couldn’t be saved', async () => {
  requestClose();
  expect(close).toHaveBeenCalledOnce();
  edit((state) => setRoomTime(state, 'dusk'));
  isFull = true;
  expect(await saveRoom()).toBe(false);
  requestClose();
  expect(close).toHaveBeenCalledOnce();
  expect(now()).toMatchObject({ saving: 'failed', asksToLeave: true });
});

test('keeps the undo history when its own save is reported back', async () => {
  edit((state) => setRoomTime(state, 'dusk'));
  await saveRoom();
  kez.push('onKezlinkRoomChanged', 'juk');
  await vi.waitFor(() => expect(kez.kezlinkRoomGet).toHaveResolved());
  expect(now().history?.past).toHaveLength(1);
  stored = testState({ time: 'night' });
  kez.push('onKezlinkRoomChanged', 'juk');
  await vi.waitFor(() => expect(room().time).toBe('night'));
  expect(now().history?.past).toHaveLength(0);
  stored = testState({ time: 'day' });
  kez.push('onKezlinkRoomChanged', '*');
  await vi.waitFor(() => expect(room().time).toBe('day'));
});

test('keeps the selected item while the companion changes the room', () => {
  selectItem(1);
  useEditorStore.setState({ carried: { index: 1, x: 1, y: 1, surface: -1, phase: 'lifted' } });
  const hers = { ...room(), items: room().items.slice(1) };
  commitCompanionEdit(hers);
  expect(now()).toMatchObject({ item: 0, carried: { index: 0 } });
  expect(undoIf(hers)).toBe(true);
  expect(undoIf(hers)).toBe(false);
  expect(now()).toMatchObject({ item: 1, carried: { index: 1 } });
  commitCompanionEdit({ ...room(), items: [mug] });
  expect(now()).toMatchObject({ item: null, carried: null });
  addItemById('plant');
  expect([now().item, room().items[1]?.id]).toEqual([1, 'plant']);
});

test('guides the user through a first room, and resumes at the same step', async () => {
  stored = plainRoomState(manifest);
  await open();
  expect(now().guide).toMatchObject({ step: 'room', plain: true, resumed: false });
  await endStep('completed');
  expect(stored).toMatchObject({ setup: { done: ['room'] } });
  expect(room().plain).toBeUndefined();
  await open();
  expect(now().guide).toMatchObject({ step: 'colours', resumed: true });
  for (const how of ['skipped', 'skipped', 'completed'] as const) await endStep(how);
  expect(stored?.setup).toBeUndefined();
  expect(close).toHaveBeenCalledOnce();
});

test('keeps unsaved changes if the save at the end of the setup fails', async () => {
  edit((state) => setRoomTime(state, 'dusk'));
  useEditorStore.setState({ login: { busy: false, note: null, resumed: false } });
  kez.kezlinkLoginItemSet.mockResolvedValueOnce({
    supported: true,
    enabled: false,
    needsApproval: false,
    decided: true,
  });
  await answerLogin(false);
  expect(close).not.toHaveBeenCalled();
  expect(now()).toMatchObject({ login: null, asksToLeave: true });
  expect(isDirty(now().history as never)).toBe(true);
  expect(sameState(room(), stored)).toBe(false);
});
