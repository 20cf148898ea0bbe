import styles from './Heard.module.css';

/** Words for whoever listens to the page, and nobody else. */
export const Heard = ({ children, role }: { children: string; role?: 'status' }) => (
  <span className={styles.heard} role={role}>
    {children}
  </span>
);
