import { kez } from '../link/kez';
import { useDataStore } from './dataStore';
import { talksInGame, usePlaying } from './playing';

/** A game may have no answer to a line that it has taken. */
const ANSWER_MS = 45_000;

/**
 * Waits until a companion has answered in her game. Returns true if the game ended first, so that
 * the line is still to be answered.
 */
export function isLeftByGame(characterId: string): Promise<boolean> {
  return new Promise((resolve) => {
    let late: ReturnType<typeof setTimeout> | undefined;
    const settle = (isLeft: boolean) => {
      clearTimeout(late);
      stopListening();
      stopWatching();
      resolve(isLeft);
    };
    const look = () => {
      clearTimeout(late);
      if (!talksInGame(characterId)) settle(true);
      // She answers when the user lets her go on.
      else if (!useDataStore.getState().summons[characterId]?.paused) {
        late = setTimeout(settle, ANSWER_MS, false);
      }
    };
    const stopListening = kez.onChatMessage(({ characterId: id, message }) => {
      if (id === characterId && message.role === 'companion') settle(false);
    });
    const stopWatching = usePlaying.subscribe(look);
    look();
  });
}
