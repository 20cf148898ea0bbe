import { useT } from '../i18n/lang';
import { Button } from './Button';
import { CheckIcon } from './icons';
import styles from './SaveBar.module.css';

interface SaveBarProps {
  /** What it saves, in case another bar stands beside it. */
  what: string;
  dirty: boolean;
  busy: boolean;
  /** It has just been saved. */
  saved: boolean;
  /** Why it wasn't saved, or not as it should be. */
  error?: string | null;
  /** What becomes of the changes, such as "Save to apply, or discard." */
  hint: string;
  saveLabel: string;
  busyLabel: string;
  saveDisabled?: boolean;
  onSave: () => void;
  onDiscard: () => void;
}

/** Comes with the first change, and says for a moment that all is saved. */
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
