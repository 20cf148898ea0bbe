import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { offerLocalImport } from '../account/localImport';
import { resumeAfterRestart, show } from '../account/openProfile';
import { readProfile } from '../account/readProfile';
import { noteFirstRun } from '../room/tour/tourOffer';
import { refreshTosStatus } from '../stores/authStore';
import { useUiStore } from '../stores/uiStore';
import { armFirstMoment } from '../tour/firstMomentStore';
import { firstMomentCompanion } from '../tour/plan';
import { resumeTutorial, startTutorial } from '../tour/tutorialStore';
import type { Welcome } from './useOnboard';

/** Shows the first screen after the first run: the new companion's, or home. */
export async function moveIn({ tutorial, characterId }: Welcome): Promise<void> {
  const { navigate, closeModal } = useUiStore.getState();
  const config = await readProfile();
  void refreshTosStatus();
  noteFirstRun({ isNew: tutorial });
  const met = firstMomentCompanion({ tutorial, characterId }, DEFAULT_CHARACTER_UUIDS.juk);
  if (met) {
    armFirstMoment(met);
    startTutorial(characterId);
    navigate(characterId ? { kind: 'unique-reveal', characterId } : { kind: 'home' });
  } else {
    closeModal();
    show((await resumeAfterRestart()) ?? (await resumeTutorial(config)) ?? { kind: 'home' });
    // New users get this offer later, at home.
    void offerLocalImport('onboarding', true);
  }
}
