import { useEffect } from 'react';
import { Button } from '../../components/Button';
import { useSecondPress } from '../../components/useSecondPress';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { changePortrait } from './changePortrait';
import styles from './PortraitImagePicker.module.css';
import { usePictureChoice } from './usePictureChoice';

interface PortraitImagePickerProps {
  characterId: string;
  /** The companion's current picture; `null` without one. */
  value: string | null;
  /** Called after the picture was stored or removed. */
  onChange?: () => void;
  /** Called when a picture begins or ends to be opened or stored. Leaving would drop it. */
  onBusy?: (isBusy: boolean) => void;
}

/** Uploads or removes a companion's picture. */
export function PortraitImagePicker({
  characterId,
  value,
  onChange,
  onBusy,
}: PortraitImagePickerProps) {
  const t = useT();
  const { choose, busy, error, run, parts } = usePictureChoice('card', async (picture) => {
    await changePortrait(characterId, () => kez.charsApplyPortrait({ characterId, ...picture }));
    onChange?.();
  });
  useEffect(() => onBusy?.(busy), [onBusy, busy]);
  const remove = async () => {
    await changePortrait(characterId, () => kez.charsRemovePortrait(characterId));
    onChange?.();
  };
  // Removing also deletes all earlier versions.
  const { asks, ...press } = useSecondPress(() => run(remove, t('Failed to remove portrait.')));
  return (
    <div className={styles.picker}>
      <Button kind="secondary" size="sm" aria-disabled={busy} onClick={choose}>
        {busy ? t('Working…') : value ? t('Upload a new image') : t('Upload')}
      </Button>
      {value && (
        <Button kind="dangerSoft" size="sm" aria-disabled={busy} {...press}>
          {asks ? t('Remove all versions?') : t('Remove')}
        </Button>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      {parts}
    </div>
  );
}
