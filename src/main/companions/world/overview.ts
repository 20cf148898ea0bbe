import type { CharacterOverview } from '#shared/browse';
import { isBuiltIn } from '#shared/builtIns';
import { NO_VOICE_ID } from '#shared/voice/choice';
import { isPoolVoiceId } from '#shared/voice/poolVoiceIds';
import { getProfileNames } from '../../hosted/userNames';
import { currentUserId } from '../../profile/scope';
import { getCharacter } from '../characters';
import { previewVoiceIdFor } from '../voice/assigned';

/** Returns more facts for a companion's page, such as who created her. Never rejects. */
export async function characterOverviewInfo(id: string): Promise<CharacterOverview> {
  const character = await getCharacter(id).catch(() => null);
  const { owner, metadata } = character ?? {};
  const isOthers = character && !isBuiltIn(character) && owner && owner !== currentUserId();
  const names = isOthers ? await getProfileNames([owner]) : undefined;
  const speaks = character && metadata?.voiceId !== NO_VOICE_ID;
  const voiceId = speaks ? previewVoiceIdFor(character) : null;
  return {
    creatorName: (owner && names?.get(owner)) ?? null,
    // Pages don't show this number yet.
    addCount: null,
    sampleVoiceId: isPoolVoiceId(voiceId) ? voiceId : null,
  };
}
