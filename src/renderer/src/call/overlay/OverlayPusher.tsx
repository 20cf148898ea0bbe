import { useEffect } from 'react';
import { MAX_OVERLAY_PARTICIPANTS, type OverlayParticipant } from '#shared/calls';
import { classifyEmotion } from '#shared/faces/emotions';
import { useLangStore } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useDataStore } from '../../stores/dataStore';
import { lastMet } from '../../stores/party';
import { isGoingOn, usePlaying } from '../../stores/playing';
import { usePreferences } from '../../stores/preferences';
import { useSharing, watcherOf } from '../../stores/sharing';
import { setAvatarLevelTapEnabled } from '../audio/speechLevels';
import { interrupt, setMuted, useVoiceStore } from '../controller/voiceStore';
import { useCallers, useIsInCall } from '../screens/callers';
import { useModelOwners } from './useModelOwners';

/** Keeps the overlay window in sync with the call. */
export function OverlayPusher() {
  const mode = usePreferences((state) => state.avatar_mode);
  const avatarPrefs = usePreferences((state) => state.avatar_prefs);
  const { muted, speakingId, lastSpoken, lastSpokenId } = useVoiceStore();
  const watcher = useSharing(watcherOf);
  const onCall = useIsInCall() || watcher !== null;
  const lang = useLangStore((state) => state.lang);
  const callers = useCallers(useShownIds());
  const modelOwners = useModelOwners(callers.map(({ id }) => id));

  const participants = callers.map(({ id, name, character }): OverlayParticipant => {
    const speaking = id === speakingId;
    return {
      id,
      name,
      speaking,
      portrait: character?.portrait_image ?? null,
      frame: avatarPrefs?.[id]?.frame ?? 'circle',
      alwaysBright: avatarPrefs?.[id]?.always_bright ?? false,
      live2d: modelOwners.has(id),
      emotion: speaking && id === lastSpokenId ? classifyEmotion(lastSpoken) : null,
    };
  });
  const state = JSON.stringify({
    enabled: mode !== 'off' || watcher !== null,
    participants,
    onCall,
    sharing: watcher !== null,
    muted,
    lang,
    lastSpoken: lastSpoken.slice(0, 4000),
    lastSpokenId,
  });
  useEffect(() => {
    kez.voiceOverlaySet(JSON.parse(state)).catch(() => {});
  }, [state]);

  const isWatched = participants.length > 0;
  useEffect(() => {
    setAvatarLevelTapEnabled(isWatched);
    return () => setAvatarLevelTapEnabled(false);
  }, [isWatched]);
  useEffect(() => {
    const unsubscribers = [
      kez.onAvatarMuteRequest(() => setMuted(!useVoiceStore.getState().muted)),
      kez.onAvatarInterruptRequest(interrupt),
      kez.onAvatarStopSharingRequest(() => useSharing.getState().stop('user_stop')),
    ];
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe();
    };
  }, []);
  return null;
}

/**
 * Returns the companions on a call or in a game. Without any, it may be the one met last. A
 * companion who sees the screen is always shown.
 */
function useShownIds(): string[] {
  const mode = usePreferences((state) => state.avatar_mode);
  const onCall = useIsInCall();
  const participants = useVoiceStore((state) => state.participants);
  const plays = usePlaying((state) => state.plays);
  const watcher = useSharing(watcherOf);
  const characters = useDataStore((state) => state.characters);
  if (mode === 'off') return watcher ? [watcher] : [];
  const busy = new Set([
    ...(onCall ? participants : []),
    ...plays.filter(isGoingOn).map(({ characterId }) => characterId),
  ]);
  if (busy.size > 0 || mode !== 'always') return [...busy].slice(0, MAX_OVERLAY_PARTICIPANTS);
  const latest = characters.toSorted((a, b) => (lastMet(a) < lastMet(b) ? 1 : -1))[0];
  return latest ? [latest.id] : [];
}
