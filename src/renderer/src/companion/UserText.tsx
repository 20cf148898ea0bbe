import type { CSSProperties } from 'react';
import styles from './UserText.module.css';

interface UserTextProps {
  text: string;
  /** Cut after as many lines; pointed at, it shows whole. */
  lines?: number;
  large?: boolean;
}

/** What somebody wrote about a companion. */
export const UserText = ({ text, lines, large = false }: UserTextProps) => (
  <p
    className={styles.text}
    data-large={large ? '' : undefined}
    style={{ '--lines': lines } as CSSProperties}
    title={lines === undefined ? undefined : text}
  >
    {text}
  </p>
);
