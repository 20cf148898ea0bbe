import { useState } from 'react';
import styles from './ScreenReaderText.module.css';

interface ScreenReaderTextProps {
  children: string;
  role?: 'status';
  /** Reads them when they change, and leaves no trace while there are none. */
  'aria-live'?: 'polite';
  /** What they are about: of something else, even the same words are read again. */
  about?: string;
}

/** Text for screen readers only. */
export function ScreenReaderText({ children, about, ...how }: ScreenReaderTextProps) {
  const [last, setLast] = useState({ about, isOdd: false });
  if (last.about !== about) setLast({ about, isOdd: !last.isOdd });
  return (
    <span className={styles.hidden} aria-atomic={how['aria-live'] && true} {...how}>
      {children}
      {/* Only a change is read; nobody hears this one. */}
      {children && last.isOdd && '\u00a0'}
    </span>
  );
}
