import type { Character } from '#shared/character';
import { kez } from '../../link/kez';
import { profileCheck } from '../../link/profileStore';
import { updateStoredCharacter } from '../editing/saveQueue';

/**
 * Expands a companion's persona again from a short text; returns `null` if she was removed. Only
 * the final write is queued, so that other edits needn't wait.
 */
export async function regenerateStoredPersona(
  companionId: string,
  source: string,
  expansionRequestId: string,
): Promise<Character | null> {
  const isOpen = profileCheck();
  const stored = await kez.getCharacter(companionId);
  if (!stored) return null;
  const standard = (companion: Character, expanded: string): Character => ({
    ...companion,
    persona: { source, expanded },
    metadata: { ...companion.metadata, prompt_mode: 'standard' },
  });
  const { persona } = await kez.saveCharacter(standard(stored, ''), {
    expandOnly: true,
    expansionRequestId,
  });
  if (!isOpen()) return null;
  return updateStoredCharacter(companionId, (latest) => standard(latest, persona.expanded));
}
