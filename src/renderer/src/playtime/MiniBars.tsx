import type { CSSProperties } from 'react';
import styles from './MiniBars.module.css';

/** A row of days so small that only their heights speak; the last is today. */
export function MiniBars({ values, ...rest }: { values: readonly number[]; 'aria-label': string }) {
  const max = Math.max(1, ...values);
  return (
    <span {...rest} role="img" className={styles.bars}>
      {values.map((value, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: each place is a day
        <i key={i} style={{ '--share': value / max } as CSSProperties} />
      ))}
    </span>
  );
}
