import { useEffect } from 'react';
import type { ShownOverlay } from '#shared/calls';
import { useLangStore } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useFollowed } from '../../link/useFollowed';

/** Returns what the floating windows show; `null` if they show nothing. */
export function useOverlayState(): ShownOverlay | null {
  const state = useFollowed('overlay', kez.onVoiceOverlayState, kez.voiceOverlayGetState);
  const lang = state?.lang;
  useEffect(() => {
    if (lang) void useLangStore.getState().setLang(lang);
  }, [lang]);
  return state?.enabled && state.participants.length > 0 ? state : null;
}
