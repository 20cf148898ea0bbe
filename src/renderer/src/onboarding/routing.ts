const FRESH_MS = 10 * 60_000;
const EXISTING_MS = 48 * 3_600_000;

/** How the user came to be signed in; none when they were before. */
export type SignInIntent = 'signin' | 'signup' | 'oauth' | null;

export type Route = 'complete-returning' | 'resume-as-new' | 'welcome-existing' | 'setup';

/**
 * Where somebody goes who has just signed in. Where their profile can't be read, the account's age
 * decides: whoever has been here before must not be asked their name again, which would replace it.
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
