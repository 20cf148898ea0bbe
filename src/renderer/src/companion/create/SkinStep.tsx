import { useState } from 'react';
import { useT } from '../../i18n/lang';
import { useCompanion } from '../../stores/companions';
import { SkinEditor } from '../skin/SkinEditor';
import { Question } from './Question';
import type { Creation } from './useCreation';

export function SkinStep({ creation }: { creation: Creation }) {
  const t = useT();
  const { id, isLast, goOn } = creation;
  const companion = useCompanion(id);
  const [isStaged, setStaged] = useState(false);
  return (
    <Question
      creation={creation}
      wide
      title={t('Select a Minecraft skin')}
      secondaryLabel={t('Skip')}
      onSecondary={goOn}
      // What was chosen has to be applied first.
      nextKind={isStaged ? 'secondary' : undefined}
      nextLabel={isLast ? t('Finish') : t('Next')}
      onNext={goOn}
    >
      {companion && <SkinEditor companion={companion} onStaged={setStaged} />}
    </Question>
  );
}
