import { useT } from '../i18n/lang';
import styles from './StepDots.module.css';

interface StepDotsProps {
  count: number;
  /** Counted from 0. */
  current: number;
  /** Tells which steps are done, if not simply all before the current one. */
  isDone?: (step: number) => boolean;
}

/** Shows the current step among a few. */
export function StepDots({ count, current, isDone = (step) => step < current }: StepDotsProps) {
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
        <i key={i} data-is={i === current ? 'current' : isDone(i) ? 'past' : 'coming'} />
      ))}
    </div>
  );
}
