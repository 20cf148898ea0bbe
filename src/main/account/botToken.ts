import { getClient } from '../hosted/client';

/** Reports the access token by which the hosted API knows the user: now, and at each change. */
export async function followAccessToken(
  onToken: (token: string | null) => void,
): Promise<() => void> {
  let isTold = false;
  const { auth } = await getClient();
  const { data } = auth.onAuthStateChange((event, session) => {
    // The client may read the first one long before it says so.
    if (event === 'INITIAL_SESSION' && isTold) return;
    isTold = true;
    onToken(session?.access_token ?? null);
  });
  return () => data.subscription.unsubscribe();
}
