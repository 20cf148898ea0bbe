import type { ReactNode } from 'react';
import styles from './FloatBar.module.css';

interface FloatBarProps {
  /** "lg" for calls, "md" for the editor, "sm" for the desktop. */
  size?: 'lg' | 'md' | 'sm';
  vertical?: boolean;
  /** For `radiogroup`, the children bring their own group. */
  role?: 'toolbar' | 'radiogroup';
  className?: string;
  'aria-label': string;
  /** Quiet buttons, separated by `hr`. */
  children: ReactNode;
}

/** A toolbar that floats over a picture, a game or a room. */
export function FloatBar({
  size = 'lg',
  vertical,
  role = 'toolbar',
  className = '',
  ...rest
}: FloatBarProps) {
  return (
    <div
      {...rest}
      role={role}
      {...(vertical && { 'aria-orientation': 'vertical' })}
      className={`${styles.bar} ${className}`}
      data-size={size}
    />
  );
}
