import { useUser } from '../stores/authStore';
import { useDataStore } from '../stores/dataStore';

/** Tells whether the signed-in account's own profile is open. */
export function useHasArrived(): boolean {
  const user = useUser();
  const scope = useDataStore((state) => state.scope);
  return user !== null && user.id.toLowerCase() === scope;
}
