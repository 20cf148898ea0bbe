import { useT } from '../i18n/lang';
import styles from './StepDots.module.css';

/** Where one is among a few steps, counted from 0. */
export function StepDots({ count, current }: { count: number; current: number }) {
  const t = useT();
  return (
    <div
      role="progressbar"
      className={styles.dots}
      aria-label={t('Progress')}
      aria-valuemin={0}
      aria-valuemax={count - 1}
      aria-valuenow={current}
    >
      {Array.from({ length: count }, (_, i) => i).map((i) => (
        <i key={i} data-is={i === current ? 'current' : i < current ? 'past' : 'coming'} />
      ))}
    </div>
  );
}
