import { patchCharacter } from '../companions/characters';
import { trackScopedWrite } from '../profile/barrier';
import { errorName } from '../service/log';
import { chatLog, shortId } from './turns';

/** Stores that the user has talked to a companion now. */
export async function stampLastChatted(characterId: string): Promise<void> {
  const last_chatted = new Date().toISOString();
  const stamp = patchCharacter(characterId, (character) => ({ ...character, last_chatted }));
  try {
    await trackScopedWrite(stamp);
  } catch (error) {
    chatLog.warn(`could not stamp last_chatted for ${shortId(characterId)}: ${errorName(error)}`);
  }
}
