import { useState } from 'react';
import { useT } from '../../i18n/lang';
import { useCompanion } from '../../stores/companions';
import { PortraitImagePicker } from '../portrait/PortraitImagePicker';
import { Question } from './Question';
import type { Creation } from './useCreation';

export function PortraitStep({ creation }: { creation: Creation }) {
  const t = useT();
  const { id, isLast, openNextStep } = creation;
  const companion = useCompanion(id);
  const [uploading, setUploading] = useState(false);
  return (
    <Question
      creation={creation}
      title={t('Add a card image?')}
      hint={t('Optional. Shown on the companion card on Home.')}
      secondaryLabel={t('Skip')}
      onSecondary={openNextStep}
      nextLabel={isLast ? t('Finish') : t('Next')}
      nextDisabled={uploading}
      onNext={openNextStep}
    >
      {companion && (
        <PortraitImagePicker
          characterId={companion.id}
          value={companion.portrait_image}
          onBusy={setUploading}
        />
      )}
    </Question>
  );
}
