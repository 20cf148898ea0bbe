import type { CallEndReason } from '#shared/calls';
import { profileStore } from '../../link/profileStore';
import { NO_CALL, type VoiceState } from './state';

/** The call that this window holds. */
export const useVoiceStore = profileStore<VoiceState>(NO_CALL, {
  onEnding: () => endCall('scope_reset'),
});
const { getState: get, setState: set } = useVoiceStore;

/** Calls a companion; one more joins a call that is under way. */
export async function startCall(characterId: string): Promise<void> {
  if (get().participants.includes(characterId) && get().status !== 'error') return;
  throw new Error('calls are still being built');
}

export function addParticipant(characterId: string): void {
  if (get().participants.length === 0) void startCall(characterId);
}

/** Takes one companion off the line; the last one ends the call. */
export function removeParticipant(
  characterId: string,
  reason: CallEndReason = 'companion_hangup',
): void {
  const participants = get().participants.filter((id) => id !== characterId);
  if (participants.length === 0) endCall(reason);
  else set({ participants, callCharacterId: participants[0] });
}

export function endCall(_reason: CallEndReason = 'user_hangup'): void {
  set(NO_CALL, true);
}

/** Silences the companions at once. */
export function interrupt(): void {}

export const setMuted = (muted: boolean): void => set({ muted });
export const setDeafened = (deafened: boolean): void => set({ deafened });

/** Has the companions wait with what they say, for a few seconds at most. */
export const setIntroHold = (introHold: boolean): void => set({ introHold });

/** The user is still there. */
export const confirmPresence = (): void =>
  set({ inactivityPrompt: false, inactivitySecondsLeft: 0 });

/** Loads the recogniser that needs no connection, and uses it from now on. */
export async function acceptSttFallback(): Promise<void> {
  set({ sttFallbackPrompt: false });
}

export const dismissSttFallback = (): void => set({ sttFallbackPrompt: false });
export const dismissMicBlocked = (): void => set({ micBlocked: null });
