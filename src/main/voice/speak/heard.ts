import type { Character } from '#shared/character';
import { NO_VOICE_ID } from '#shared/voice/choice';

/** After this time, the voice may work again. */
const FAILURE_COUNTS_MS = 600_000;

/** When each companion's last line failed. An entry is deleted once she is heard again. */
const failures = new Map<string, number>();

/** Records whether a companion's line could be spoken. */
export async function recordSpeechResult<T>(characterId: string, speaking: Promise<T>): Promise<T> {
  try {
    const spoken = await speaking;
    failures.delete(characterId);
    return spoken;
  } catch (error) {
    failures.set(characterId, Date.now());
    throw error;
  }
}

/** Whether the companion can be heard on a call, judging by her last line. */
export const canBeHeard = ({ id, metadata }: Pick<Character, 'id' | 'metadata'>): boolean =>
  metadata.voiceId !== NO_VOICE_ID && Date.now() - (failures.get(id) ?? 0) > FAILURE_COUNTS_MS;
