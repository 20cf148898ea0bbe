import type { FileTroubles } from '#shared/ipc/program';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { profileStore } from '../link/profileStore';

/** The files that keep the user from something of theirs. */
export const useFileTroubles = profileStore<FileTroubles>({ companions: [] });

let unfollow = () => {};

/** Asks anew for the profile that is open now, and hears of what is found later. */
export function followFileTroubles(): void {
  unfollow();
  unfollow = follow(kez.onFileTroubles, kez.getFileTroubles, (troubles) =>
    useFileTroubles.setState(troubles, true),
  );
}
