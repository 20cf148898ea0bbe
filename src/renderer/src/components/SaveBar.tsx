import { useT } from '../i18n/lang';
import { Button } from './Button';
import { CheckIcon } from './icons';
import styles from './SaveBar.module.css';

interface SaveBarProps {
  /** Names what it saves, for screens with several bars. */
  what: string;
  dirty: boolean;
  busy: boolean;
  /** The changes have just been saved. */
  saved: boolean;
  /** Why saving has failed, fully or in part. */
  error?: string | null;
  /** What the user can do with the changes, such as "Save to apply, or discard." */
  hint: string;
  saveLabel: string;
  busyLabel: string;
  saveDisabled?: boolean;
  onSave: () => void;
  onDiscard: () => void;
}

/** Appears with the first change, and confirms for a moment that all is saved. */
export function SaveBar(props: SaveBarProps) {
  const t = useT();
  const { dirty, busy, error } = props;
  const open = dirty || busy;
  return (
    <div className={styles.bar} data-saves={open || error ? '' : undefined}>
      <span role="status" className={styles.saved}>
        {props.saved && !open && (
          <>
            <CheckIcon /> {t('Saved')}
          </>
        )}
      </span>
      {(open || error) && (
        <p
          key={error}
          className={styles.hint}
          role={error ? 'alert' : 'status'}
          data-failed={error ? '' : undefined}
        >
          <b>{props.what}</b> {error ?? props.hint}
        </p>
      )}
      {open && (
        <>
          <Button kind="quiet" disabled={busy} onClick={props.onDiscard}>
            {t('Discard')}
          </Button>
          <Button kind="accent" aria-disabled={busy || props.saveDisabled} onClick={props.onSave}>
            {busy ? props.busyLabel : props.saveLabel}
          </Button>
        </>
      )}
    </div>
  );
}
