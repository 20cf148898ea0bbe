import type { ReactNode } from 'react';
import { KezPixelMark } from '../components/KezPixelMark';
import styles from './Sheet.module.css';

interface SheetProps {
  title?: string;
  /** Content below the panel, such as a button to skip it. */
  below?: ReactNode;
  children: ReactNode;
}

/** A page with a single form, below the program's name. */
export const Sheet = ({ title, below, children }: SheetProps) => (
  <div className={styles.page}>
    <h1 className={styles.name}>
      <KezPixelMark height={44} />
    </h1>
    <div className={styles.sheet}>
      {title && <h2>{title}</h2>}
      {children}
    </div>
    {below}
  </div>
);
