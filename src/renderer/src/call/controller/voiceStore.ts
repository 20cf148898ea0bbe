import type { CallEndReason } from '#shared/calls';
import { onProfileEnd, profileStore } from '../../link/profileStore';
import { changeConfig } from '../../stores/changeConfig';
import { useUiStore } from '../../stores/uiStore';
import type { Call } from './call';
import type { UserLine } from './conversation';
import { NO_CALL, type VoiceState } from './state';

/** The call that this window holds. */
export const useVoiceStore = profileStore<VoiceState>(NO_CALL);
onProfileEnd(() => endCall('scope_reset'));
const { getState: get, setState: set } = useVoiceStore;

let call: Call | null = null;
let calls = 0;

/** Calls a companion; one more joins a call that is under way. */
export async function startCall(characterId: string): Promise<void> {
  const { participants, status, introHold } = get();
  if (participants.length > 0 && status !== 'error') return addParticipant(characterId);
  const mine = ++calls;
  call = null;
  set({
    ...NO_CALL,
    introHold,
    participants: [characterId],
    callCharacterId: characterId,
    status: 'connecting',
  });
  const { Call } = await import('./call');
  if (mine !== calls) return;
  call = new Call(useVoiceStore, endCall);
  await call.dial(characterId);
}

export function addParticipant(characterId: string): void {
  const { participants } = get();
  if (participants.includes(characterId)) return;
  if (participants.length === 0) void startCall(characterId);
  else if (call) call.add(characterId);
  else set({ participants: [...participants, characterId] });
}

/** Takes a companion off the line; the last one ends the call. */
export function removeParticipant(
  characterId: string,
  reason: CallEndReason = 'companion_hangup',
): void {
  if (get().participants.includes(characterId)) call?.remove(characterId, reason);
}

export function endCall(reason: CallEndReason = 'user_hangup'): void {
  calls++;
  call?.end(reason);
  call = null;
  set(NO_CALL);
  const { view, navigate } = useUiStore.getState();
  const isShown = view.kind === 'voice-call' && reason !== 'scope_reset';
  if (isShown) navigate({ kind: 'chat', characterId: view.characterId });
}

/** Silences the companions at once. */
export const interrupt = (): void => call?.interrupt();

export function setMuted(muted: boolean): void {
  set({ muted });
  call?.setMuted(muted);
}

export function setDeafened(deafened: boolean): void {
  set({ deafened });
  call?.setDeafened(deafened);
}

/** Has the companions wait with what they say, for a few seconds at most. */
export function setIntroHold(introHold: boolean): void {
  if (call) call.setIntroHold(introHold);
  else set({ introHold });
}

/** The user is still there. */
export const confirmPresence = (): void => call?.notePresence();

export const isOnCall = (characterId: string): boolean =>
  call !== null && get().participants.includes(characterId);

/** What the user writes to a companion on the line is part of the call. */
export const writeOnCall = async (line: UserLine): Promise<void> =>
  call?.say({ ...line, typed: true });

/** Loads the recogniser that needs no connection, for this call and those to come. */
export async function acceptSttFallback(): Promise<void> {
  set({ sttFallbackPrompt: false, sttFallbackPercent: 0 });
  const { prefetchVoiceModel } = await import('../hearing/model');
  let language = 'en';
  // Without the setting only this call has it.
  await changeConfig(({ chat_language }) => {
    language = chat_language ?? language;
    return { stt_local_fallback: true };
  }).catch(() => {});
  const show = (sttFallbackPercent: number) => set({ sttFallbackPercent });
  const isThere = await prefetchVoiceModel(language, show).then(
    () => true,
    () => false,
  );
  set({ sttFallbackPercent: null });
  await call?.takeBackup(isThere);
}

export const dismissSttFallback = (): void => set({ sttFallbackPrompt: false });
export const dismissMicBlocked = (): void => set({ micBlocked: null });
