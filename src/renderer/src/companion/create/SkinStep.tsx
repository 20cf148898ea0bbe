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
    /**
     * Generates a first skin from her card image, and again if the image has changed. Keeps a skin
     * that the user has chosen.
     */
    async function paint(id: string) {
      const knownSkin = () => companionOf(id)?.skin.png_sha256 ?? null;
      const before = knownSkin();
      if (before !== paintedSkin.current) return;
      if (before) await kez.removeSkin(id);
      const { skin } = await kez.ensureSkin(id);
      // If the skin has changed since, the user has chosen one.
      if (knownSkin() === before) paintedSkin.current = skin?.png_sha256 ?? null;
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
      // An unapplied choice has a primary button of its own.
      nextKind={isUnsaved ? 'secondary' : undefined}
      nextLabel={isLast ? t('Finish') : t('Next')}
      onNext={openNextStep}
    >
      {companion && <SkinEditor companion={companion} onUnsaved={setUnsaved} />}
    </Question>
  );
}
