import type { ReactNode } from 'react';
import styles from './StatusLine.module.css';

interface StatusLineProps {
  /** "working" shows running dots, "good" a dot, and "failed" red text. */
  state: 'working' | 'waiting' | 'good' | 'warning' | 'stopped' | 'off' | 'failed';
  className?: string;
  children: ReactNode;
}

/** The status of something, in a line below it. */
export function StatusLine({ state, className = '', children }: StatusLineProps) {
  return (
    <div
      className={`${styles.line} ${className}`}
      role={state === 'failed' ? 'alert' : 'status'}
      data-state={state}
    >
      {state === 'working' && <Dots />}
      {children}
    </div>
  );
}

/** Three moving dots, for thinking or work in progress. */
export const Dots = () => (
  <span className={styles.dots} aria-hidden="true">
    <i />
    <i />
    <i />
  </span>
);
