import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

/** The companions that are stored in the account, on every computer of its user. */
export const useCloudCharactersStore = profileStore({
  cloudIds: new Set<string>() as ReadonlySet<string>,
  /** They have been listed; before that nobody knows. */
  initialized: false,
});

export async function refreshCloudCharacters(): Promise<void> {
  const { ids, ok } = await inProfile(kez.charsListCloud()).catch(() => ({ ids: [], ok: false }));
  if (ok) useCloudCharactersStore.setState({ cloudIds: new Set(ids), initialized: true });
}
