import type { CSSProperties } from 'react';
import { clamp } from '#shared/numbers';
import styles from './Slider.module.css';

interface SliderProps {
  value: number;
  min: number;
  max: number;
  step?: number;
  onChange: (value: number) => void;
  /** The hand has let go, or the focus has left. */
  onEnd?: () => void;
  label: string;
  /** The value in words, such as "92%". */
  show?: string;
  /** The label stands above the line, not elsewhere on the screen. */
  labelled?: boolean;
  vertical?: boolean;
  disabled?: boolean;
}

/** A number that is felt rather than typed. */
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
