import type { GameSelection } from '#shared/backseat/games';
import type { BackseatSource } from '#shared/backseat/session';
import type { VoiceState } from '../call/controller/state';
import { useVoiceStore } from '../call/controller/voiceStore';
import { profileCheck } from '../link/profileStore';
import { hasPlace, playsOf } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { awaitWindow, share } from './share';

const PENDING_SHARE_TTL_MS = 180_000;

/** Without a source, the game's window is shared as soon as it is there. */
type Shown =
  { source: BackseatSource; game?: GameSelection } | { source?: never; game: GameSelection };

export const isOnCall = ({ participants, status }: VoiceState, characterId: string): boolean =>
  participants.includes(characterId) && status !== 'error';

/** Shows something to a companion, whom it calls for that. False if she can't see it. */
export async function showTo(characterId: string, shown: Shown): Promise<boolean> {
  const { navigate } = useUiStore.getState();
  const isCalled = isOnCall(useVoiceStore.getState(), characterId);
  // Whoever chooses anew while it rings wants this, and not what they chose before.
  forget();
  if (!isCalled) showOnCall(characterId, shown);
  else if (!(await begin(characterId, shown, 'picker'))) return false;
  // A game stays in sight beside the call.
  if (!isCalled || !playsOf(characterId).some(hasPlace)) {
    navigate({ kind: 'voice-call', characterId });
  }
  return true;
}

function begin(characterId: string, { source, game }: Shown, trigger: 'picker' | 'pending') {
  if (source) return share(characterId, source, game, trigger);
  awaitWindow(characterId, game);
  return true;
}

let forget = () => {};

/** Waits for a call with her. One that never comes about takes it along. */
function showOnCall(characterId: string, shown: Shown): void {
  const isOpen = profileCheck();
  const timer = setTimeout(() => forget(), PENDING_SHARE_TTL_MS);
  const unfollow = useVoiceStore.subscribe((call, before) => {
    const isLive = call.status === 'live' && isOnCall(call, characterId);
    if (!isLive && !hasFailed(call, before) && isOpen()) return;
    forget();
    if (isLive && isOpen()) void begin(characterId, shown, 'pending');
  });
  forget = () => {
    clearTimeout(timer);
    unfollow();
  };
}

/** A closed microphone can still be opened, and the call begins then. */
const hasFailed = ({ status, micBlocked }: VoiceState, before: VoiceState): boolean =>
  status === 'error' ? !micBlocked : status === 'idle' && before.status !== 'idle';
