import type { FileTroubles } from '#shared/ipc/program';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { profileStore } from '../link/profileStore';

/** Unreadable files that the user would miss. */
export const useFileTroubles = profileStore<FileTroubles>({ companions: [] });

let unfollow = () => {};

/** Reads the troubles of the open profile, and follows later ones. */
export function followFileTroubles(): void {
  unfollow();
  unfollow = follow(kez.onFileTroubles, kez.getFileTroubles, (troubles) =>
    useFileTroubles.setState(troubles, true),
  );
}
