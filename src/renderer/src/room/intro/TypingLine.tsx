import styles from './TypingLine.module.css';
import type { TypedLine } from './typing';

/** A line that is being typed. It has its full width from the start, so it never moves. */
export const TypingLine = ({ line }: { line: TypedLine }) => (
  <span aria-hidden="true">
    {line.typed}
    <span style={{ opacity: line.freshIn }}>{line.fresh}</span>
    <span className={styles.unseen}>{line.rest}</span>
    {line.dot &&
      [0, 1, 2].map((place) => (
        <span key={place} className={place < line.dots ? undefined : styles.unseen}>
          {line.dot}
        </span>
      ))}
  </span>
);
