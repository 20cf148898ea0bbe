import { bumpPortraitRef } from '../../components/portraitSrc';
import { inProfile } from '../../link/profileStore';
import { refreshCharacter } from '../../stores/dataStore';
import { enqueueCharacterSave } from '../editing/saveQueue';

/** Queues a change of a companion's picture, and then shows the new one everywhere. */
export async function changePortrait<Answer>(
  companionId: string,
  change: () => Promise<Answer>,
): Promise<Answer> {
  const answer = await inProfile(enqueueCharacterSave(companionId, change));
  await refreshPortrait(companionId);
  return answer;
}

export async function refreshPortrait(companionId: string): Promise<void> {
  bumpPortraitRef(`${companionId}.png`);
  await refreshCharacter(companionId);
}
