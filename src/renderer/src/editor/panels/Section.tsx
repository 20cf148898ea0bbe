import type { ReactNode, Ref } from 'react';
import styles from './Section.module.css';

interface SectionProps {
  ref?: Ref<HTMLElement>;
  title: string;
  /** Beside the title: what is chosen. */
  value?: string;
  children: ReactNode;
}

/** A part of a panel with a name of its own. */
export const Section = ({ ref, title, value, children }: SectionProps) => (
  <section ref={ref} aria-label={title} className={styles.section}>
    <div className={styles.head}>
      <h3>{title}</h3>
      {value}
    </div>
    {children}
  </section>
);
