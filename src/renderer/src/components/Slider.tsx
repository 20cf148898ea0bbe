import type { CSSProperties } from 'react';
import { clamp } from '#shared/numbers';
import styles from './Slider.module.css';

interface SliderProps {
  value: number;
  min: number;
  max: number;
  step?: number;
  onChange: (value: number) => void;
  /** Called when the user releases the thumb, or when the focus leaves. */
  onEnd?: () => void;
  label: string;
  /** The value as text, such as "92%". */
  show?: string;
  /** Shows the label above the slider. Otherwise it is only for screen readers. */
  labelled?: boolean;
  vertical?: boolean;
  disabled?: boolean;
}

/** A slider for values that users set by feel. */
export function Slider({
  value,
  min,
  max,
  step = 1,
  onChange,
  onEnd,
  label,
  show,
  labelled = false,
  vertical = false,
  disabled = false,
}: SliderProps) {
  const share = clamp((value - min) / (max - min), 0, 1);
  return (
    <span
      className={styles.slider}
      data-labelled={labelled ? '' : undefined}
      data-vertical={vertical ? '' : undefined}
      data-disabled={disabled ? '' : undefined}
    >
      {labelled && <span aria-hidden="true">{label}</span>}
      <input
        type="range"
        value={value}
        min={min}
        max={max}
        step={step}
        disabled={disabled}
        aria-label={label}
        aria-valuetext={show}
        style={{ '--share': share } as CSSProperties}
        onChange={(event) => onChange(event.target.valueAsNumber)}
        onPointerUp={onEnd}
        onKeyUp={onEnd}
        onBlur={onEnd}
      />
      {show !== undefined && (
        <span aria-hidden="true" className={styles.value}>
          {show}
        </span>
      )}
    </span>
  );
}
