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
  /** Gets the trimmed key, which may be empty. */
  onSave: (key: string) => void;
  onCancel: () => void;
}

/** An input for a key, shown in place of the stored key in a row. */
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
