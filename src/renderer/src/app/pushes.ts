import { kez } from '../link/kez';
import { useDataStore } from '../stores/dataStore';

/** Feeds the stores with what the main process pushes, as long as the page lives. */
export function wirePushes(): void {
  const { setStatus } = useDataStore.getState();
  kez.onStatus(setStatus);
  kez.getBotStatuses().then(
    (statuses) => {
      const { summons } = useDataStore.getState();
      for (const status of statuses) if (!summons[status.characterId]) setStatus(status);
    },
    // The next push tells.
    () => {},
  );
}
