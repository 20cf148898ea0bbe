import { type ReactNode, useId } from 'react';
import styles from './Swatches.module.css';

interface SwatchesProps<V extends string> {
  value: V | null;
  swatches: readonly {
    value: V;
    name: string;
    /** Any background: a colour, or two of them. */
    look: string;
    /** It turns slowly: this colour never stays the same. */
    turns?: boolean;
  }[];
  onPick: (value: V) => void;
  size?: 'md' | 'lg';
  'aria-label': string;
  /** Stands after them, such as a colour of one's own. */
  children?: ReactNode;
}

/** One of a few colours. */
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
