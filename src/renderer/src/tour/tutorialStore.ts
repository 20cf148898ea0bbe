import type { UserConfig } from '#shared/config';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { changeConfig } from '../stores/changeConfig';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { stepAfter, stepNamed, stepToResume, type TourStepName } from './steps';

interface Tutorial {
  step: TourStepName;
  /** Who was found for the user. */
  characterId: string | null;
}

/** The tour that the guide gives somebody new; null when there is none. */
export const useTutorialStore = profileStore<{ tutorial: Tutorial | null }>({ tutorial: null });

/** A quit comes back to where the tour was. */
function show(tutorial: Tutorial | null): void {
  useTutorialStore.setState({ tutorial });
  changeConfig({ tutorial_state: tutorial }).catch(() => {});
}

export const startTutorial = (characterId: string | null) =>
  show({ step: characterId ? 'meet' : 'terminal', characterId });

/** Goes on with a tour that is left over; answers with its screen, or null without one. */
export async function resumeTutorial(config: UserConfig | null): Promise<View | null> {
  const saved = config?.tutorial_state;
  if (!saved) return null;
  const met = saved.characterId;
  // She may be gone since.
  const stored = met ? await inProfile(kez.getCharacter(met)).catch(() => null) : null;
  const characterId = stored ? met : null;
  const step = stepToResume(saved.step, characterId);
  useTutorialStore.setState({ tutorial: { step, characterId } });
  return stepNamed(step).at(characterId ?? '');
}

/** Goes on from a step, and to where the next one is; false after the last. */
export function advanceTutorial(from: TourStepName): boolean {
  const { tutorial } = useTutorialStore.getState();
  // A click and a change of screens may both lead on.
  if (tutorial?.step !== from) return true;
  const step = stepAfter(from);
  if (!step) return false;
  const { characterId } = tutorial;
  const view = stepNamed(step).at(characterId ?? '');
  if (useUiStore.getState().view.kind !== view.kind) useUiStore.getState().navigate(view);
  show({ step, characterId });
  return true;
}

export const endTutorial = () => show(null);
