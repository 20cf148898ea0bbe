import { create } from 'zustand';
import { kez } from '../link/kez';

interface LibraryState {
  /** Companions of other owners that the user invited. */
  addedWorldIds: ReadonlySet<string>;
  /** Built-in companions that live on the home screen. */
  addedDefaultIds: ReadonlySet<string>;
  initialized: boolean;
  refresh(): Promise<void>;
}

/** Who, beside the user's own companions, belongs to the home screen. */
export const useLibraryStateStore = create<LibraryState>()((set) => ({
  addedWorldIds: new Set(),
  addedDefaultIds: new Set(),
  initialized: false,
  async refresh() {
    // Without an answer everybody stays where they were.
    const config = await kez.getConfig().catch(() => null);
    if (config) {
      set({
        addedWorldIds: new Set(config.added_world_ids),
        addedDefaultIds: new Set(config.added_default_ids),
      });
    }
    set({ initialized: true });
  },
}));
