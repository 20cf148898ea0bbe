import { getClient } from '../hosted/client';

/** Calls `onToken` with the user's access token, now and at each change. */
export async function followAccessToken(
  onToken: (token: string | null) => void,
): Promise<() => void> {
  let hasReported = false;
  const { auth } = await getClient();
  const { data } = auth.onAuthStateChange((event, session) => {
    // The first event may arrive late, after newer ones.
    if (event === 'INITIAL_SESSION' && hasReported) return;
    hasReported = true;
    onToken(session?.access_token ?? null);
  });
  return () => data.subscription.unsubscribe();
}
