import { useEffect, useState } from 'react';
import { kez } from '../link/kez';
import { useUser } from './authStore';

/** Returns the signed-in user's handle; `null` until it is known, or without an account. */
export function useHandle(): string | null {
  const userId = useUser()?.id;
  const [known, setKnown] = useState<{ userId: string; handle: string | null }>();
  useEffect(() => {
    if (!userId) return;
    kez.userGetProfile().then(
      ({ handle }) => setKnown({ userId, handle }),
      () => {},
    );
  }, [userId]);
  return known && known.userId === userId ? known.handle : null;
}
