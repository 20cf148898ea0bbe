import type { Character } from '#shared/character';
import { NO_VOICE_ID } from '#shared/voice/choice';

/** Later, the voice may be back. */
const FAILURE_COUNTS_MS = 600_000;

/** Whose last line could not be spoken, and when that was. */
const failures = new Map<string, number>();

/** Notes whether a companion's line gets spoken. */
export async function notingHeard<T>(characterId: string, speaking: Promise<T>): Promise<T> {
  try {
    const spoken = await speaking;
    failures.delete(characterId);
    return spoken;
  } catch (error) {
    failures.set(characterId, Date.now());
    throw error;
  }
}

/** Whether what she says on a call can be heard, as far as her last line tells. */
export const canBeHeard = ({ id, metadata }: Pick<Character, 'id' | 'metadata'>): boolean =>
  metadata.voiceId !== NO_VOICE_ID && Date.now() - (failures.get(id) ?? 0) > FAILURE_COUNTS_MS;
