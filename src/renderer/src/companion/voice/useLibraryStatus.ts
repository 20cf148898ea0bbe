import { useEffect, useEffectEvent, useState } from 'react';
import { kez } from '../../link/kez';

/** Returns whether a voice of the public library is still offered; `null` until known. */
export function useLibraryStatus(voiceId: string | null, onRemoved: () => void) {
  const [status, setStatus] = useState<'active' | 'removed' | null>(null);
  const reportRemoved = useEffectEvent(onRemoved);
  useEffect(() => {
    let isCancelled = false;
    setStatus(null);
    if (!voiceId) return;
    kez.voiceLibraryStatus({ voiceId }).then(
      ({ status }) => {
        if (isCancelled || (status !== 'active' && status !== 'removed')) return;
        setStatus(status);
        if (status === 'removed') reportRemoved();
      },
      () => {},
    );
    return () => {
      isCancelled = true;
    };
  }, [voiceId]);
  return status;
}
