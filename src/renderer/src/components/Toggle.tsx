import { type ComponentProps, useContext } from 'react';
import { RowSwitch } from './Row';
import styles from './Toggle.module.css';

type ToggleProps = Omit<
  ComponentProps<'button'>,
  'children' | 'onChange' | 'onClick' | 'role' | 'type'
> &
  ({ 'aria-label': string } | { 'aria-labelledby': string }) & {
    on: boolean;
    onChange: (on: boolean) => void;
  };

export function Toggle({ on, onChange, className = '', ...rest }: ToggleProps) {
  return (
    <button
      id={useContext(RowSwitch)}
      {...rest}
      type="button"
      role="switch"
      aria-checked={on}
      className={`${styles.toggle} ${className}`}
      onClick={() => onChange(!on)}
    />
  );
}
