import { useState } from 'react';
import { KeyField } from '../components/KeyField';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';

interface KeyEditorProps {
  /** Why the last attempt failed. The row shows the text. */
  error: string;
  onError: (error: string) => void;
  onSaved: () => void;
  onCancel: () => void;
}

/** A field for a new key. The main process stores it, and no page can read it again. */
export function KeyEditor({ error, onError, onSaved, onCancel }: KeyEditorProps) {
  const t = useT();
  const [saving, setSaving] = useState(false);

  const save = async (key: string) => {
    if (!key) return onError(t('API key cannot be empty.'));
    setSaving(true);
    try {
      await kez.saveApiKey(key);
      onSaved();
    } catch (reason) {
      onError(userFacingError(reason, t('Failed to save key. Try again.')));
      setSaving(false);
    }
  };
  return (
    <KeyField
      label={t('API key')}
      placeholder="sk-…"
      invalid={error !== ''}
      busy={saving}
      onChange={() => onError('')}
      onSave={(key) => void save(key)}
      onCancel={onCancel}
    />
  );
}
