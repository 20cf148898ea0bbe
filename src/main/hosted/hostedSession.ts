import { getCurrentAuthState } from './authState';
import { currentSession } from './client';

/** What the hosted API knows the user by; null for somebody it doesn't know. */
export async function hostedSession(): Promise<{ accessToken: string } | null> {
  if (getCurrentAuthState().kind === 'signed_in') return currentSession();
  // A development run lets nobody in particular talk to companions as well.
  const accessToken = process.env.KEZ_ACCESS_TOKEN;
  return accessToken ? { accessToken } : null;
}
