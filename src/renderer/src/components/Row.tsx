import { createContext, type ReactNode, useId } from 'react';
import { useT } from '../i18n/lang';
import { HoverTip, InfoTip } from './HoverTip';
import { InfoIcon, LockIcon } from './icons';
import styles from './Row.module.css';

interface RowProps {
  label: ReactNode;
  /** Explains the label when it is pointed at. */
  tip?: string;
  /** Names the explanation for whoever can't see it, such as "About the avatar". */
  tipLabel?: string;
  onTipOpen?: () => void;
  value?: ReactNode;
  /** A line below the label: a hint or a question. */
  hint?: ReactNode;
  error?: ReactNode;
  /** Why it can't be changed; it takes the place of the controls. */
  lock?: string | null;
  onLockTipOpen?: () => void;
  /** The value has several lines, and all begins at the top. */
  tall?: boolean;
  danger?: boolean;
  /** Its controls say "Change" and not what: whoever listens hears the label first. */
  grouped?: boolean;
  'data-row'?: string;
  /** The controls, at the right. */
  children?: ReactNode;
}

/** The id of a row's switch, which its words press too. */
export const RowSwitch = createContext<string | undefined>(undefined);

/** Words; a control in their place is no label. */
const LabelOf = ({ id, children }: { id: string; children: ReactNode }) =>
  typeof children === 'string' ? <label htmlFor={id}>{children}</label> : children;

/** One setting: what it is, how it stands, and what changes it. */
export function Row({
  label,
  tip,
  tipLabel,
  onTipOpen,
  value,
  hint,
  error,
  lock,
  onLockTipOpen,
  tall = false,
  danger = false,
  grouped = false,
  children,
  ...rest
}: RowProps) {
  const t = useT();
  const locked = typeof lock === 'string';
  const id = useId();
  return (
    <div
      {...rest}
      className={styles.row}
      {...(grouped && { role: 'group', 'aria-labelledby': `${id}-label` })}
      data-tall={tall ? '' : undefined}
      data-danger={danger ? '' : undefined}
      data-locked={locked ? '' : undefined}
    >
      <div className={styles.words}>
        <div id={`${id}-label`} className={styles.label}>
          {tip && !tipLabel ? (
            <HoverTip text={tip} onOpen={onTipOpen}>
              {label} <InfoIcon size={14} />
            </HoverTip>
          ) : (
            <LabelOf id={id}>{label}</LabelOf>
          )}
          {tip && tipLabel && <InfoTip text={tip} label={tipLabel} />}
        </div>
        {hint && <div className={styles.hint}>{hint}</div>}
        {error && (
          <div className={styles.error} role="alert">
            {error}
          </div>
        )}
      </div>
      {value !== undefined && <div className={styles.value}>{value}</div>}
      {locked ? (
        <HoverTip
          text={lock}
          align="end"
          className={styles.lock}
          aria-label={t('Locked: {reason}', { reason: lock })}
          onOpen={onLockTipOpen}
        >
          <LockIcon size={12} /> {t('Locked')}
        </HoverTip>
      ) : (
        children && (
          <div className={styles.controls}>
            <RowSwitch value={id}>{children}</RowSwitch>
          </div>
        )
      )}
    </div>
  );
}
