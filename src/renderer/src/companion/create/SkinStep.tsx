import { useEffect, useState } from 'react';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { companionOf, useCompanion } from '../../stores/companions';
import { refreshCharacter } from '../../stores/dataStore';
import { SkinEditor } from '../skin/SkinEditor';
import { Question } from './Question';
import type { Creation } from './useCreation';

export function SkinStep({ creation }: { creation: Creation }) {
  const t = useT();
  const { id, isLast, openNextStep, paintedSkin } = creation;
  const companion = useCompanion(id);
  const [isUnsaved, setUnsaved] = useState(false);
  useEffect(() => {
    /** Her card image is all that it takes for a first one, and may be another one by now. */
    async function paint(id: string) {
      const knownSkin = () => companionOf(id)?.skin.png_sha256 ?? null;
      const worn = knownSkin();
      if (worn !== paintedSkin.current) return;
      if (worn) await kez.removeSkin(id);
      const { skin } = await kez.ensureSkin(id);
      // Else the user was faster.
      if (knownSkin() === worn) paintedSkin.current = skin?.png_sha256 ?? null;
      await refreshCharacter(id);
    }
    if (id) paint(id).catch(() => {});
  }, [id, paintedSkin]);
  return (
    <Question
      creation={creation}
      wide
      title={t('Select a Minecraft skin')}
      hint={t('Optional. Search a Minecraft username or upload a PNG. You can change this later.')}
      secondaryLabel={t('Skip')}
      onSecondary={openNextStep}
      // What was chosen has to be applied first.
      nextKind={isUnsaved ? 'secondary' : undefined}
      nextLabel={isLast ? t('Finish') : t('Next')}
      onNext={openNextStep}
    >
      {companion && <SkinEditor companion={companion} onUnsaved={setUnsaved} />}
    </Question>
  );
}
