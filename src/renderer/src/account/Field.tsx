import { type ComponentProps, useId } from 'react';
import { TextField } from '../components/TextField';
import styles from './SignInForm.module.css';

type FieldProps = Pick<
  ComponentProps<typeof TextField>,
  'value' | 'onChange' | 'placeholder' | 'autoFocus' | 'autoComplete' | 'aria-invalid'
> & {
  label: string;
  type: 'email' | 'password';
  /** The label stands in the field, and makes way on its edge for what is written. */
  bare?: boolean;
};

/** A field of a form, under its label; the placeholder says what is asked of it. */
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
