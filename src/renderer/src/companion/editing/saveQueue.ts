import type { Character } from '#shared/character';
import { beforeClose } from '../../link/beforeClose';
import { kez } from '../../link/kez';
import { profileCheck } from '../../link/profileStore';
import { refreshCharacter } from '../../stores/dataStore';

/** The last queued save of each companion. */
const tails = new Map<string, Promise<unknown>>();
beforeClose(() => Promise.all(tails.values()));

/** Runs the saves of a companion one after the other. A failed one doesn't stop the rest. */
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
 * Changes the companion's stored record, not the page's copy, so that two edits never undo each
 * other. Returns `null` if she was removed.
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
      // If publishing the change fails, she is still stored, but as private.
      await refreshCharacter(companionId);
    }
  });
}
