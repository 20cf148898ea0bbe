import type { ReactNode, Ref } from 'react';
import styles from './Section.module.css';

interface SectionProps {
  ref?: Ref<HTMLElement>;
  title: string;
  /** The current choice, shown beside the title. */
  value?: string;
  children: ReactNode;
}

/** A titled part of a panel. */
export const Section = ({ ref, title, value, children }: SectionProps) => (
  <section ref={ref} aria-label={title} className={styles.section}>
    <div className={styles.head}>
      <h3>{title}</h3>
      {value}
    </div>
    {children}
  </section>
);
