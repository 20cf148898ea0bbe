import { create } from 'zustand';
import { KEZLINK_HOST_OFF, type KezlinkHostStatus } from '#shared/entrance/hostStatus';
import type { KezlinkAvailability } from '#shared/ipc/presence';
import { follow } from '../link/follow';
import { kez } from '../link/kez';

interface KezlinkState {
  /** Whether this computer can show rooms on the desktop; `null` until known. */
  availability: KezlinkAvailability | null;
  /** The state of the room on the desktop. */
  status: KezlinkHostStatus;
}

/** The room on the desktop, as the main process reports it. */
export const useKezlinkStore = create<KezlinkState>()(() => ({
  availability: null,
  status: KEZLINK_HOST_OFF,
}));
const { getState: get, setState: set } = useKezlinkStore;

follow(kez.onKezlinkAvailability, kez.kezlinkAvailability, (availability) => set({ availability }));
follow(kez.onKezlinkHostStatus, kez.kezlinkHostStatus, (status) => set({ status }));

/** Returns the companion on the desktop, even while her room is starting. */
export const movedInId = ({ state, characterId }: KezlinkHostStatus): string | null =>
  state === 'starting' || state === 'running' || state === 'restarting' ? characterId : null;

/** Returns the companion whose room was given up after repeated crashes. */
export const failedId = ({ state, characterId }: KezlinkHostStatus): string | null =>
  state === 'failed' ? characterId : null;

export const useResident = () => useKezlinkStore(({ status }) => movedInId(status));

export const useHasRooms = () =>
  useKezlinkStore(({ availability }) => availability?.enabled === true);

/** Waits until a starting room is running. Resolves to `false` if it fails. */
export function whenRoomUp(characterId: string): Promise<boolean> {
  const isUp = ({ state, characterId: id }: KezlinkHostStatus) =>
    state === 'running' && id === characterId;
  return new Promise((resolve) => {
    if (isUp(get().status)) return resolve(true);
    const end = useKezlinkStore.subscribe(({ status }) => {
      if (!isUp(status) && movedInId(status) === characterId) return;
      end();
      resolve(isUp(status));
    });
  });
}
