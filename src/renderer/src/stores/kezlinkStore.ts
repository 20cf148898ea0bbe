import { create } from 'zustand';
import { KEZLINK_HOST_OFF, type KezlinkHostStatus } from '#shared/entrance/hostStatus';
import type { KezlinkAvailability } from '#shared/ipc/presence';
import { follow } from '../link/follow';
import { kez } from '../link/kez';

interface KezlinkState {
  /** Null until it is known whether rooms can be on the desktop here. */
  availability: KezlinkAvailability | null;
  /** How the room there fares. */
  status: KezlinkHostStatus;
}

/** The room on the desktop, as the main process keeps it. */
export const useKezlinkStore = create<KezlinkState>()(() => ({
  availability: null,
  status: KEZLINK_HOST_OFF,
}));
const { getState: get, setState: set } = useKezlinkStore;

follow(kez.onKezlinkAvailability, kez.kezlinkAvailability, (availability) => set({ availability }));
follow(kez.onKezlinkHostStatus, kez.kezlinkHostStatus, (status) => set({ status }));

/** Who lives on the desktop, also while her room is on its way there. */
export const movedInId = ({ state, characterId }: KezlinkHostStatus): string | null =>
  state === 'starting' || state === 'running' || state === 'restarting' ? characterId : null;

/** Whose room there kept stopping until it was given up. */
export const failedId = ({ state, characterId }: KezlinkHostStatus): string | null =>
  state === 'failed' ? characterId : null;

export const useResident = () => useKezlinkStore(({ status }) => movedInId(status));

export const useHasRooms = () =>
  useKezlinkStore(({ availability }) => availability?.enabled === true);

/** Waits until a room that is on its way is up; false if it won't come. */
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
