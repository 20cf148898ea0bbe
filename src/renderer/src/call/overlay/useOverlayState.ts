import { useEffect, useState } from 'react';
import type { ShownOverlay } from '#shared/calls';
import { useLangStore } from '../../i18n/lang';
import { kez } from '../../link/kez';

/** What the main window has the floating ones show; null while that is nothing. */
export function useOverlayState(): ShownOverlay | null {
  const [state, setState] = useState<ShownOverlay | null>(null);
  useEffect(() => {
    let isPushed = false;
    const end = kez.onVoiceOverlayState((pushed) => {
      isPushed = true;
      setState(pushed);
    });
    kez.voiceOverlayGetState().then(
      (found) => isPushed || setState(found),
      () => {},
    );
    return end;
  }, []);
  const lang = state?.lang;
  useEffect(() => {
    if (lang) void useLangStore.getState().setLang(lang);
  }, [lang]);
  return state?.enabled && state.participants.length > 0 ? state : null;
}
