import { type ComponentProps, useId } from 'react';
import { TextField } from '../components/TextField';
import styles from './SignInForm.module.css';

type FieldProps = Pick<
  ComponentProps<typeof TextField>,
  'value' | 'onChange' | 'placeholder' | 'autoFocus' | 'autoComplete' | 'aria-invalid'
> & {
  label: string;
  type: 'email' | 'password';
  /** Shows the label inside the empty field, and above the text otherwise. */
  bare?: boolean;
};

/** A form field with its label. The placeholder explains what to enter. */
export function Field({ label, bare = false, placeholder, ...field }: FieldProps) {
  const id = useId();
  if (bare) {
    return (
      <div className={styles.bare}>
        <TextField
          {...field}
          aria-label={label}
          aria-describedby={placeholder && id}
          placeholder={label}
        />
        <span>
          {label}
          {placeholder && <i id={id}>{placeholder}</i>}
        </span>
      </div>
    );
  }
  return (
    <div className={styles.field}>
      <label htmlFor={id}>{label}</label>
      <TextField {...field} id={id} placeholder={placeholder} />
    </div>
  );
}
