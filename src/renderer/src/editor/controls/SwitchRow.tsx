import { useId } from 'react';
import { Toggle } from '../../components/Toggle';
import styles from './SwitchRow.module.css';

interface SwitchRowProps {
  label: string;
  on: boolean;
  onChange: (on: boolean) => void;
}

/** A labelled switch. */
export function SwitchRow({ label, ...toggle }: SwitchRowProps) {
  const id = useId();
  return (
    <div className={styles.row}>
      <span id={id}>{label}</span>
      <Toggle aria-labelledby={id} {...toggle} />
    </div>
  );
}
