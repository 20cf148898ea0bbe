import type { ReactNode } from 'react';
import styles from './Page.module.css';

interface PageProps {
  title: string;
  /** A few words after the title. */
  note?: string;
  /** At the right of the title, such as a search. */
  beside?: ReactNode;
  /** Pictures take the whole width; what is read keeps to a narrower one. */
  wide?: boolean;
  children: ReactNode;
}

/** A screen under its title, which keeps its place from screen to screen. */
export function Page({ title, note, beside, wide = false, children }: PageProps) {
  return (
    <div className={styles.page}>
      <div className={styles.content} data-wide={wide ? '' : undefined}>
        <header className={styles.header}>
          <div className={styles.title}>
            <h1>{title}</h1>
            {note}
          </div>
          {beside}
        </header>
        {children}
      </div>
    </div>
  );
}
