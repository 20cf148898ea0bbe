import { kez } from '../link/kez';
import { useDataStore } from './dataStore';
import { talksInGame, usePlaying } from './playing';

/** How long to wait for an answer. A game may never answer a line. */
const ANSWER_MS = 45_000;

/**
 * Waits for a companion's answer in her game. Resolves to `true` if the game ends first, so that
 * the line still needs an answer.
 */
export function isLeftByGame(characterId: string): Promise<boolean> {
  return new Promise((resolve) => {
    let timeout: ReturnType<typeof setTimeout> | undefined;
    const settle = (isLeft: boolean) => {
      clearTimeout(timeout);
      stopListening();
      stopWatching();
      resolve(isLeft);
    };
    const check = () => {
      clearTimeout(timeout);
      if (!talksInGame(characterId)) settle(true);
      // A paused companion answers only after the user resumes the game.
      else if (!useDataStore.getState().summons[characterId]?.paused) {
        timeout = setTimeout(settle, ANSWER_MS, false);
      }
    };
    const stopListening = kez.onChatMessage(({ characterId: id, message }) => {
      if (id === characterId && message.role === 'companion') settle(false);
    });
    const stopWatching = usePlaying.subscribe(check);
    check();
  });
}
