import { type ReactNode, useId } from 'react';
import styles from './Seg.module.css';

interface SegOption<V extends string> {
  value: V;
  label: ReactNode;
  /** The name of an option that shows only an icon. */
  name?: string;
  disabled?: boolean;
  /** An explanation on hover, such as why the option is disabled. */
  tip?: string;
}

interface SegProps<V extends string> {
  value: V | null;
  options: readonly SegOption<V>[];
  onChange: (value: V) => void;
  /** Reports the option under the pointer or with the focus; `null` if there is none. */
  onPoint?: (value: V | null) => void;
  disabled?: boolean;
  fullWidth?: boolean;
  /** Lets long labels wrap. */
  wrap?: boolean;
  'aria-label': string;
}

/** A choice between a few options that are all visible. */
export function Seg<V extends string>({
  value,
  options,
  onChange,
  onPoint,
  disabled,
  fullWidth,
  wrap,
  ...rest
}: SegProps<V>) {
  const group = useId();
  return (
    <div
      {...rest}
      role="radiogroup"
      className={styles.seg}
      data-full-width={fullWidth ? '' : undefined}
      data-wrap={wrap ? '' : undefined}
    >
      {options.map((option) => (
        <label
          key={option.value}
          className={styles.option}
          data-tip={option.tip ?? option.name}
          onPointerEnter={() => onPoint?.(option.value)}
          onPointerLeave={() => onPoint?.(null)}
          onFocus={() => onPoint?.(option.value)}
          onBlur={() => onPoint?.(null)}
        >
          <input
            type="radio"
            name={group}
            checked={option.value === value}
            disabled={disabled || option.disabled}
            aria-label={option.name}
            aria-description={option.tip}
            onChange={() => onChange(option.value)}
          />
          {option.label}
        </label>
      ))}
    </div>
  );
}
