import { nativeTheme } from 'electron';
import { CodedError } from '#shared/codedError';
import type { EntranceTrigger } from '#shared/entrance/arrival';
import type { HostFailure, KezlinkHostStatus } from '#shared/entrance/hostStatus';
import { IpcChannel } from '#shared/ipc/contract';
import type { HostStartOptions } from '#shared/ipc/presence';
import { isBlankRoom, isPlainRoom } from '#shared/rooms/state';
import { prepareAnima } from '../../avatars/faces/bake';
import { getCharacter } from '../../companions/characters';
import { onCompanionGone } from '../../companions/removal';
import { loadConfig, updateConfig } from '../../config/store';
import { accountSwitchingError, beginSessionStart } from '../../profile/barrier';
import { getActiveScope } from '../../profile/scope';
import { onProfileEnd } from '../../service/endings';
import { loggerFor } from '../../service/log';
import { capture } from '../../telemetry/analytics';
import { pushTo } from '../../windows/push';
import { kezlinkAvailability, kezlinkEnabled } from '../availability';
import { addonAvailability } from '../host/addon';
import { getRoomPayload, isRoomCharacterId, setKezlinkResident } from '../rooms/rooms';
import { HostPipe } from './hostPipe';
import { liveRoom, setLiveRoom } from './live';
import { followPower } from './power';
import { RoomSession } from './roomSession';
import { kezlinkHostStatus, roomOff, setStatus } from './status';

const logger = loggerFor('kezlink');

type StopReason = 'user_stop' | 'link_failed' | 'character_removed' | 'disabled';
type EndReason = StopReason | 'replaced' | 'account_switch' | 'app_quit' | 'failed';

/** Rooms open and close one after another. */
let lastTask: Promise<unknown> = Promise.resolve();
function enqueue<T>(work: () => Promise<T>): Promise<T> {
  const run = lastTask.then(work);
  lastTask = run.catch(() => {});
  return run;
}

/** Resolves when all earlier requests are done. */
export const kezlinkHostIdle = (): Promise<void> => enqueue(async () => {});

/** Moves a companion onto the desktop. She replaces the one who is there. */
export const startKezlinkHost = (
  characterId: string,
  options: HostStartOptions = {},
): Promise<KezlinkHostStatus> => enqueue(() => moveIn(characterId, options));

async function moveIn(characterId: string, { firstRoom = false, entrance }: HostStartOptions) {
  if (!kezlinkEnabled()) throw new CodedError('KEZLINK_DISABLED');
  if (!isRoomCharacterId(characterId)) throw new CodedError('KEZLINK_BAD_ID');
  await openRoom(characterId, 'host_start', async (isSwap) => {
    const kezlink_moved_in = { character_id: characterId, moved_in_at: Date.now() };
    await updateConfig((config) => ({ ...config, kezlink_moved_in }));
    await trackMovedIn(characterId, isSwap, firstRoom);
    return entrance ?? (isSwap ? 'switch' : 'move_in');
  });
  return kezlinkHostStatus();
}

/**
 * Opens the companion's room, unless it is open already. `announce` returns how she should appear.
 */
async function openRoom(
  characterId: string,
  animaTrigger: 'host_start' | 'host_restore',
  announce: (isSwap: boolean) => Promise<EntranceTrigger>,
): Promise<void> {
  if (!isSupported(characterId, animaTrigger === 'host_restore') || isOnDesktop(characterId))
    return;
  const guard = beginSessionStart();
  const isSwap = liveRoom() !== null;
  await end('replaced');
  if (!guard.stillValid()) throw accountSwitchingError();
  const trigger = await announce(isSwap);
  if (!guard.stillValid()) throw accountSwitchingError();
  await open(characterId, trigger);
  prepareAnima(characterId, animaTrigger);
}

const isOnDesktop = (characterId: string) => liveRoom()?.characterId === characterId;

const reportedFailures = new Set<HostFailure>();

function isSupported(characterId: string, restored: boolean): boolean {
  const reason = addonAvailability();
  if (!reason) return true;
  setStatus(roomOff());
  if (!reportedFailures.has(reason)) {
    reportedFailures.add(reason);
    capture('kezlink_unavailable', { reason, restored, character_id: characterId });
  }
  return false;
}

