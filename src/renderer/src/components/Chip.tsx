import styles from './Chip.module.css';

/** A small label that sets one item apart, such as "Default". */
export const Chip = ({ children }: { children: string }) => (
  <small className={styles.chip}>{children}</small>
);
