import type { Character } from '#shared/character';
import { kez } from '../../link/kez';
import { profileCheck } from '../../link/profileStore';
import { refreshCharacter } from '../../stores/dataStore';

/** The last save that each companion waits for. */
const tails = new Map<string, Promise<unknown>>();

/** Runs one save of a companion after the other; one that fails holds up none. */
export function enqueueCharacterSave<Result>(
  companionId: string,
  step: () => Promise<Result>,
): Promise<Result> {
  const before = tails.get(companionId) ?? Promise.resolve();
  const result = before.then(step);
  const tail = result.catch(() => {});
  tails.set(companionId, tail);
  void tail.then(() => {
    if (tails.get(companionId) === tail) tails.delete(companionId);
  });
  return result;
}

/**
 * Changes a companion as she is stored at that moment, so that two edits never undo one another.
 * Null when she is gone.
 */
export function updateStoredCharacter(
  companionId: string,
  apply: (stored: Character) => Character,
): Promise<Character | null> {
  const isOpen = profileCheck();
  return enqueueCharacterSave(companionId, async () => {
    const stored = isOpen() ? await kez.getCharacter(companionId) : null;
    if (!stored || !isOpen()) return null;
    try {
      return await kez.saveCharacter(apply(stored), { skipExpansion: true });
    } finally {
      // She may be stored, and private now, where others weren't to see her like this.
      await refreshCharacter(companionId);
    }
  });
}
