import type { CSSProperties } from 'react';
import styles from './MiniBars.module.css';

/** A tiny bar chart of days. The last bar is today. */
export function MiniBars({ values, ...rest }: { values: readonly number[]; 'aria-label': string }) {
  const max = Math.max(1, ...values);
  return (
    <span {...rest} role="img" className={styles.bars}>
      {values.map((value, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a day is identified by its position
        <i key={i} style={{ '--share': value / max } as CSSProperties} />
      ))}
    </span>
  );
}
