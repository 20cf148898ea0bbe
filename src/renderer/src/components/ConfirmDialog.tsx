import type { ReactNode } from 'react';
import { useT } from '../i18n/lang';
import { Button } from './Button';
import styles from './ConfirmDialog.module.css';
import { ModalFooter, ModalShell } from './ModalShell';
import { onSingleClick } from './onSingleClick';

interface ConfirmDialogProps {
  title: string;
  /** What the button does, in its own words. */
  confirm: string;
  /** It can't be undone. */
  danger?: boolean;
  /** Whom it is about, 56 pixels wide. */
  face?: ReactNode;
  width?: number;
  /** A click beside it means no. */
  scrimClose?: boolean;
  busy?: boolean;
  /** The button can't be pressed yet; one can still leave. */
  waits?: boolean;
  error?: string | null;
  /** Null where there is nothing to decide. */
  cancel?: string | null;
  /** Another thing to do, between the two. */
  other?: ReactNode;
  onConfirm: () => void;
  onCancel: () => void;
  children: ReactNode;
}

/** Asks before something is done. */
export function ConfirmDialog({
  title,
  confirm,
  danger = false,
  face,
  width,
  scrimClose,
  busy = false,
  waits = false,
  error,
  cancel,
  other,
  onConfirm,
  onCancel,
  children,
}: ConfirmDialogProps) {
  const t = useT();
  return (
    <ModalShell
      title={title}
      width={width}
      scrimClose={scrimClose}
      onClose={busy ? undefined : onCancel}
      panelClassName={face ? styles.withFace : ''}
    >
      {face && <div className={styles.face}>{face}</div>}
      <div className={styles.text}>{children}</div>
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
      <ModalFooter>
        {cancel !== null && (
          <Button kind="quiet" disabled={busy} onClick={onCancel}>
            {cancel ?? t('Cancel')}
          </Button>
        )}
        {other}
        <Button
          kind={danger ? 'danger' : 'accent'}
          busy={busy || waits}
          // It may have come up right under the pointer.
          onClick={onSingleClick(onConfirm)}
        >
          {confirm}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
