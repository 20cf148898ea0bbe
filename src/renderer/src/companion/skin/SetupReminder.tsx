import { useEffect, useState } from 'react';
import { Button } from '../../components/Button';
import { openWizard, useWizard } from '../../games/minecraft/wizard/wizardStore';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import styles from './SkinEditor.module.css';

/** Offers to set up Minecraft to show skins, unless that is done. */
export function SetupReminder() {
  const t = useT();
  const isOpen = useWizard(({ step }) => step !== null);
  const [isMissing, setMissing] = useState(false);
  useEffect(() => {
    if (isOpen) return;
    kez
      .getWizardState()
      .then(({ hasRunOnce }) => setMissing(!hasRunOnce))
      .catch(() => setMissing(false));
  }, [isOpen]);
  if (!isMissing) return null;
  return (
    <div className={styles.setup}>
      <strong>{t('Skin setup not complete')}</strong>
      <p>{t("Your skin won't show in Minecraft until you set up skins on this computer.")}</p>
      <Button kind="secondary" size="sm" onClick={() => openWizard({ isReentry: true })}>
        {t('Set up skins')}
      </Button>
    </div>
  );
}
