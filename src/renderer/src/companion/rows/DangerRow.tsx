import { useState } from 'react';
import { Button } from '../../components/Button';
import { ConfirmDialog } from '../../components/ConfirmDialog';
import { PixelPortrait } from '../../components/PixelPortrait';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { useReport } from '../../stores/useReport';
import type { RowKey } from '../access';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';
import styles from './DangerRow.module.css';

interface DangerRowProps {
  row: RowKey;
  /** The label of the row and its button. */
  label: string;
  tip: string;
  title: string;
  /** The label of the confirming button; by default `label`. */
  confirm?: string;
  onConfirm: () => Promise<void>;
  /** The text of the question, which explains the consequences. */
  children: string;
}

/** An action that can't be undone. It asks for confirmation. */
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
  const { companion, trackAction } = useProfile();
  const [asking, setAsking] = useState(false);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const report = useReport(setError, title);

  function ask(): void {
    trackAction(row);
    setError(null);
    setAsking(true);
  }

  async function run(): Promise<void> {
    setAsking(false);
    setBusy(true);
    try {
      await onConfirm();
    } catch (failure) {
      report(userFacingError(failure, t('Something went wrong. Please try again.')));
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
          onConfirm={run}
          onCancel={() => setAsking(false)}
        >
          {children}
        </ConfirmDialog>
      )}
    </>
  );
}
