import type { Character } from '#shared/character';
import type { BotStatus } from '#shared/ipc/games/bots';
import { bumpPortraitRef } from '../components/portraitSrc';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

interface DataState {
  /** The account whose profile is open; "local" without one. */
  scope: string;
  /** What companions call the user; empty until that is known. */
  userName: string;
  /** The user's own picture, as `portraitSrc` takes it. */
  userPicture: string | null;
  characters: Character[];
  /** A listing is under way. */
  loading: boolean;
  /** Why the last listing failed. */
  failure: unknown;
  /** What each companion in a game is up to; whoever plays nothing has no entry. */
  summons: Readonly<Record<string, BotStatus>>;
}

/** The companions, as the main process knows them. */
export const useDataStore = profileStore<DataState>({
  scope: 'local',
  userName: '',
  userPicture: null,
  characters: [],
  loading: true,
  failure: null,
  summons: {},
});
const { getState: get, setState: set } = useDataStore;

/** Counts the listings: only the newest has a say. */
let listings = 0;

export async function loadCharacters(): Promise<void> {
  const listing = ++listings;
  set({ loading: true, failure: null });
  try {
    const characters = await inProfile(kez.listCharacters());
    if (listing === listings) set({ characters, loading: false });
  } catch (failure) {
    if (listing === listings) set({ loading: false, failure });
  }
}

/** Reads one companion again after something changed it; without an answer it stays as it is. */
export async function refreshCharacter(id: string): Promise<void> {
  // The listing may have read the companion before it changed.
  if (get().loading) return loadCharacters();
  const listing = listings;
  const character = await inProfile(kez.getCharacter(id)).catch(() => undefined);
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
}

function setStatus(status: BotStatus): void {
  set(({ summons: { [status.characterId]: before, ...others } }) => {
    if (status.kind === 'idle') return { summons: others };
    // Trouble that doesn't end the session leaves her where she is.
    const now = status.transient
      ? { ...before, ...status, kind: before?.kind ?? 'online' }
      : status;
    return { summons: { ...others, [status.characterId]: now } };
  });
}

/** Has a companion leave a game. Here that is over at once; it settles when she is gone. */
export async function leaveGame(characterId: string, game: string): Promise<void> {
  const status = get().summons[characterId];
  if (status?.game !== game) return;
  setStatus({ kind: 'idle', characterId, game: status.game });
  await kez.stop(characterId).catch(() => {});
}

kez.onStatus((status) => {
  setStatus(status);
  // What she did there may stand in her record.
  if (status.kind === 'idle') void refreshCharacter(status.characterId);
});
kez.onCharsArrived(({ characterId }) => {
  // Her picture may be another one, under the same name.
  bumpPortraitRef(`${characterId}.png`);
  void refreshCharacter(characterId);
});
// A page that loads anew may find companions in a game.
inProfile(kez.getBotStatuses()).then(
  (statuses) => {
    for (const status of statuses) if (!get().summons[status.characterId]) setStatus(status);
  },
  // The next push tells.
  () => {},
);
