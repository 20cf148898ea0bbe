import { useEffect, useState } from 'react';
import { kez } from '../link/kez';
import { useUser } from './authStore';

/** Returns the signed-in user's handle; `null` until it is loaded, or without an account. */
export function useHandle(): string | null {
  const userId = useUser()?.id;
  const [loaded, setLoaded] = useState<{ userId: string; handle: string | null }>();
  useEffect(() => {
    if (!userId) return;
    kez.userGetProfile().then(
      ({ handle }) => setLoaded({ userId, handle }),
      () => {},
    );
  }, [userId]);
  return loaded && loaded.userId === userId ? loaded.handle : null;
}
