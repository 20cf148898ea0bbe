import type { UserConfig } from '#shared/config';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';
import { changeConfig } from '../stores/changeConfig';
import { companionOf } from '../stores/companions';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { isTimeFor, stepAfter, stepNamed, stepToResume, type TourStepName } from './steps';

interface TutorialState {
  /** The tour that the guide gives somebody new; null when there is none. */
  tutorial: {
    step: TourStepName;
    /** Who was found for the user. */
    characterId: string | null;
  } | null;
  /** The rest of the tour waits until the user accepts it. */
  isWaiting: boolean;
}

export const useTutorialStore = profileStore<TutorialState>({ tutorial: null, isWaiting: false });

/** Whether there is a tour that isn't over yet. */
export const useIsInTutorial = (): boolean => useTutorialStore(({ tutorial }) => tutorial !== null);

/** Whether the guide is showing somebody around just now. */
export const useIsTouring = (): boolean =>
  useTutorialStore(({ tutorial, isWaiting }) => tutorial !== null && !isWaiting);

/** A quit comes back to where the tour was. */
function show(tutorial: TutorialState['tutorial'], isWaiting = false): void {
  useTutorialStore.setState({ tutorial, isWaiting });
  changeConfig({ tutorial_state: tutorial }).catch(() => {});
}

export const startTutorial = (characterId: string | null) =>
  show({ step: characterId ? 'meet' : 'terminal', characterId }, !characterId);

/**
 * Resumes a tour that the last run left open. Returns the screen of a first meeting, home for later
 * steps, and `null` without a tour.
 */
export async function resumeTutorial(config: UserConfig | null): Promise<View | null> {
  const saved = config?.tutorial_state;
  if (!saved) return null;
  const met = saved.characterId;
  // She may be gone since.
  const stored = met ? await inProfile(kez.getCharacter(met)).catch(() => null) : null;
  const characterId = stored ? met : null;
  const step = stepToResume(saved.step, characterId);
  const { isAside: isMeeting, at } = stepNamed(step);
  useTutorialStore.setState({ tutorial: { step, characterId }, isWaiting: !isMeeting });
  return isMeeting ? at(characterId ?? '') : { kind: 'home' };
}

/** Goes on from a step, and to where the next one is; false after the last. */
export function advanceTutorial(from: TourStepName): boolean {
  const { tutorial } = useTutorialStore.getState();
  // A click and a change of screens may both lead on.
  if (tutorial?.step !== from) return true;
  const { characterId } = tutorial;
  const step = stepAfter(from, characterId);
  if (!step) return false;
  // Nobody is led away from whom they have just met.
  const isMeeting = stepNamed(from).isAside;
  const isWaiting = isMeeting
    ? !stepNamed(step).isAside
    : !isTimeFor(step, companionOf(characterId));
  if (!isMeeting && !isWaiting) leadTo(step, characterId);
  show({ step, characterId }, isWaiting);
  return true;
}

/** Leaves the user to what they are doing. Who only stands by is in nobody's way. */
export function pauseTutorial(): void {
  const { tutorial } = useTutorialStore.getState();
  if (tutorial && !stepNamed(tutorial.step).isAside) {
    useTutorialStore.setState({ isWaiting: true });
  }
}

/** Goes on with a tour that waited, and to where its step is. */
export function unpauseTutorial(): void {
  const { tutorial } = useTutorialStore.getState();
  if (tutorial) leadTo(tutorial.step, tutorial.characterId);
  useTutorialStore.setState({ isWaiting: false });
}

/** Leaves a tour that waits for the next start of the program. */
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

export const endTutorial = () => show(null);
