import type { UserConfig } from '#shared/config';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { changeConfig } from '../stores/changeConfig';
import { companionOf } from '../stores/companions';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { isTimeFor, stepAfter, stepNamed, stepToResume, type TourStepName } from './steps';

interface TutorialState {
  /** The new user's tour; `null` if there is none. */
  tutorial: {
    step: TourStepName;
    /** The companion who was created for the user. */
    characterId: string | null;
  } | null;
  /** The rest of the tour waits until the user accepts it. */
  isWaiting: boolean;
}

export const useTutorialStore = profileStore<TutorialState>({ tutorial: null, isWaiting: false });

/** Whether a step of the tour is on the screen. While the tour waits, other things may appear. */
export const useIsTouring = (): boolean =>
  useTutorialStore(({ tutorial, isWaiting }) => tutorial !== null && !isWaiting);

/** Saved, so that the next start resumes the tour. */
function saveTutorial(tutorial: TutorialState['tutorial'], isWaiting = false): void {
  useTutorialStore.setState({ tutorial, isWaiting });
  changeConfig({ tutorial_state: tutorial }).catch(() => {});
}

export const startTutorial = (characterId: string | null) =>
  saveTutorial({ step: characterId ? 'meet' : 'terminal', characterId }, !characterId);

/**
 * Resumes a tour that the last run left open. Returns the screen of a first meeting, home for later
 * steps, and `null` without a tour.
 */
export async function resumeTutorial(config: UserConfig | null): Promise<View | null> {
  const saved = config?.tutorial_state;
  if (!saved) return null;
  const savedId = saved.characterId;
  // The companion may have been deleted.
  const stored = savedId ? await inProfile(kez.getCharacter(savedId)).catch(() => null) : null;
  const characterId = stored ? savedId : null;
  const step = stepToResume(saved.step, characterId);
  const { isAside: isMeeting, at } = stepNamed(step);
  useTutorialStore.setState({ tutorial: { step, characterId }, isWaiting: !isMeeting });
  return isMeeting ? at(characterId ?? '') : { kind: 'home' };
}

/** Opens the step after `from`. Returns `false` if that was the last. */
export function advanceTutorial(from: TourStepName): boolean {
  const { tutorial } = useTutorialStore.getState();
  // A click and a change of screens can both advance the same step.
  if (tutorial?.step !== from) return true;
  const { characterId } = tutorial;
  const step = stepAfter(from, characterId);
  if (!step) return false;
  // The first meeting changes no screens: the user stays with the new companion.
  const isMeeting = stepNamed(from).isAside;
  const isWaiting = isMeeting
    ? !stepNamed(step).isAside
    : !isTimeFor(step, companionOf(characterId));
  if (!isMeeting && !isWaiting) leadTo(step, characterId);
  saveTutorial({ step, characterId }, isWaiting);
  return true;
}

/** Hides the tour until the user accepts it again, except in the first meeting. */
export function pauseTutorial(): void {
  const { tutorial } = useTutorialStore.getState();
  if (tutorial && !stepNamed(tutorial.step).isAside) {
    useTutorialStore.setState({ isWaiting: true });
  }
}

/** Resumes a waiting tour on the screen of its step. */
export function unpauseTutorial(): void {
  const { tutorial } = useTutorialStore.getState();
  if (tutorial) leadTo(tutorial.step, tutorial.characterId);
  useTutorialStore.setState({ isWaiting: false });
}

/** Ends a waiting tour for this run. The next start offers it again. */
export function postponeTutorial(): void {
  if (useTutorialStore.getState().isWaiting) {
    useTutorialStore.setState({ tutorial: null, isWaiting: false });
  }
}

function leadTo(step: TourStepName, characterId: string | null): void {
  const { view, navigate, openModal, closeModal } = useUiStore.getState();
  const { at, opens } = stepNamed(step);
  const place = at(characterId ?? '');
  if (view.kind !== place.kind) navigate(place);
  if (opens) openModal(opens(characterId ?? ''));
  else closeModal();
}

export const endTutorial = () => saveTutorial(null);
