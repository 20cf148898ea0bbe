import { TextField } from '../components/TextField';

interface KeyInputProps {
  label: string;
  placeholder: string;
  value: string;
  invalid: boolean;
  onChange: (key: string) => void;
  onEnter: () => void;
}

/** The field for a step's key. */
export const KeyInput = ({ label, invalid, ...field }: KeyInputProps) => (
  <TextField
    type="password"
    autoFocus
    autoComplete="off"
    monospace
    aria-label={label}
    aria-invalid={invalid}
    {...field}
  />
);
