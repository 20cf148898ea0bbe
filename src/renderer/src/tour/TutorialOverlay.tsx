import { type ReactNode, useEffect } from 'react';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import { useUiStore } from '../stores/uiStore';
import { enterFirstMoment } from './firstMomentStore';
import { Guide, useClosing } from './Guide';
import { stepNamed, type TourStepName } from './steps';
import { advanceTutorial, endTutorial, useTutorialStore } from './tutorialStore';

/** Has the guide show somebody new around. What else she has to show comes after that. */
export default function TutorialOverlay({ children }: { children: ReactNode }) {
  const tutorial = useTutorialStore((state) => state.tutorial);
  return tutorial ? <Tutorial {...tutorial} /> : children;
}

function Tutorial({ step, characterId }: { step: TourStepName; characterId: string | null }) {
  const t = useT();
  const name = useCompanion(characterId)?.name;
  const pointer = stepNamed(step);
  const [isClosing, close] = useClosing();
  const finish = () =>
    close(() => {
      endTutorial();
      enterFirstMoment();
    });

  const { isUsed } = pointer;
  const isInChat = useUiStore(({ view }) => view.kind === 'chat');
  useEffect(() => {
    if (isUsed && isInChat) advanceTutorial(step);
  }, [step, isUsed, isInChat]);

  return (
    <Guide
      step={step}
      pointer={pointer}
      isClosing={isClosing}
      text={t(pointer.line, { name: name ?? t('them') })}
      onNext={() => {
        if (!isClosing && !advanceTutorial(step)) finish();
      }}
      onSkip={finish}
    />
  );
}
