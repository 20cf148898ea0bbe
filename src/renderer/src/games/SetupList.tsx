import styles from './SetupList.module.css';
import type { SetupStep } from './SetupWindow';

interface SetupListProps {
  steps: readonly SetupStep[];
  'aria-label': string;
}

/** All setup steps in order, with the next one highlighted. */
export function SetupList({ steps, ...rest }: SetupListProps) {
  const next = steps.findIndex(({ done }) => !done);
  return (
    <ol {...rest} className={styles.steps}>
      {steps.map(({ id, done, body }, i) => (
        <li key={id} aria-current={i === next ? 'step' : undefined} data-done={done || undefined}>
          <span>{done ? '✓' : `${i + 1}`.padStart(2, '0')}</span>
          <div>{body}</div>
        </li>
      ))}
    </ol>
  );
}
