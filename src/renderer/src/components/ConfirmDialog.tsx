import type { ReactNode } from 'react';
import { useT } from '../i18n/lang';
import { Button } from './Button';
import styles from './ConfirmDialog.module.css';
import { ModalFooter, ModalShell } from './ModalShell';
import { onSingleClick } from './onSingleClick';

interface ConfirmDialogProps {
  title: string;
  /** The label of the confirming button. */
  confirm: string;
  /** Marks an action that can't be undone. */
  danger?: boolean;
  /** The portrait of the companion concerned, 56 pixels wide. */
  face?: ReactNode;
  width?: number;
  /** A click outside the dialog cancels. */
  scrimClose?: boolean;
  busy?: boolean;
  /** Disables the confirming button; cancelling still works. */
  confirmDisabled?: boolean;
  error?: string | null;
  /** The label of the cancelling button; `null` hides it. */
  cancel?: string | null;
  /** A further button between the two. */
  other?: ReactNode;
  onConfirm: () => void;
  onCancel: () => void;
  children: ReactNode;
}

/** Asks the user to confirm an action. */
export function ConfirmDialog({
  title,
  confirm,
  danger = false,
  face,
  width,
  scrimClose,
  busy = false,
  confirmDisabled = false,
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
          busy={busy || confirmDisabled}
          // The dialog may open right under the pointer.
          onClick={onSingleClick(onConfirm)}
        >
          {confirm}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
