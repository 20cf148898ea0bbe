import { type ReactNode, useId } from 'react';
import styles from './Swatches.module.css';

interface SwatchesProps<V extends string> {
  value: V | null;
  swatches: readonly {
    value: V;
    name: string;
    /** Any CSS background: one colour or two. */
    look: string;
    /** Rotates the swatch slowly, for a colour that keeps changing. */
    turns?: boolean;
  }[];
  onPick: (value: V) => void;
  size?: 'md' | 'lg';
  'aria-label': string;
  /** Content after the swatches, such as a custom colour. */
  children?: ReactNode;
}

/** A choice between a few colours. */
export function Swatches<V extends string>({
  value,
  swatches,
  onPick,
  size = 'md',
  children,
  ...rest
}: SwatchesProps<V>) {
  const group = useId();
  return (
    <div {...rest} role="radiogroup" className={styles.swatches} data-size={size}>
      {swatches.map((swatch) => (
        <input
          key={swatch.value}
          type="radio"
          name={group}
          className={styles.swatch}
          data-turns={swatch.turns || undefined}
          style={{ background: swatch.look }}
          aria-label={swatch.name}
          data-tip={swatch.name}
          checked={swatch.value === value}
          readOnly
          onClick={() => onPick(swatch.value)}
        />
      ))}
      {children}
    </div>
  );
}
