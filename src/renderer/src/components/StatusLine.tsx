import type { ReactNode } from 'react';
import styles from './StatusLine.module.css';

interface StatusLineProps {
  /** Dots run while it works, a dot says that it holds, red words that it failed. */
  state: 'working' | 'waiting' | 'good' | 'warning' | 'stopped' | 'off' | 'failed';
  className?: string;
  children: ReactNode;
}

/** How something stands, in a line under what it is about. */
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

/** Three dots that run while someone thinks or something works. */
export const Dots = () => (
  <span className={styles.dots} aria-hidden="true">
    <i />
    <i />
    <i />
  </span>
);
