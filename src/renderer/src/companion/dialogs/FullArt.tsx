import { useState } from 'react';
import type { Character } from '#shared/character';
import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { portraitSrc } from '../../components/portraitSrc';
import { portraitWords } from '../../components/portraitWords';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import styles from './dialogs.module.css';

/** A companion's full picture, which the user can save as a file. */
export function FullArt({ companion, onClose }: { companion: Character; onClose: () => void }) {
  const t = useT();
  const [saving, setSaving] = useState(false);
  const [path, setPath] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);
  const name = t('{name} full art', { name: companion.name });

  async function save(): Promise<void> {
    setPath(null);
    setError(null);
    setSaving(true);
    try {
      // `null` if the user cancels.
      setPath(await kez.charsExportPortrait(companion.id));
    } catch (failure) {
      setError(userFacingError(failure));
    }
    setSaving(false);
  }

  return (
    <ModalShell aria-label={name} width={720} scrimClose onClose={onClose}>
      <img
        className={styles.art}
        src={portraitSrc(companion.portrait_image) ?? undefined}
        alt={portraitWords(companion)}
        draggable={false}
      />
      <p role="status" className={styles.text}>
        {path && t('Saved to {path}', { path })}
      </p>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <ModalFooter>
        <Button kind="quiet" onClick={onClose}>
          {t('Close')}
        </Button>
        <Button kind="accent" aria-disabled={saving} onClick={save}>
          {saving ? t('Saving...') : t('Save')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
