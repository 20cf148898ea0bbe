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
  const { dirty, busy } = props;
  const open = dirty || busy;
  return (
    <div className={styles.bar} data-saves={open ? '' : undefined}>
      <span role="status" className={styles.saved}>
        {props.saved && !open && (
          <>
            <CheckIcon /> {t('Saved')}
          </>
        )}
      </span>
      {open && (
        <>
          <span className={styles.hint}>
            <b>{props.what}</b> {props.hint}
          </span>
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
