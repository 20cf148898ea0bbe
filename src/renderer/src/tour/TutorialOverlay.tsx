import { type ReactNode, useEffect, useLayoutEffect } from 'react';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import { isAnyGoingOn, usePlaying } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { useCalmMoment, useHasTime } from './calm';
import { enterFirstMoment } from './firstMomentStore';
import { Guide, useClosing } from './Guide';
import { stepAfter, stepNamed, type TourStepName } from './steps';
import {
  advanceTutorial,
  endTutorial,
  pauseTutorial,
  unpauseTutorial,
  useTutorialStore,
} from './tutorialStore';

/** How long somebody is at home before the guide comes back to them. */
const COMES_BACK_MS = 1200;
const HOME = ['home'] as const;

/** Has the guide show somebody new around. What else she has to show comes after that. */
export default function TutorialOverlay({ children }: { children: ReactNode }) {
  const { tutorial, isWaiting } = useTutorialStore();
  useCalmMoment(isWaiting, useHasTime(HOME), COMES_BACK_MS, unpauseTutorial);
  // A game is found again only after the window has opened once more.
  const isPlaying = usePlaying(isAnyGoingOn);
  useLayoutEffect(() => {
    if (isPlaying) pauseTutorial();
  }, [isPlaying]);
  if (!tutorial) return children;
  return isWaiting ? null : <Tutorial {...tutorial} />;
}

function Tutorial({ step, characterId }: { step: TourStepName; characterId: string | null }) {
  const t = useT();
  const name = useCompanion(characterId)?.name;
  const { isAside, isUsed, lastsMs, at, line, ...pointer } = stepNamed(step);
  const [isClosing, close] = useClosing();
  const finish = () =>
    close(() => {
      endTutorial();
      enterFirstMoment();
    });

  const place = at(characterId ?? '').kind;
  const isThere = useUiStore(({ view }) => view.kind === place);
  const isOver = isAside && !isThere;
  useEffect(() => {
    if (isOver) advanceTutorial(step);
  }, [step, isOver]);
  if (isOver) return null;

  const next = stepAfter(step);
  const openNextStep = () => {
    // She leaves the two to themselves.
    if (isAside && next && !stepNamed(next).isAside) close(() => advanceTutorial(step));
    else if (!isClosing && !advanceTutorial(step)) finish();
  };
  return (
    <Guide
      step={step}
      pointer={pointer}
      isAside={isAside}
      isClosing={isClosing}
      text={t(line, { name: name ?? t('them') })}
      onNext={isUsed ? undefined : openNextStep}
      lastsMs={lastsMs}
      onSkip={finish}
    />
  );
}
