import { useEffect, useState } from 'react';
import { kez } from '../link/kez';

/** Tells whether the hosted service is available in the user's region. Assumes so until known. */
export function useRegion() {
  const [blocked, setBlocked] = useState(false);
  const [checking, setChecking] = useState(false);

  useEffect(() => {
    kez.regionStatus().then(
      (region) => region.blocked && setBlocked(true),
      () => {},
    );
  }, []);

  async function check(): Promise<void> {
    if (checking) return;
    setChecking(true);
    const region = await kez.regionStatus().catch(() => null);
    setChecking(false);
    if (region && !region.blocked) setBlocked(false);
  }

  return { blocked, checking, check, block: () => setBlocked(true) };
}
