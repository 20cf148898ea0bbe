import type { ReactNode } from 'react';
import styles from './Page.module.css';

interface PageProps {
  title: string;
  /** A short text after the title. */
  note?: string;
  /** Content at the right of the title, such as a search field. */
  beside?: ReactNode;
  /** Uses the full width, for pictures; text stays narrower. */
  wide?: boolean;
  children: ReactNode;
}

/** A screen's content under its title, at the same place on each screen. */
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
