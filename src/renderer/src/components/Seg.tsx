import { type ReactNode, useId } from 'react';
import styles from './Seg.module.css';

interface SegOption<V extends string> {
  value: V;
  label: ReactNode;
  /** What an icon alone means. */
  name?: string;
  disabled?: boolean;
  /** Says more when it is pointed at, such as why it can't be chosen now. */
  tip?: string;
}

interface SegProps<V extends string> {
  value: V | null;
  options: readonly SegOption<V>[];
  onChange: (value: V) => void;
  /** Tells which one has the pointer or the focus; null once it has neither. */
  onPoint?: (value: V | null) => void;
  disabled?: boolean;
  fullWidth?: boolean;
  /** Long labels take several lines. */
  wrap?: boolean;
  'aria-label': string;
}

/** One of a few choices, all of them in sight. */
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
