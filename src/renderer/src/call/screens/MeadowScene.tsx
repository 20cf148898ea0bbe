import { useEffect, useState } from 'react';
import { useReducedMotion } from '../../components/useReducedMotion';
import { Stage } from '../../guide/Stage';
import { setIntroHold, useVoiceStore } from '../controller/voiceStore';

const FOOTSTEP_VOLUME = 0.22;

/** A call with the guide in her meadow. She walks in when it is connected, and then speaks. */
export function MeadowScene({ characterId }: { characterId: string }) {
  const status = useVoiceStore((state) => state.status);
  const isSpeaking = useVoiceStore(({ speakingId }) => speakingId === characterId);
  const deafened = useVoiceStore((state) => state.deafened);
  const isReduced = useReducedMotion();
  // When the user returns to a running call, she is already there.
  const [hasArrived, setArrived] = useState(status === 'live');
  const isOver = status === 'error' || status === 'idle';

  useEffect(() => {
    if (hasArrived || isOver) return;
    setIntroHold(true);
    return () => setIntroHold(false);
  }, [hasArrived, isOver]);

  const standingPose = isSpeaking ? 'talking' : 'idle';
  return (
    <Stage
      place="centre"
      groundIn
      juk={hasArrived ? standingPose : status === 'live' ? 'entering' : 'hidden'}
      volume={deafened ? 0 : FOOTSTEP_VOLUME}
      instant={isReduced ? 'reduced_motion' : undefined}
      onMotion={(motion) => {
        if (motion === 'juk_entered') setArrived(true);
      }}
    />
  );
}
