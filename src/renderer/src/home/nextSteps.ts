import type { HomeNextStep } from '#shared/nextStep';
import { kez } from '../link/kez';
import { inProfile, profileStore } from '../link/profileStore';

interface NextSteps {
  /** By companion. */
  steps: Readonly<Record<string, HomeNextStep>>;
  /** Those that the user doesn't want to see again. */
  dismissed: readonly string[];
}

export const useNextSteps = profileStore<NextSteps>({ steps: {}, dismissed: [] });

export const nextStepKey = ({ characterId, at, text }: HomeNextStep) =>
  `${characterId}:${at}:${text}`;

/** Keeps what these companions and the user can pick up, until the answer is called. */
export function followNextSteps(ids: string[]): () => void {
  const load = () =>
    inProfile(kez.homeNextSteps(ids)).then(
      (steps) => useNextSteps.setState({ steps }),
      () => {},
    );
  void load();
  return kez.onHomeNextStepChanged(({ characterId }) => {
    if (ids.includes(characterId)) void load();
  });
}

export const dismissNextStep = (step: HomeNextStep): void =>
  useNextSteps.setState(({ dismissed }) => ({ dismissed: [...dismissed, nextStepKey(step)] }));

/** The one to show: a plan that two made comes before any goal. */
export function chooseHomeNextStep(
  ids: readonly string[],
  { steps, dismissed }: NextSteps,
): HomeNextStep | undefined {
  const open = ids.flatMap((id) => steps[id] ?? []);
  const wanted = open.filter((step) => !dismissed.includes(nextStepKey(step)));
  return wanted.find(({ source }) => source === 'plan') ?? wanted[0];
}
