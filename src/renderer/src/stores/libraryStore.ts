import type { UserConfig } from '#shared/config';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

interface LibraryState {
  /** Other users' companions that the user has invited. */
  addedWorldIds: ReadonlySet<string>;
  /** Built-in companions that the user has added to the home screen. */
  addedDefaultIds: ReadonlySet<string>;
}

/** Companions on the home screen besides the user's own. */
export const useLibraryStateStore = profileStore<LibraryState>({
  addedWorldIds: new Set(),
  addedDefaultIds: new Set(),
});

export const adoptLibrary = (config: UserConfig) =>
  useLibraryStateStore.setState({
    addedWorldIds: new Set(config.added_world_ids),
    addedDefaultIds: new Set(config.added_default_ids),
  });

/** Reads both lists again after a companion was added or removed. */
export const refreshLibrary = () => inProfile(kez.getConfig()).then(adoptLibrary, () => {});
