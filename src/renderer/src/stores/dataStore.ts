import { create } from 'zustand';
import type { Character } from '#shared/character';
import type { BotStatus } from '#shared/ipc/games';
import { kez } from '../link/kez';

interface DataState {
  /** The account whose profile is open; "local" without one. */
  scope: string;
  /** What companions call the user; empty until that is known. */
  userName: string;
  characters: Character[];
  /** A listing is under way. */
  loading: boolean;
  /** Why the last listing failed. */
  failure: unknown;
  /** What each companion in a game is up to; whoever plays nothing has no entry. */
  summons: Readonly<Record<string, BotStatus>>;
  loadCharacters(): Promise<void>;
  /** Reads one companion again after something changed it; without an answer it stays as it is. */
  refreshCharacter(id: string): Promise<void>;
  setStatus(status: BotStatus): void;
  /** Forgets everything, when another profile opens. */
  reset(): void;
}

const EMPTY = {
  scope: 'local',
  userName: '',
  characters: [],
  loading: true,
  failure: null,
  summons: {},
};

/** Counts what makes an answer that is still on its way worthless. */
let listings = 0;

/** The companions, as the main process knows them. */
export const useDataStore = create<DataState>()((set, get) => ({
  ...EMPTY,

  async loadCharacters() {
    const listing = ++listings;
    set({ loading: true, failure: null });
    try {
      const characters = await kez.listCharacters();
      if (listing === listings) set({ characters, loading: false });
    } catch (failure) {
      if (listing === listings) set({ loading: false, failure });
    }
  },

  async refreshCharacter(id) {
    // The listing may have read the companion before it changed.
    if (get().loading) return get().loadCharacters();
    const listing = listings;
    const character = await kez.getCharacter(id).catch(() => undefined);
    if (character === undefined || listing !== listings) return;
    set(({ characters }) => {
      if (!character) return { characters: characters.filter((c) => c.id !== id) };
      const known = characters.some((c) => c.id === id);
      return {
        characters: known
          ? characters.map((c) => (c.id === id ? character : c))
          : [...characters, character],
      };
    });
  },

  setStatus(status) {
    set(({ summons: { [status.characterId]: _, ...others } }) => ({
      summons: status.kind === 'idle' ? others : { ...others, [status.characterId]: status },
    }));
  },

  reset() {
    listings++;
    set(EMPTY);
  },
}));
