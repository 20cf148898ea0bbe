import { VOICES } from 'lorewright';
import type { CharacterOverview } from '#shared/browse';
import { isBuiltIn } from '#shared/builtIns';
import { getProfileNames } from '../../hosted/userNames';
import { currentUserId } from '../../profile/scope';
import { getCharacter } from '../characters';

/** What a companion's page tells beside what she is. Never rejects. */
export async function characterOverviewInfo(id: string): Promise<CharacterOverview> {
  const character = await getCharacter(id).catch(() => null);
  const { owner, metadata } = character ?? {};
  const isOthers = character && !isBuiltIn(character) && owner && owner !== currentUserId();
  const names = isOthers ? await getProfileNames([owner]) : undefined;
  const voice = VOICES.find((voice) => voice.id === metadata?.voiceId);
  return {
    creatorName: (owner && names?.get(owner)) ?? null,
    // Nobody is shown them yet.
    addCount: null,
    sampleVoiceId: voice?.id ?? null,
  };
}
