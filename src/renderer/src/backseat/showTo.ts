import type { GameSelection } from '#shared/backseat/games';
import type { BackseatSource } from '#shared/backseat/session';
import type { VoiceState } from '../call/controller/state';
import { useVoiceStore } from '../call/controller/voiceStore';
import { profileCheck } from '../link/profileStore';
import { hasPlace, playsOf } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { awaitWindow, reportNotShared, share } from './share';

const PENDING_SHARE_TTL_MS = 180_000;

/** Without a source, the game's window is shared once it opens. */
type ShareTarget =
  { source: BackseatSource; game?: GameSelection } | { source?: never; game: GameSelection };

export const isOnCall = ({ participants, status }: VoiceState, characterId: string): boolean =>
  participants.includes(characterId) && status !== 'error';

/**
 * Shares something with a companion, and calls her if necessary. Returns `false` if sharing failed.
 */
export async function showTo(characterId: string, target: ShareTarget): Promise<boolean> {
  const { navigate } = useUiStore.getState();
  const isCalled = isOnCall(useVoiceStore.getState(), characterId);
  // A new choice replaces one that still waits for the call.
  cancelPending();
  if (!isCalled) shareOnceConnected(characterId, target);
  else if (!(await startShare(characterId, target, 'picker'))) return false;
  // Keep an open game in view beside the call.
  if (!isCalled || !playsOf(characterId).some(hasPlace)) {
    navigate({ kind: 'voice-call', characterId });
  }
  return true;
}

function startShare(
  characterId: string,
  { source, game }: ShareTarget,
  trigger: 'picker' | 'pending',
) {
  if (source) return share(characterId, source, game, trigger);
  awaitWindow(characterId, game);
  return true;
}

let cancelPending = () => {};

/**
 * Shares something once the call is connected. If that takes too long, the user has to choose again.
 * If the call fails, the choice is dropped.
 */
function shareOnceConnected(characterId: string, target: ShareTarget): void {
  const isOpen = profileCheck();
  const expiresAt = Date.now() + PENDING_SHARE_TTL_MS;
  cancelPending = useVoiceStore.subscribe((call, before) => {
    const isLive = call.status === 'live' && isOnCall(call, characterId);
    const isLate = Date.now() >= expiresAt;
    // A call that only begins now isn't the one for which the user chose this.
    const isDropped = hasFailed(call, before) || !isOpen() || (isLate && before.status === 'idle');
    if (!isLive && !isDropped) return;
    cancelPending();
    if (isDropped) return;
    if (isLate) reportNotShared();
    else void startShare(characterId, target, 'pending');
  });
}

/**
 * Whether the call has ended. A blocked microphone isn't final: the call starts once it is allowed.
 */
const hasFailed = ({ status, micBlocked }: VoiceState, before: VoiceState): boolean =>
  status === 'error' ? !micBlocked : status === 'idle' && before.status !== 'idle';
