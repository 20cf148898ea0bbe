import { type ComponentProps, useId } from 'react';
import { TextField } from '../components/TextField';
import styles from './SignInForm.module.css';

type FieldProps = Pick<
  ComponentProps<typeof TextField>,
  'value' | 'onChange' | 'placeholder' | 'autoFocus' | 'autoComplete' | 'aria-invalid'
> & {
  label: string;
  type: 'email' | 'password';
  /** The field says itself what it is for. */
  bare?: boolean;
};

/** A field of a form, under its label. */
export function Field({ label, bare = false, placeholder, ...field }: FieldProps) {
  const id = useId();
  if (bare) return <TextField {...field} aria-label={label} placeholder={label} />;
  return (
    <div className={styles.field}>
      <label htmlFor={id}>{label}</label>
      <TextField {...field} id={id} placeholder={placeholder} />
    </div>
  );
}
