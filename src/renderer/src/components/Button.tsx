import type { ComponentProps, ReactNode } from 'react';
import styles from './Button.module.css';

type ButtonKind =
  | 'primary'
  | 'accent'
  | 'secondary'
  | 'soft'
  | 'ghost'
  | 'quiet'
  | 'danger'
  | 'dangerSoft'
  /** Something is switched off, such as the microphone. */
  | 'ink';

/** A button shows words, or an icon alone with its name for whoever can't see it. */
type Content =
  | { children: ReactNode; icon?: ReactNode }
  | { children?: never; icon: ReactNode; 'aria-label': string };

type ButtonProps = Omit<ComponentProps<'button'>, 'children'> &
  Content & {
    kind?: ButtonKind;
    size?: 'sm' | 'md' | 'lg';
    fullWidth?: boolean;
    /** Its work is under way: the button stays in place and keeps the focus, and doesn't act. */
    busy?: boolean;
  };

/** Words such as "Saving…" say themselves what is going on. */
const isUnderWay = (words: ReactNode) => typeof words === 'string' && words.endsWith('…');

export function Button({
  children,
  icon,
  kind = 'primary',
  size = 'md',
  fullWidth = false,
  busy = false,
  type = 'button',
  className = '',
  title,
  onClick,
  ...rest
}: ButtonProps) {
  // Unlike `disabled`, this keeps the button within reach of the keyboard and its tip readable.
  const resting = busy || rest['aria-disabled'] === true || rest['aria-disabled'] === 'true';
  return (
    <button
      {...rest}
      type={type}
      className={`${styles.button} ${className}`}
      data-tip={title ?? (children ? undefined : rest['aria-label'])}
      aria-description={title}
      data-kind={kind === 'accent' ? 'primary' : kind}
      data-size={size}
      data-icon-only={children ? undefined : ''}
      data-full-width={fullWidth ? '' : undefined}
      aria-busy={busy || undefined}
      data-says={busy && isUnderWay(children) ? '' : undefined}
      aria-disabled={resting || undefined}
      onClick={resting ? (event) => event.preventDefault() : onClick}
    >
      {icon}
      {children}
    </button>
  );
}
