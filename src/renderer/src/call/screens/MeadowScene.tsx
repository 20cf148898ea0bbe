import { useEffect, useState } from 'react';
import { useReducedMotion } from '../../components/useReducedMotion';
import { Stage } from '../../guide/Stage';
import { setIntroHold, useVoiceStore } from '../controller/voiceStore';

const FOOTSTEP_VOLUME = 0.22;

/** The guide takes a call on her meadow: she walks in once it is connected, and speaks then. */
export function MeadowScene({ characterId }: { characterId: string }) {
  const status = useVoiceStore((state) => state.status);
  const isSpeaking = useVoiceStore(({ speakingId }) => speakingId === characterId);
  const deafened = useVoiceStore((state) => state.deafened);
  const isReduced = useReducedMotion();
  // Whoever comes back to a call finds her where she was.
  const [hasArrived, setArrived] = useState(status === 'live');
  const isOver = status === 'error' || status === 'idle';

  useEffect(() => {
    if (hasArrived || isOver) return;
    setIntroHold(true);
    return () => setIntroHold(false);
  }, [hasArrived, isOver]);

  const standing = isSpeaking ? 'talking' : 'idle';
  return (
    <Stage
      place="centre"
      groundIn
      juk={hasArrived ? standing : status === 'live' ? 'entering' : 'hidden'}
      volume={deafened ? 0 : FOOTSTEP_VOLUME}
      instant={isReduced ? 'reduced_motion' : undefined}
      onMotion={(motion) => {
        if (motion === 'juk_entered') setArrived(true);
      }}
    />
  );
}
