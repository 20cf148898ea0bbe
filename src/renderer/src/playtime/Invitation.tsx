import type { ReactNode } from 'react';
import styles from './Invitation.module.css';

/** A way that isn't in use: one line, and what leads to it. */
export const Invitation = ({ text, children }: { text: ReactNode; children: ReactNode }) => (
  <div className={styles.invitation}>
    <p>{text}</p>
    {children}
  </div>
);
