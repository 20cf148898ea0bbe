import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { FirstMoment } from '#shared/firstMoment';
import { useVoiceStore } from '../call/controller/voiceStore';
import { kez } from '../link/kez';
import { profileStore } from '../link/profileStore';
import { useDataStore } from '../stores/dataStore';
import { usePlaying } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';

interface FirstMomentState {
  /** The companion whom a new user has just met; `null` for everybody else. */
  characterId: string | null;
  /** The companion greets the user, then offers activities until one is chosen. */
  status: 'armed' | 'greeting' | 'ready' | 'failed' | 'done' | null;
  /** Ordered from best to worst. */
  offers: readonly FirstMoment[];
  /** When the offers were first seen. */
  shownAt: number | null;
}

const NONE: FirstMomentState = { characterId: null, status: null, offers: [], shownAt: null };

/** A new user's first chat, after the tour. */
export const useFirstMomentStore = profileStore(NONE);
const { getState: get, setState: set } = useFirstMomentStore;

/** Whether the new user hasn't chosen an activity yet. */
const isPending = ({ status }: FirstMomentState) =>
  ['armed', 'greeting', 'ready'].includes(status ?? '');
export const useIsFirstMoment = (): boolean => useFirstMomentStore(isPending);

export const armFirstMoment = (characterId: string) =>
  set({ ...NONE, characterId, status: 'armed' });

/**
 * Opens the first chat if it is still to come, and returns whether it did. Users who have left it
 * aren't taken back.
 */
export function enterFirstMoment(): boolean {
  const { characterId, shownAt } = get();
  if (!characterId || shownAt !== null || !isPending(get())) return false;
  if (!useDataStore.getState().characters.some(({ id }) => id === characterId)) {
    greetingResult(characterId, false, 'no_companion');
    return false;
  }
  useUiStore.getState().navigate({ kind: 'chat', characterId });
  return true;
}

/**
 * Returns the activity that the greeting should lead to. `undefined` unless the companion was just
 * met.
 */
export async function greetingOptions(
  characterId: string,
  currentOffers: () => Promise<readonly FirstMoment[]>,
): Promise<{ firstMoment: { primary: FirstMoment } } | undefined> {
  if (get().characterId !== characterId || get().status !== 'armed') return undefined;
  set({ status: 'greeting' });
  const offers = await currentOffers();
  if (get().characterId !== characterId || get().status !== 'greeting') return undefined;
  set({ offers });
  const [primary] = offers;
  return primary && { firstMoment: { primary } };
}

type MissReason =
  'no_companion' | 'history' | 'already_loaded' | 'no_greeting' | 'greeting_failed' | 'typed_first';

/** Notes whether the greeting worked, or why there was none. */
export function greetingResult(
  characterId: string,
  ok: boolean,
  reason: MissReason = 'no_greeting',
) {
  const { characterId: metId, status } = get();
  if (metId !== characterId || (status !== 'armed' && status !== 'greeting')) return;
  set({ status: ok ? 'ready' : 'failed' });
  if (!ok) kez.track('first_moment_fallback', { reason });
}

export function markShown(): void {
  const { characterId, status, offers, shownAt } = get();
  if (status !== 'ready' || shownAt !== null) return;
  set({ shownAt: Date.now() });
  kez.track('first_moment_shown', {
    primary: offers[0] ?? null,
    minecraft_offered: offers.includes('minecraft'),
    backseat_offered: offers.includes('backseat'),
    companion: characterId === DEFAULT_CHARACTER_UUIDS.juk ? 'juk' : 'generated',
  });
}

/** Ends the offers. */
export function act(action: FirstMoment | 'dismiss' | 'typed'): void {
  const { status, offers, shownAt } = get();
  if (status !== 'ready') return;
  set({ status: 'done' });
  kez.track('first_moment_action', {
    action,
    primary: offers[0] ?? null,
    ms_since_shown: shownAt && Date.now() - shownAt,
  });
}

/** Ends the offers: the user has started something without them. */
export function noteChosen(characterId: string, action: 'typed' | 'call' | 'dismiss'): void {
  if (get().characterId !== characterId) return;
  act(action);
  greetingResult(characterId, false, 'typed_first');
}

useVoiceStore.subscribe(({ participants }, before) => {
  const joined = participants.filter((id) => !before.participants.includes(id));
  for (const id of joined) noteChosen(id, 'call');
});
usePlaying.subscribe(({ plays }) => {
  for (const { characterId } of plays) noteChosen(characterId, 'dismiss');
});
