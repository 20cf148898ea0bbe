import { useState } from 'react';
import { Button } from '../../components/Button';
import { ConfirmDialog } from '../../components/ConfirmDialog';
import { PixelPortrait } from '../../components/PixelPortrait';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import type { RowKey } from '../access';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';
import styles from './DangerRow.module.css';

interface DangerRowProps {
  row: RowKey;
  /** What it does, as the row and its button say it. */
  label: string;
  tip: string;
  title: string;
  /** What the button in the question says; `label` unless it is given. */
  confirm?: string;
  onConfirm: () => Promise<void>;
  /** What becomes of it. */
  children: string;
}

/** Something that can't be taken back; it asks first. */
export function DangerRow({
  row,
  label,
  tip,
  title,
  confirm,
  onConfirm,
  children,
}: DangerRowProps) {
  const t = useT();
  const { companion, act } = useProfile();
  const [asking, setAsking] = useState(false);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);

  function ask(): void {
    act(row);
    setError(null);
    setAsking(true);
  }

  async function go(): Promise<void> {
    setAsking(false);
    setBusy(true);
    try {
      await onConfirm();
    } catch (failure) {
      setError(userFacingError(failure, t('Something went wrong. Please try again.')));
    }
    setBusy(false);
  }

  return (
    <>
      <ProfileRow danger row={row} label={label} tip={tip} error={error}>
        <Button kind="dangerSoft" size="sm" busy={busy} onClick={ask}>
          {label}
        </Button>
      </ProfileRow>
      {asking && (
        <ConfirmDialog
          danger
          title={title}
          confirm={confirm ?? label}
          face={
            <PixelPortrait
              aria-hidden
              looksDown
              seed={companion.id + companion.name}
              portraitImage={companion.portrait_image}
              size={56}
              className={styles.face}
            />
          }
          onConfirm={go}
          onCancel={() => setAsking(false)}
        >
          {children}
        </ConfirmDialog>
      )}
    </>
  );
}
