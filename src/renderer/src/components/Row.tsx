import { createContext, type ReactNode, useId } from 'react';
import { useT } from '../i18n/lang';
import { HoverTip, InfoTip } from './HoverTip';
import { InfoIcon, LockIcon } from './icons';
import styles from './Row.module.css';

interface RowProps {
  label: ReactNode;
  /** An explanation of the label, shown on hover. */
  tip?: string;
  /** The name of the explanation for screen readers, such as "About the avatar". */
  tipLabel?: string;
  onTipOpen?: () => void;
  value?: ReactNode;
  /** A line below the label: a hint or a question. */
  hint?: ReactNode;
  error?: ReactNode;
  /** Why the setting can't be changed. It replaces the controls. */
  lock?: string | null;
  onLockTipOpen?: () => void;
  /** The value has several lines, so align everything at the top. */
  tall?: boolean;
  danger?: boolean;
  /** Groups the controls under the label for screen readers, since they only say "Change". */
  grouped?: boolean;
  'data-row'?: string;
  /** The controls at the right. */
  children?: ReactNode;
}

/** The id of the row's switch, so that a click on the label toggles it. */
export const RowSwitch = createContext<string | undefined>(undefined);

/** Text becomes a label; a control in its place stays as it is. */
const LabelOf = ({ id, children }: { id: string; children: ReactNode }) =>
  typeof children === 'string' ? <label htmlFor={id}>{children}</label> : children;

/** A setting with its label, value and controls. */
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
