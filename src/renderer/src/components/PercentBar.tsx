import { clamp } from '#shared/numbers';
import { useT } from '../i18n/lang';
import { percentage } from '../i18n/sentences';
import styles from './PercentBar.module.css';

interface PercentBarProps {
  /** From 0 to 100; `null` while unknown. */
  value: number | null;
  /** The name for screen readers. */
  label?: string;
  size?: 'sm' | 'md' | 'lg';
  hideLabel?: boolean;
}

export function PercentBar({ value, label, size = 'lg', hideLabel = false }: PercentBarProps) {
  const t = useT();
  const percent = value === null ? null : Math.round(clamp(value, 0, 100));
  return (
    <div className={styles.frame} data-size={size}>
      <div
        role="progressbar"
        className={styles.track}
        aria-label={
          label ?? (percent === null ? t('Working…') : t('{value} percent', { value: percent }))
        }
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent ?? undefined}
      >
        <div
          className={styles.fill}
          style={{ width: percent === null ? undefined : `${percent}%` }}
        />
      </div>
      {percent !== null && !hideLabel && (
        <span className={styles.figure} aria-hidden="true">
          {percentage(percent)}
        </span>
      )}
    </div>
  );
}
