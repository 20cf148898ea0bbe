import type { CSSProperties } from 'react';
import styles from './UserText.module.css';

interface UserTextProps {
  text: string;
  /** Cuts the text off after this many lines, and shows all of it on hover. */
  lines?: number;
  large?: boolean;
}

/** A text that a user has written about a companion. */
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