async function trackMovedIn(characterId: string, swapped: boolean, isFirst: boolean) {
  const room = await getRoomPayload(characterId).then(
    ({ state }) => state,
    () => null,
  );
  capture('kezlink_moved_in', {
    character_id: characterId,
    swapped,
    preset: room?.preset ?? null,
    first_room: isFirst,
    blank_room: isBlankRoom(room),
    ...(isPlainRoom(room) && {
      plain_room: true,
      plain_tone: nativeTheme.shouldUseDarkColors ? 'dark' : 'light',
    }),
  });
}

async function open(characterId: string, trigger: EntranceTrigger): Promise<void> {
  followPowerOnce();
  const pipe = await HostPipe.open();
  logger.info(`host starting for ${characterId}${trigger === 'restore' ? ' (restored)' : ''}`);
  const room = new RoomSession(characterId, trigger, {
    pipe,
    giveUp: (failure) => void end('failed', failure),
    moveOut: () => void stopKezlinkHost('user_stop', 'dock'),
  });
  setLiveRoom(room);
  setKezlinkResident(characterId);
}

let followsPower = false;
function followPowerOnce(): void {
  if (!followsPower) followPower(liveRoom);
  followsPower = true;
}

/** Ends the room on the desktop, if there is one. */
async function end(reason: EndReason, failure?: HostFailure): Promise<void> {
  const room = liveRoom();
  if (!room) return;
  setLiveRoom(null);
  setKezlinkResident(null);
  const ended = room.end(reason, failure);
  const { characterId } = room;
  setStatus(failure ? { ...roomOff(), state: 'failed', characterId, failure } : roomOff());
  await ended;
}

/** Removes the companion from the desktop. */
export function stopKezlinkHost(
  reason: StopReason = 'user_stop',
  via: 'app' | 'dock' = 'app',
): Promise<KezlinkHostStatus> {
  const scope = getActiveScope();
  return enqueue(() => moveOut(reason, scope, via));
}

async function moveOut(reason: StopReason, scope: string, via: 'app' | 'dock' = 'app') {
  if (reason === 'user_stop') {
    const characterId = liveRoom()?.characterId ?? (await movedIn(scope).catch(() => null));
    if (characterId) capture('kezlink_moved_out', { character_id: characterId, via });
  }
  await end(reason);
  await forgetMovedIn(scope).catch((error) =>
    logger.warn(`clear moved-in failed: ${(error as Error).message}`),
  );
  return kezlinkHostStatus();
}

const movedIn = async (scope: string) =>
  (await loadConfig({ scope })).kezlink_moved_in?.character_id ?? null;

/**
 * Deletes the note that a companion lives on this profile's desktop. With an id, only if it is
 * hers.
 */
async function forgetMovedIn(scope: string, characterId?: string): Promise<void> {
  const resident = await movedIn(scope);
  if (resident === null || (characterId && resident !== characterId)) return;
  await updateConfig((config) => ({ ...config, kezlink_moved_in: null }), { scope });
}

/** Brings back the companion who lives on this profile's desktop. Never rejects. */
export const restoreKezlinkHost = (): Promise<void> =>
  enqueue(restore).catch((error) => logger.warn(`restore failed: ${error.message}`));

async function restore(): Promise<void> {
  const scope = getActiveScope();
  const characterId = await movedIn(scope);
  pushTo('main', IpcChannel.kezlink.availabilityChanged, kezlinkAvailability());
  if (!kezlinkEnabled()) return end('disabled');
  if (!characterId) return end('replaced');
  // A companion who can't be read still exists.
  if ((await getCharacter(characterId).catch(() => undefined)) === null) {
    logger.info(`restore: ${characterId} no longer exists, clearing the move-in`);
    await end('character_removed');
    return forgetMovedIn(scope, characterId);
  }
  await openRoom(characterId, 'host_restore', async () => 'restore');
}

onCompanionGone((characterId) => {
  const scope = getActiveScope();
  enqueue(async () => {
    if (isOnDesktop(characterId)) await moveOut('character_removed', scope);
    else await forgetMovedIn(scope, characterId);
  }).catch((error) => logger.warn(`character removed cleanup failed: ${error.message}`));
});

onProfileEnd(
  'the room on the desktop',
  async (reason) => {
    await end(reason);
    // A companion may still have been moving in.
    await enqueue(() => end(reason));
  },
  'room',
);
