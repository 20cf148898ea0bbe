import type { ReactNode } from 'react';
import styles from './FloatBar.module.css';

interface FloatBarProps {
  /** As large as a call's, as the editor's, or as small as on the desktop. */
  size?: 'lg' | 'md' | 'sm';
  vertical?: boolean;
  /** A choice brings its own. */
  role?: 'toolbar' | 'radiogroup';
  className?: string;
  'aria-label': string;
  /** Quiet buttons; an `hr` parts them. */
  children: ReactNode;
}

/** Tools that lie on a picture, a game or a room. */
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
