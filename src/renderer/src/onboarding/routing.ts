const FRESH_MS = 10 * 60_000;
const EXISTING_MS = 48 * 3_600_000;

/** How the user has signed in; `null` if they were already signed in. */
export type SignInIntent = 'signin' | 'signup' | 'oauth' | null;

export type Route =
  | 'complete-returning'
  /** The account was only created by this sign-in, so the user may have meant another one. */
  | 'no-account'
  | 'not-set-up'
  | 'welcome-existing'
  | 'setup';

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
    const isFresh = age < FRESH_MS;
    if (isSetUp ?? !isFresh) return 'complete-returning';
    return intent === 'oauth' && isFresh ? 'no-account' : 'not-set-up';
  }
  return (isSetUp ?? (intent !== 'signup' && age > EXISTING_MS)) ? 'welcome-existing' : 'setup';
}
