import { useState } from 'react';
import { useT } from '../i18n/lang';
import { Button } from './Button';
import styles from './KeyField.module.css';
import { TextField } from './TextField';

interface KeyFieldProps {
  label: string;
  placeholder: string;
  invalid?: boolean;
  busy?: boolean;
  onChange?: () => void;
  /** Gets it without the blanks around it, and empty if nothing else was typed. */
  onSave: (key: string) => void;
  onCancel: () => void;
}

/** Takes a key in the place of what a row shows of it. */
export function KeyField({
  label,
  placeholder,
  invalid = false,
  busy = false,
  onChange,
  onSave,
  onCancel,
}: KeyFieldProps) {
  const t = useT();
  const [draft, setDraft] = useState('');
  const save = () => onSave(draft.trim());
  return (
    <div className={styles.editor}>
      <TextField
        type="password"
        autoFocus
        monospace
        className={styles.field}
        aria-label={label}
        aria-invalid={invalid}
        placeholder={placeholder}
        value={draft}
        onChange={(text) => {
          setDraft(text);
          onChange?.();
        }}
        onEnter={save}
      />
      <Button busy={busy} onClick={save}>
        {t('Save')}
      </Button>
      <Button kind="quiet" onClick={onCancel}>
        {t('Cancel')}
      </Button>
    </div>
  );
}
