import { useEffect, useState } from 'react';
import { useVoiceStore } from '../controller/voiceStore';

/** Whatever she makes of it, by then she is done. */
const AT_MOST_MS = 30_000;

/** From what the user said until she answers. */
export function useThinking(): boolean {
  const [isThinking, setThinking] = useState(false);
  useEffect(
    () =>
      useVoiceStore.subscribe((state, before) => {
        if (state.speaking || state.status !== 'live') setThinking(false);
        else if (state.lastHeard && state.lastHeard !== before.lastHeard) setThinking(true);
      }),
    [],
  );
  useEffect(() => {
    if (!isThinking) return;
    const timer = setTimeout(() => setThinking(false), AT_MOST_MS);
    return () => clearTimeout(timer);
  }, [isThinking]);
  return isThinking;
}
