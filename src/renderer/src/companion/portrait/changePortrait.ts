import { bumpPortraitRef } from '../../components/portraitSrc';
import { inProfile } from '../../link/profileStore';
import { refreshCharacter } from '../../stores/dataStore';
import { enqueueCharacterSave } from '../editing/saveQueue';

/** Changes a companion's picture in its turn, and has every view show the new one. */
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
