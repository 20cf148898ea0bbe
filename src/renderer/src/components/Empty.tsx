import type { ReactNode } from 'react';
import styles from './Empty.module.css';
import { GatherPixels } from './GatherPixels';

interface EmptyProps {
  /** Loading has failed, so it isn't known to be empty. */
  failed?: boolean;
  /** At most one quiet button. */
  action?: ReactNode;
  className?: string;
  /** One sentence. */
  children: ReactNode;
}

/** A message in place of content that is missing. */
export function Empty({ failed = false, action, className = '', children }: EmptyProps) {
  return (
    <div className={`${styles.empty} ${className}`} role={failed ? 'alert' : undefined}>
      <GatherPixels cycle="a" asleep={failed} className={styles.creature} />
      <p>{children}</p>
      {action}
    </div>
  );
}
