import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import { isAnyGoingOn, usePlaying } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { useCalmMoment, useHasTime } from './calm';
import { enterFirstMoment } from './firstMomentStore';
import { BESIDE_PARTY, Guide, useClosing } from './Guide';
import { isTimeFor, stepAfter, stepNamed, type TourStepName } from './steps';
import {
  advanceTutorial,
  endTutorial,
  pauseTutorial,
  postponeTutorial,
  unpauseTutorial,
  useTutorialStore,
} from './tutorialStore';

/** How long the user must be at home before the guide offers the tour. */
const OFFER_AFTER_MS = 1200;
const HOME = ['home'] as const;

/** Shows the guide's tour for new users. Other offers (`children`) come after it. */
export default function TutorialOverlay({ children }: { children: ReactNode }) {
  const { tutorial, isWaiting } = useTutorialStore();
  const companion = useCompanion(tutorial?.characterId);
  const isAtHome = useHasTime(HOME);
  // After a restart, a running game is found only once the window is open.
  const isPlaying = usePlaying(isAnyGoingOn);
  useLayoutEffect(() => {
    if (isPlaying) pauseTutorial();
  }, [isPlaying]);
  if (!tutorial) return children;
  if (!isWaiting) return <Tutorial {...tutorial} />;
  if (!isTimeFor(tutorial.step, companion)) return children;
  return isAtHome && <Invitation />;
}

/** Offers the tour. The window stays usable. */
function Invitation() {
  const t = useT();
  const [isHere, setHere] = useState(false);
  const [isClosing, close] = useClosing();
  useCalmMoment(!isHere, true, OFFER_AFTER_MS, () => setHere(true));
  // Users who go elsewhere instead of answering are asked once in a run.
  useEffect(() => (isHere ? postponeTutorial : undefined), [isHere]);
  if (!isHere) return null;
  return (
    <Guide
      step="invitation"
      pointer={BESIDE_PARTY}
      isAside
      isClosing={isClosing}
      text={t("Got a minute? I'd love to show you around!")}
      onSkip={() => close(endTutorial)}
    >
      <Button kind="secondary" onClick={unpauseTutorial}>
        {t('Sure')}
      </Button>
    </Guide>
  );
}

function Tutorial({ step, characterId }: { step: TourStepName; characterId: string | null }) {
  const t = useT();
  const name = useCompanion(characterId)?.name;
  const { isAside, isUsed, lastsMs, at, line, ...pointer } = stepNamed(step);
  const [isClosing, close] = useClosing();
  const complete = () =>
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

  const next = stepAfter(step, characterId);
  const openNextStep = () => {
    // Fade the guide out: the next step isn't part of the first meeting.
    if (isAside && next && !stepNamed(next).isAside) close(() => advanceTutorial(step));
    else if (!isClosing && !advanceTutorial(step)) complete();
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
      onSkip={() => close(endTutorial)}
    />
  );
}
