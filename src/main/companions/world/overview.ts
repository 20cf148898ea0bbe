import type { CharacterOverview } from '#shared/browse';
import { isBuiltIn } from '#shared/builtIns';
import { NO_VOICE_ID } from '#shared/voice/choice';
import { isPoolVoiceId } from '#shared/voice/poolVoiceIds';
import { getProfileNames } from '../../hosted/userNames';
import { currentUserId } from '../../profile/scope';
import { getCharacter } from '../characters';
import { previewVoiceIdFor } from '../voice/assigned';

/** What a companion's page tells beside what she is. Never rejects. */
export async function characterOverviewInfo(id: string): Promise<CharacterOverview> {
  const character = await getCharacter(id).catch(() => null);
  const { owner, metadata } = character ?? {};
  const isOthers = character && !isBuiltIn(character) && owner && owner !== currentUserId();
  const names = isOthers ? await getProfileNames([owner]) : undefined;
  const speaks = character && metadata?.voiceId !== NO_VOICE_ID;
  const voiceId = speaks ? previewVoiceIdFor(character) : null;
  return {
    creatorName: (owner && names?.get(owner)) ?? null,
    // Nobody is shown them yet.
    addCount: null,
    sampleVoiceId: isPoolVoiceId(voiceId) ? voiceId : null,
  };
}
