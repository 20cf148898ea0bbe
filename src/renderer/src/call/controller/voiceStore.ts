import type { CallEndReason } from '#shared/calls';
import { spokenLanguage } from '#shared/chatLanguage';
import { t } from '../../i18n/lang';
import { onProfileEnd, profileStore } from '../../link/profileStore';
import { changeConfig } from '../../stores/changeConfig';
import { useUiStore } from '../../stores/uiStore';
import { showLateError, useLateError } from '../../stores/useReport';
import type { Call } from './call';
import type { PendingLine, UserLine } from './conversation';
import { NO_CALL, type VoiceState } from './state';

/** The state of this window's only call. */
export const useVoiceStore = profileStore<VoiceState>(NO_CALL);
onProfileEnd(() => endCall('scope_reset'));
const { getState: get, setState: set } = useVoiceStore;

// A call may also start beside a game, and the user may leave its screen while it connects.
useVoiceStore.subscribe((now, before) => {
  if (now.status === before.status) return;
  const whyOf = ({ error }: VoiceState) => error ?? t('Call failed');
  if (now.status === 'error') {
    const isShown = useUiStore.getState().view.kind === 'voice-call' || now.micBlocked;
    if (!isShown) showLateError(whyOf(now));
  } else if (before.status === 'error' && useLateError.getState() === whyOf(before)) {
    useLateError.setState(null);
  }
});

let call: Call | null = null;
let callCount = 0;

const lineListeners = new Set<(line: PendingLine) => void>();
/** Calls a listener for each written line that is still being answered when the call ends. */
export const onLineLeft = (listener: (line: PendingLine) => void) =>
  void lineListeners.add(listener);

/** Calls a companion, or adds her to a running call. */
export async function startCall(characterId: string): Promise<void> {
  const { participants, status, introHold } = get();
  if (participants.length > 0 && status !== 'error') return addParticipant(characterId);
  const ownCount = ++callCount;
  call = null;
  set({
    ...NO_CALL,
    introHold,
    participants: [characterId],
    callCharacterId: characterId,
    status: 'connecting',
  });
  const { Call } = await import('./call').catch((error) => {
    // The screen then offers to try again.
    if (ownCount === callCount) set({ ...NO_CALL, status: 'error' });
    throw error;
  });
  if (ownCount !== callCount) return;
  call = new Call(useVoiceStore, endCall, (line) => {
    for (const listener of lineListeners) listener(line);
  });
  await call.dial(characterId);
}

export function addParticipant(characterId: string): void {
  const { participants } = get();
  if (participants.includes(characterId)) return;
  if (participants.length === 0) void startCall(characterId);
  else if (call) call.add(characterId);
  else set({ participants: [...participants, characterId] });
}

/** Removes a companion from the call. The last one ends it. */
export function removeParticipant(
  characterId: string,
  reason: CallEndReason = 'companion_hangup',
): void {
  if (get().participants.includes(characterId)) call?.remove(characterId, reason);
}

export function endCall(reason: CallEndReason = 'user_hangup'): void {
  callCount++;
  call?.end(reason);
  call = null;
  set(NO_CALL);
  const { view, navigate } = useUiStore.getState();
  const isShown = view.kind === 'voice-call' && reason !== 'scope_reset';
  if (isShown) navigate({ kind: 'chat', characterId: view.characterId });
}

export const interrupt = (): void => call?.interrupt();

export function setMuted(muted: boolean): void {
  set({ muted });
  call?.setMuted(muted);
}

export function setDeafened(deafened: boolean): void {
  set({ deafened });
  call?.setDeafened(deafened);
}

/** Delays the companions' first words, for a few seconds at most. */
export function setIntroHold(introHold: boolean): void {
  if (call) call.setIntroHold(introHold);
  else set({ introHold });
}

/** Tells the call that the user is still there. */
export const confirmPresence = (): void => call?.notePresence(true);

export const isOnCall = (characterId: string): boolean =>
  call !== null && get().participants.includes(characterId);

/** Sends a written line to the companions on the call. */
export const writeOnCall = async (line: UserLine): Promise<void> =>
  call?.say({ ...line, typed: true });

/** Downloads the offline speech recognition, for this call and later ones. */
export async function acceptSttFallback(): Promise<void> {
  set({ sttFallbackPrompt: false, sttFallbackPercent: 0 });
  let language = 'en';
  // If the setting can't be saved, only this call uses it.
  await changeConfig((config) => {
    language = spokenLanguage(config);
    return { stt_local_fallback: true };
  }).catch(() => {});
  const show = (sttFallbackPercent: number) => set({ sttFallbackPercent });
  const isThere = await import('../hearing/model')
    .then(({ prefetchVoiceModel }) => prefetchVoiceModel(language, show))
    .then(
      () => true,
      () => false,
    );
  set({ sttFallbackPercent: null });
  await call?.takeBackup(isThere);
}

export const dismissSttFallback = (): void => set({ sttFallbackPrompt: false });
export const dismissMicBlocked = (): void => set({ micBlocked: null });
