import { kez } from '../link/kez';
import { usePreferences } from '../stores/preferences';

/** Accepts the terms for the signed-in account. */
export async function acceptTerms(): Promise<void> {
  const answer = await kez.tosAccept();
  if (!answer.ok) throw new Error(answer.message);
  // The main process has changed the setting in the same way.
  usePreferences.setState({ analytics_opt_out: false });
}
