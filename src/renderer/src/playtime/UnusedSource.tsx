import type { ReactNode } from 'react';
import styles from './UnusedSource.module.css';

/** A line about an unused source of models, with a button to use it. */
export const UnusedSource = ({ text, children }: { text: ReactNode; children: ReactNode }) => (
  <div className={styles.invitation}>
    <p>{text}</p>
    {children}
  </div>
);
