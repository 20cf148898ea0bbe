import { profileStore } from '../link/profileStore';
import { useDataStore } from '../stores/dataStore';
import { useUiStore } from '../stores/uiStore';

/** Whom somebody new talks to once they have been shown around. */
const useFirstMomentStore = profileStore<{ characterId: string | null }>({ characterId: null });

export const armFirstMoment = (characterId: string) =>
  useFirstMomentStore.setState({ characterId });

/** Opens that chat, if it is still to come. */
export function enterFirstMoment(): void {
  const { characterId } = useFirstMomentStore.getState();
  useFirstMomentStore.setState({ characterId: null });
  if (!characterId || !useDataStore.getState().characters.some(({ id }) => id === characterId)) {
    return;
  }
  useUiStore.getState().navigate({ kind: 'chat', characterId });
}
