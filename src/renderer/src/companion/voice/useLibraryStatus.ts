import { useEffect, useEffectEvent, useState } from 'react';
import { kez } from '../../link/kez';

/** Returns whether a voice of the public library is still offered; `null` until known. */
export function useLibraryStatus(voiceId: string | null, onRemoved: () => void) {
  const [status, setStatus] = useState<'active' | 'removed' | null>(null);
  const reportRemoved = useEffectEvent(onRemoved);
  useEffect(() => {
    let isOver = false;
    setStatus(null);
    if (!voiceId) return;
    kez.voiceLibraryStatus({ voiceId }).then(
      ({ status }) => {
        if (isOver || (status !== 'active' && status !== 'removed')) return;
        setStatus(status);
        if (status === 'removed') reportRemoved();
      },
      () => {},
    );
    return () => {
      isOver = true;
    };
  }, [voiceId]);
  return status;
}
