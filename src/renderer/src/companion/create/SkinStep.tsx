import { useEffect, useState } from 'react';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useCompanion } from '../../stores/companions';
import { refreshCharacter } from '../../stores/dataStore';
import { SkinEditor } from '../skin/SkinEditor';
import { Question } from './Question';
import type { Creation } from './useCreation';

export function SkinStep({ creation }: { creation: Creation }) {
  const t = useT();
  const { id, isLast, goOn } = creation;
  const companion = useCompanion(id);
  const [isUnsaved, setUnsaved] = useState(false);
  useEffect(() => {
    // Her card image is all that it takes for a first one.
    if (id)
      kez
        .ensureSkin(id)
        .then(() => refreshCharacter(id))
        .catch(() => {});
  }, [id]);
  return (
    <Question
      creation={creation}
      wide
      title={t('Select a Minecraft skin')}
      secondaryLabel={t('Skip')}
      onSecondary={goOn}
      // What was chosen has to be applied first.
      nextKind={isUnsaved ? 'secondary' : undefined}
      nextLabel={isLast ? t('Finish') : t('Next')}
      onNext={goOn}
    >
      {companion && <SkinEditor companion={companion} onUnsaved={setUnsaved} />}
    </Question>
  );
}
