import { useRef } from 'react';
import { isEnter } from './enterKey';
import styles from './TextField.module.css';
import { useAutoFocus } from './useAutoFocus';

type TextFieldProps = {
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
  maxLength?: number;
  autoFocus?: boolean;
  autoComplete?: string;
  monospace?: boolean;
  disabled?: boolean;
  onBlur?: () => void;
  className?: string;
  'aria-invalid'?: boolean;
  'aria-describedby'?: string;
} & ({ 'aria-label': string } | { 'aria-labelledby': string } | { id: string }) &
  (
    | {
        multiline?: false;
        type?: 'text' | 'email' | 'password' | 'search';
        onEnter?: (field: HTMLInputElement) => void;
      }
    | { multiline: true; rows?: number }
  );

export function TextField(props: TextFieldProps) {
  const { onChange, autoFocus = false, monospace, className = '', ...rest } = props;
  const field = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  useAutoFocus(autoFocus, () => field.current);

  const classes = `${styles.field} ${monospace ? styles.monospace : ''} ${className}`;
  if (rest.multiline) {
    const { multiline, rows = 4, ...area } = rest;
    return (
      <textarea
        {...area}
        ref={field}
        rows={rows}
        className={classes}
        onChange={(event) => onChange(event.target.value)}
      />
    );
  }
  const { multiline, type = 'text', onEnter, ...input } = rest;
  return (
    <input
      {...input}
      ref={field}
      type={type}
      className={classes}
      spellCheck={monospace || type === 'search' ? false : undefined}
      onChange={(event) => onChange(event.target.value)}
      onKeyDown={(event) => {
        if (!onEnter || !isEnter(event)) return;
        event.preventDefault();
        onEnter(event.currentTarget);
      }}
    />
  );
}
