import { useId, useState } from 'react';
import { KNOWLEDGE_ENTRY_MAX_BYTES, KNOWLEDGE_TITLE_MAX } from '#shared/limits';
import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { TextField } from '../../components/TextField';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { keepDraft, useDraft } from '../../stores/drafts';
import styles from './KnowledgeModal.module.css';
import { bytesOf } from './sizes';

export interface KnowledgeDraft {
  /** The id of the text being edited; missing for a new one. */
  entryId?: string;
  title: string;
  content: string;
}

interface KnowledgeFormProps {
  companionId: string;
  draft: KnowledgeDraft;
  save: (draft: KnowledgeDraft) => Promise<unknown>;
  onClose: () => void;
}

/** The key of an unsaved text. Without an entry, it is the one for a new text. */
export const textDraftKey = (companionId: string, entryId = '') =>
  `${companionId}:knowledge ${entryId}`;

/** A form for a text that a companion should know. */
export function KnowledgeForm({ companionId, draft, save, onClose }: KnowledgeFormProps) {
  const t = useT();
  const id = useId();
  // Keep the draft if the dialog is closed without saving.
  const key = textDraftKey(companionId, draft.entryId);
  const text = useDraft<KnowledgeDraft>(key) ?? draft;
  const { title, content } = text;
  const write = (change: Partial<KnowledgeDraft>) => keepDraft(key, { ...text, ...change });
  const close = () => {
    keepDraft(key, null);
    onClose();
  };
  const [saving, setSaving] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const isWhole = title.trim() !== '' && content.trim() !== '';

  async function submit(): Promise<void> {
    if (!isWhole || saving) return;
    const bytes = bytesOf([text]);
    if (bytes > KNOWLEDGE_ENTRY_MAX_BYTES) {
      const kb = Math.ceil(bytes / 1024);
      setError(t('This text is {kb} KB long, but only 64 KB fit. Split it up.', { kb }));
      return;
    }
    setError(null);
    setSaving(true);
    try {
      await save({ ...text, title: title.trim() });
      close();
    } catch (failure) {
      setError(userFacingError(failure));
      setSaving(false);
    }
  }

  return (
    <ModalShell
      title={draft.entryId ? t('Edit knowledge') : t('Add text context')}
      width={560}
      tier="stacked"
      onClose={onClose}
    >
      <form
        id={id}
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          void submit();
        }}
      >
        <label htmlFor={`${id}-title`}>{t('Title')}</label>
        <TextField
          autoFocus
          id={`${id}-title`}
          maxLength={KNOWLEDGE_TITLE_MAX}
          placeholder={t('My sister and her cat')}
          value={title}
          onChange={(title) => write({ title })}
        />
        <label htmlFor={`${id}-content`}>{t('Content')}</label>
        <TextField
          multiline
          rows={8}
          id={`${id}-content`}
          placeholder={t('Write it as you would tell a friend.')}
          value={content}
          onChange={(content) => write({ content })}
        />
      </form>
      <ModalFooter>
        {error && (
          <p role="alert" className={styles.error}>
            {error}
          </p>
        )}
        <Button kind="quiet" disabled={saving} onClick={close}>
          {t('Cancel')}
        </Button>
        <Button
          form={id}
          type="submit"
          kind="accent"
          title={isWhole ? undefined : t('Write a title and the content first.')}
          aria-disabled={!isWhole || saving}
        >
          {saving ? t('Saving…') : t('Save')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
