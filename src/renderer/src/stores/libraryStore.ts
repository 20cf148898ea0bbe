import type { UserConfig } from '#shared/config';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

interface LibraryState {
  /** Companions of other owners that the user invited. */
  addedWorldIds: ReadonlySet<string>;
  /** Built-in companions that live on the home screen. */
  addedDefaultIds: ReadonlySet<string>;
}

/** Who, beside the user's own companions, belongs to the home screen. */
export const useLibraryStateStore = profileStore<LibraryState>({
  addedWorldIds: new Set(),
  addedDefaultIds: new Set(),
});

export const adoptLibrary = (config: UserConfig) =>
  useLibraryStateStore.setState({
    addedWorldIds: new Set(config.added_world_ids),
    addedDefaultIds: new Set(config.added_default_ids),
  });

/** Reads anew who belongs there, after somebody came or went. */
export const refreshLibrary = () => inProfile(kez.getConfig()).then(adoptLibrary, () => {});
