import { useState } from 'react';
import { Button } from '../components/Button';
import { TextField } from '../components/TextField';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import styles from './KeyEditor.module.css';

interface KeyEditorProps {
  /** Why the last try failed; its text stands where the row has its errors. */
  error: string;
  onError: (error: string) => void;
  onSaved: () => void;
  onCancel: () => void;
}

/** Takes a key to the main process, which keeps it; no page can read it again. */
export function KeyEditor({ error, onError, onSaved, onCancel }: KeyEditorProps) {
  const t = useT();
  const [draft, setDraft] = useState('');
  const [saving, setSaving] = useState(false);

  const save = async () => {
    const key = draft.trim();
    if (!key) return onError(t('API key cannot be empty.'));
    setSaving(true);
    try {
      await kez.saveApiKey(key);
      onSaved();
    } catch (reason) {
      console.error('[Playtime] saveApiKey failed', reason);
      onError(t('Failed to save key. Try again.'));
      setSaving(false);
    }
  };
  return (
    <div className={styles.editor}>
      <TextField
        type="password"
        autoFocus
        monospace
        className={styles.field}
        aria-label={t('API key')}
        aria-invalid={error !== ''}
        placeholder="sk-…"
        value={draft}
        onChange={(text) => {
          setDraft(text);
          onError('');
        }}
        onEnter={() => void save()}
      />
      <Button busy={saving} onClick={() => void save()}>
        {t('Save')}
      </Button>
      <Button kind="quiet" onClick={onCancel}>
        {t('Cancel')}
      </Button>
    </div>
  );
}
