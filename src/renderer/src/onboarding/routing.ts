const FRESH_MS = 10 * 60_000;
const EXISTING_MS = 48 * 3_600_000;

/** How the user has signed in; `null` if they were already signed in. */
export type SignInIntent = 'signin' | 'signup' | 'oauth' | null;

export type Route = 'complete-returning' | 'resume-as-new' | 'welcome-existing' | 'setup';

/**
 * Returns what follows a sign-in. If the profile can't be read, the account's age decides: asking a
 * returning user for a name would replace the existing one.
 */
export function routeAfterAuth(
  mode: 'new' | 'returning',
  isSetUp: boolean | null,
  createdAt: string,
  intent: SignInIntent,
): Route {
  const age = Date.now() - Date.parse(createdAt);
  if (mode === 'returning') {
    return (isSetUp ?? !(age < FRESH_MS)) ? 'complete-returning' : 'resume-as-new';
  }
  return (isSetUp ?? (intent !== 'signup' && age > EXISTING_MS)) ? 'welcome-existing' : 'setup';
}
