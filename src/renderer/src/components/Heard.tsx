import { useState } from 'react';
import styles from './Heard.module.css';

interface HeardProps {
  children: string;
  role?: 'status';
  /** Reads them when they change, and leaves no trace while there are none. */
  'aria-live'?: 'polite';
  /** What they are about: of something else, even the same words are read again. */
  about?: string;
}

/** Words for whoever listens to the page, and nobody else. */
export function Heard({ children, about, ...how }: HeardProps) {
  const [last, setLast] = useState({ about, isOdd: false });
  if (last.about !== about) setLast({ about, isOdd: !last.isOdd });
  return (
    <span className={styles.heard} aria-atomic={how['aria-live'] && true} {...how}>
      {children}
      {/* Only a change is read; nobody hears this one. */}
      {children && last.isOdd && '\u00a0'}
    </span>
  );
}
