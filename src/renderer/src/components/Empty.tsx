import type { ReactNode } from 'react';
import styles from './Empty.module.css';
import { GatherPixels } from './GatherPixels';

interface EmptyProps {
  /** It isn't empty: it couldn't be loaded. */
  failed?: boolean;
  /** One quiet button at most. */
  action?: ReactNode;
  className?: string;
  /** A sentence. */
  children: ReactNode;
}

/** In the place of what isn't there yet. */
export function Empty({ failed = false, action, className = '', children }: EmptyProps) {
  return (
    <div className={`${styles.empty} ${className}`} role={failed ? 'alert' : undefined}>
      <GatherPixels cycle="a" asleep={failed} className={styles.creature} />
      <p>{children}</p>
      {action}
    </div>
  );
}
