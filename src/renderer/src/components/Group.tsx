import type { ReactNode } from 'react';
import { useId } from 'react';
import styles from './Group.module.css';

interface GroupProps {
  title: string;
  /** Content below the title, such as vertical tabs. */
  aside?: ReactNode;
  /** Puts the title above the rows instead of in a column beside them. */
  above?: boolean;
  danger?: boolean;
  'data-tutorial'?: string;
  children: ReactNode;
}

/** Related rows under one title. */
export function Group({
  title,
  aside,
  above = false,
  danger = false,
  children,
  ...rest
}: GroupProps) {
  const id = useId();
  return (
    <section
      {...rest}
      className={styles.group}
      aria-labelledby={id}
      data-above={above ? '' : undefined}
      data-danger={danger ? '' : undefined}
    >
      <div className={styles.side}>
        <h2 id={id}>{title}</h2>
        {aside}
      </div>
      <div className={styles.rows}>{children}</div>
    </section>
  );
}
