import styles from './Chip.module.css';

/** A word that sets one thing apart from others, such as "Default". */
export const Chip = ({ children }: { children: string }) => (
  <small className={styles.chip}>{children}</small>
);
