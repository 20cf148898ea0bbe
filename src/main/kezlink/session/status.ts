import { isDeepStrictEqual } from 'node:util';
import { KEZLINK_HOST_OFF, type KezlinkHostStatus } from '#shared/entrance/hostStatus';
import { IpcChannel } from '#shared/ipc/contract';
import { Listeners } from '../../service/listeners';
import { pushTo } from '../../windows/push';
import { addonAvailability } from '../host/addon';

const changed = new Listeners<KezlinkHostStatus>('the room on the desktop');
export const onKezlinkHostStatus = changed.add.bind(changed);

/** Returns the status without a room. */
export function roomOff(): KezlinkHostStatus {
  const failure = addonAvailability();
  return failure ? { ...KEZLINK_HOST_OFF, state: 'unsupported', failure } : KEZLINK_HOST_OFF;
}

let status: KezlinkHostStatus | undefined;

export function kezlinkHostStatus(): KezlinkHostStatus {
  status ??= roomOff();
  return status;
}

export function setStatus(next: KezlinkHostStatus): void {
  const before = kezlinkHostStatus();
  if (isDeepStrictEqual(next, before)) return;
  status = next;
  changed.notify(next);
  // Don't push the measured frame rate: it changes all the time, and no page shows it.
  if (!isDeepStrictEqual({ ...next, fps: before.fps }, before))
    pushTo('main', IpcChannel.kezlink.hostStatusChanged, next);
}

export const patchStatus = (change: Partial<KezlinkHostStatus>): void =>
  setStatus({ ...kezlinkHostStatus(), ...change });

/** Whether a room is on the desktop, or about to be. */
export const kezlinkRoomUp = ({ state } = kezlinkHostStatus()): boolean =>
  state === 'starting' || state === 'running' || state === 'restarting';
