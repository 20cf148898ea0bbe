import { useEffect, useState } from 'react';
import type { AnimaStatus, AnimaTrigger } from '#shared/faces/anima';
import { kez } from '../../link/kez';

/** Has a companion's look for the room made, and tells how far it is. */
export function useLookState(characterId: string | null, trigger: AnimaTrigger) {
  const [status, setStatus] = useState<AnimaStatus | null>(null);
  useEffect(() => {
    if (!characterId) return;
    let isOver = false;
    const take = (now: AnimaStatus) => {
      if (!isOver && now.characterId === characterId) setStatus(now);
    };
    const end = kez.onKezlinkAnima(take);
    // Without an answer the next push tells.
    kez.kezlinkAnimaPrepare(characterId, trigger).then(take, () => {});
    return () => {
      isOver = true;
      end();
    };
  }, [characterId, trigger]);
  return status?.characterId === characterId ? status.state : 'idle';
}
