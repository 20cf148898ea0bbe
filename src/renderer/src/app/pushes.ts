import { kez } from '../link/kez';
import { useDataStore } from '../stores/dataStore';
import { useUiStore } from '../stores/uiStore';

/** Feeds the stores with what the main process pushes, as long as the page lives. */
export function wirePushes(): void {
  followGames();
  follow(kez.onLlmCapability, kez.getLlmCapability, ({ vision, model, provider }) =>
    useUiStore.setState({ llmVision: vision, llmModel: model, llmProvider: provider }),
  );
}

/** A page that loads anew may find companions in a game. */
function followGames(): void {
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

/**
 * The main process pushes a state only when it changes, so the present one is asked for once. An
 * answer that a push has overtaken is old.
 */
export function follow<State>(
  subscribe: (listener: (state: State) => void) => void,
  ask: () => Promise<State>,
  take: (state: State) => void,
): void {
  let overtaken = false;
  subscribe((state) => {
    overtaken = true;
    take(state);
  });
  ask().then(
    (state) => {
      if (!overtaken) take(state);
    },
    // The next push tells.
    () => {},
  );
}
