import { Listeners } from '../service/listeners';
import { getCurrentAuthState } from './authState';
import { currentSession } from './client';

/** The user's session for the hosted API, or `null` if there is none. */
export async function hostedSession(): Promise<{ accessToken: string } | null> {
  if (getCurrentAuthState().kind === 'signed_in') return currentSession();
  // A development run can use companions without an account.
  const accessToken = process.env.KEZ_ACCESS_TOKEN;
  return accessToken ? { accessToken } : null;
}

const refused = new Listeners<void>('refused session');
/** Notifies listeners when the hosted API refuses the session. */
export const onSessionRefused = refused.add.bind(refused);
export const noteSessionRefused = (): void => refused.notify();
