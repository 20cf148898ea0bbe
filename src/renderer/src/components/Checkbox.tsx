import type { ReactNode } from 'react';
import styles from './Checkbox.module.css';

type CheckboxProps = {
  checked: boolean;
  onChange: (checked: boolean) => void;
  disabled?: boolean;
} & ({ children: ReactNode } | { children?: never; 'aria-label': string });

export function Checkbox({ onChange, children, ...rest }: CheckboxProps) {
  return (
    <label className={styles.checkbox}>
      <input {...rest} type="checkbox" onChange={(event) => onChange(event.target.checked)} />
      {children}
    </label>
  );
}
