import type { Character } from '#shared/character';
import type { BotStatus } from '#shared/ipc/games/bots';
import { bumpPortraitRef } from '../components/portraitSrc';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

/** What another user has changed about a companion that the user invited from the World. */
interface WorldNews {
  /** The name that the user knows. */
  name: string;
  /** `null` if the companion is no longer in the World. */
  newName: string | null;
}

interface DataState {
  /** The account whose profile is open; "local" without one. */
  scope: string;
  /** What companions call the user; empty until known. */
  userName: string;
  /** The user's preferred language in the system, such as "de-AT". */
  systemLanguage: string | undefined;
  /** The user's own picture, in the form that `portraitSrc` takes. */
  userPicture: string | null;
  characters: Character[];
  /** The list of companions is loading. */
  loading: boolean;
  /** The error of the last attempt to load the list. */
  failure: unknown;
  /** The game status of each companion. Companions without a game have no entry. */
  summons: Readonly<Record<string, BotStatus>>;
  /** Shown one after another, each until the user closes it. */
  worldNews: readonly WorldNews[];
}

/** The open profile and its companions. */
export const useDataStore = profileStore<DataState>({
  scope: 'local',
  userName: '',
  systemLanguage: undefined,
  userPicture: null,
  characters: [],
  loading: true,
  failure: null,
  summons: {},
  worldNews: [],
});
const { getState: get, setState: set } = useDataStore;

/** Counts the requests for the list, so that only the newest answer is used. */
let listings = 0;

export async function loadCharacters(): Promise<void> {
  const listing = ++listings;
  set({ loading: true, failure: null });
  try {
    const characters = await inProfile(kez.listCharacters());
    if (listing === listings) set({ characters, loading: false });
    void showWithdrawn();
  } catch (failure) {
    if (listing === listings) set({ loading: false, failure });
  }
}

const addNews = (...news: WorldNews[]) =>
  set(({ worldNews }) => ({ worldNews: [...worldNews, ...news] }));

/** Tells the user who has left the World, maybe while no page was open. */
const showWithdrawn = () =>
  inProfile(kez.charsTakeWithdrawn()).then(
    (names) => addNews(...names.map((name) => ({ name, newName: null }))),
    () => {},
  );

/** Reads one companion again after a change. If that fails, she stays as she is. */
export async function refreshCharacter(id: string): Promise<void> {
  // The list that is loading may hold her old version.
  if (get().loading) return loadCharacters();
  const listing = listings;
  const character = await inProfile(kez.getCharacter(id)).catch(() => undefined);
  if (character === undefined || listing !== listings) return;
  set(({ characters }) => {
    if (!character) return { characters: characters.filter((c) => c.id !== id) };
    const isKnown = characters.some((c) => c.id === id);
    return {
      characters: isKnown
        ? characters.map((c) => (c.id === id ? character : c))
        : [...characters, character],
    };
  });
}

function setStatus(status: BotStatus): void {
  set(({ summons: { [status.characterId]: before, ...others } }) => {
    if (status.kind === 'idle') return { summons: others };
    // A transient error doesn't end the session, so keep its state.
    const now = status.transient
      ? { ...before, ...status, kind: before?.kind ?? 'online' }
      : status;
    return { summons: { ...others, [status.characterId]: now } };
  });
}

/** Ends a companion's game. The page shows that at once; the promise resolves when she has left. */
export async function leaveGame(characterId: string, game: string): Promise<void> {
  const status = get().summons[characterId];
  if (status?.game !== game) return;
  setStatus({ kind: 'idle', characterId, game: status.game });
  await kez.stop(characterId).catch(() => {});
}

kez.onStatus((status) => {
  setStatus(status);
  // The game may have changed her record.
  if (status.kind === 'idle') void refreshCharacter(status.characterId);
});
kez.onCharsArrived(async ({ characterId }) => {
  // Her portrait may have changed under the same file name.
  bumpPortraitRef(`${characterId}.png`);
  const find = () => get().characters.find(({ id }) => id === characterId);
  const before = find();
  await refreshCharacter(characterId);
  const after = find();
  if (!after) void showWithdrawn();
  else if (before?.kind === 'world' && before.name !== after.name) {
    addNews({ name: before.name, newName: after.name });
  }
});
kez.onUserNameChanged(({ name }) => set({ userName: name }));
// When the page is reloaded, companions may already be in games.
inProfile(kez.getBotStatuses()).then(
  (statuses) => {
    for (const status of statuses) if (!get().summons[status.characterId]) setStatus(status);
  },
  // Ignore the error: the next push brings the status.
  () => {},
);
