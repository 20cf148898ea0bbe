// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { KEZLINK_HOST_OFF, type KezlinkHostStatus } from '#shared/entrance/hostStatus';
import type { RoomPayload } from '#shared/rooms/pack';
import { defaultRoomState } from '#shared/rooms/state';
import { testKez } from '../../link/testKez';
import { useKezlinkStore } from '../../stores/kezlinkStore';
import { useUiStore } from '../../stores/uiStore';
import { useFlowStore } from './flowStore';
import { moveInOrOut, openKezlink } from './moves';
import { introSeen, liveHintDone } from './profileFlags';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const status = (state: KezlinkHostStatus['state'], characterId: string): KezlinkHostStatus => ({
  ...KEZLINK_HOST_OFF,
  state,
  characterId,
});
const roomOf = (characterId: string, saved: boolean): RoomPayload => ({
  characterId,
  saved,
  state: defaultRoomState(),
  pack: null,
});

const kez = testKez();
const setStatus = (now: KezlinkHostStatus) => useKezlinkStore.setState({ status: now });
beforeEach(() => {
  vi.clearAllMocks();
  testKez({
    kezlinkRoomGet: async (id) => roomOf(id, true),
    kezlinkHostStart: async (id) => status('starting', id),
    kezlinkHostStop: async () => KEZLINK_HOST_OFF,
    kezlinkStage: async () => ({ ok: true }),
    kezlinkOffer: async () => ({ shown: true }),
  });
  localStorage.clear();
  introSeen.set();
  setStatus(KEZLINK_HOST_OFF);
  useUiStore.setState({ view: { kind: 'home' }, modal: null });
  useFlowStore.setState({ isMoving: false, intro: null, liveHint: null, desktopHint: null });
});

test('a companion moves in at once, and the user learns when her room is ready', async () => {
  await Promise.all([moveInOrOut('mira', 'gear'), moveInOrOut('mira', 'gear')]);
  expect(kez.kezlinkHostStart).toHaveBeenCalledOnce();
  setStatus(status('starting', 'mira'));
  expect(useFlowStore.getState().liveHint).toBeNull();
  setStatus(status('running', 'mira'));
  await vi.waitFor(() =>
    expect(useFlowStore.getState().liveHint).toEqual({ characterId: 'mira', fresh: false }),
  );
});

test('the first move in a profile plays the intro, which learns whether it worked', async () => {
  localStorage.clear();
  await openKezlink('mira', 'button');
  expect(kez.kezlinkHostStart).toHaveBeenCalledWith('mira', { entrance: 'first_link' });
  const { intro } = useFlowStore.getState();
  expect(intro).toMatchObject({ trigger: 'first_link', stage: true });
  setStatus(status('starting', 'mira'));
  setStatus(status('failed', 'mira'));
  expect(await intro?.outcome).toBe(false);
});

test('asks the user before a first room, a swap and another attempt', async () => {
  const asked = async () => {
    await openKezlink('mira', 'button');
    const { modal } = useUiStore.getState();
    return modal?.kind === 'move-in' && modal.reason;
  };
  testKez({ kezlinkRoomGet: async (id) => roomOf(id, false) });
  expect(await asked()).toBe('first_room');
  testKez({ kezlinkRoomGet: async (id) => roomOf(id, true) });
  setStatus(status('running', 'zidu'));
  expect(await asked()).toBe('swap');
  setStatus(KEZLINK_HOST_OFF);
  expect(kez.kezlinkHostStart).not.toHaveBeenCalled();
  testKez({ kezlinkHostStart: async () => status('unsupported', 'mira') });
  expect(await asked()).toBe('retry');

  useUiStore.setState({ modal: null });
  testKez({ kezlinkHostStart: async () => status('starting', 'mira') });
  expect(await asked()).toBe(false);
  setStatus(status('starting', 'mira'));
  setStatus(status('failed', 'mira'));
  await vi.waitFor(() => expect(useUiStore.getState().modal).toMatchObject({ reason: 'retry' }));
});

test('a companion who already lives on the desktop moves out, or her room opens', async () => {
  liveHintDone.set();
  setStatus(status('running', 'mira'));
  await openKezlink('mira', 'button');
  expect(useUiStore.getState().view).toMatchObject({ kind: 'room-editor', characterId: 'mira' });
  await moveInOrOut('mira', 'gear');
  expect(kez.kezlinkHostStop).toHaveBeenCalledOnce();
  expect(kez.kezlinkHostStart).not.toHaveBeenCalled();
});

test('a companion can move in even if the local storage is full', async () => {
  const setItem = () => {
    throw new DOMException('full', 'QuotaExceededError');
  };
  vi.stubGlobal('localStorage', { getItem: () => '1', setItem });
  await openKezlink('mira', 'button');
  expect(kez.kezlinkHostStart).toHaveBeenCalledOnce();
  vi.unstubAllGlobals();
});
