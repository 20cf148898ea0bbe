import { useVoiceStore } from '../controller/voiceStore';
import type { CallerMood } from './CallerFace';
import type { Caller } from './callers';

/** Returns a function that tells what a companion is doing on the call. */
export function useMoods(isGroup: boolean): (caller: Caller) => CallerMood {
  const status = useVoiceStore((state) => state.status);
  const speakingId = useVoiceStore((state) => state.speakingId);
  const isThinking = useVoiceStore((state) => state.awaitsAnswer);
  return ({ id }) => {
    if (status === 'connecting') return 'ringing';
    if (status !== 'live') return 'still';
    if (speakingId === id) return 'speaking';
    if (isGroup) return speakingId ? 'quiet' : 'still';
    return isThinking ? 'thinking' : 'listening';
  };
}
