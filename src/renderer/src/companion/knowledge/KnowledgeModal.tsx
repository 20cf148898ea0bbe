import { useEffect, useEffectEvent, useState } from 'react';
import type { Character } from '#shared/character';
import { KNOWLEDGE_COMPACT_SUGGEST_BYTES, KNOWLEDGE_PROMPT_BUDGET_BYTES } from '#shared/limits';
import { Button } from '../../components/Button';
import { NotePlusIcon } from '../../components/icons';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { keepDraft } from '../../stores/drafts';
import { KnowledgeDropZone } from './KnowledgeDropZone';
import { type KnowledgeDraft, KnowledgeForm, textDraftKey } from './KnowledgeForm';
import { KnowledgeLine } from './KnowledgeLine';
import styles from './KnowledgeModal.module.css';
import { kilobytes, promptBytesOf } from './sizes';
import type { Knowledge } from './useKnowledge';

interface KnowledgeModalProps {
  companion: Character;
  knowledge: Knowledge;
  onClose: () => void;
}

/** Lets the user add, edit and delete a companion's knowledge. */
export function KnowledgeModal({
  companion: { id, name },
  knowledge: { entries, load },
  onClose,
}: KnowledgeModalProps) {
  const t = useT();
  const [form, setForm] = useState<KnowledgeDraft | null>(null);
  const [error, setError] = useState<string | null>(null);
  const reload = () => load().catch((failure) => setError(userFacingError(failure)));
  const begin = useEffectEvent(reload);
  useEffect(() => void begin(), []);

  async function attempt(work: () => Promise<void>): Promise<void> {
    setError(null);
    await work().catch((failure) => setError(userFacingError(failure)));
  }

  const edit = async (entryId: string) => {
    const entry = await kez.knowledgeRead(id, entryId);
    if (entry) setForm({ entryId, title: entry.meta.title, content: entry.content });
    else setError(t('This entry could not be read.'));
  };

  async function save({ entryId, ...text }: KnowledgeDraft): Promise<void> {
    await (entryId
      ? kez.knowledgeUpdate(id, entryId, text)
      : kez.knowledgeAdd(id, { ...text, source: 'text' }));
    await reload();
  }

  const total = entries?.reduce((sum, { bytes }) => sum + bytes, 0) ?? 0;
  const isTooLong = promptBytesOf(entries ?? []) > KNOWLEDGE_PROMPT_BUDGET_BYTES;
  return (
    <ModalShell title={t("{name}'s knowledge", { name })} width={880} scrimClose onClose={onClose}>
      <p className={styles.lede}>
        {t(
          'You can manually add things for the AI to know here. The AI has a separate internal memory storage.',
        )}
      </p>
      <div className={styles.columns}>
        <div className={styles.known}>
          {entries?.length === 0 && (
            <p>{t('No knowledge yet. Upload files or add text context.')}</p>
          )}
          {!entries && error && (
            <Button kind="secondary" size="sm" onClick={() => attempt(load)}>
              {t('Try again')}
            </Button>
          )}
          {entries && entries.length > 0 && (
            <>
              <ul>
                {entries.map((entry) => (
                  <KnowledgeLine
                    key={entry.id}
                    entry={entry}
                    onEdit={() => attempt(() => edit(entry.id))}
                    onDelete={() =>
                      attempt(async () => {
                        await kez.knowledgeDelete(id, entry.id);
                        keepDraft(textDraftKey(id, entry.id), null);
                        await reload();
                      })
                    }
                  />
                ))}
              </ul>
              <p>
                {t('{n, plural, one {# entry, {kb} KB total} other {# entries, {kb} KB total}}', {
                  n: entries.length,
                  kb: kilobytes(total),
                })}
                {total > KNOWLEDGE_COMPACT_SUGGEST_BYTES &&
                  !isTooLong &&
                  ` · ${t('large knowledge can slow down replies on calls and in games')}`}
              </p>
              {isTooLong && (
                <p>
                  {t(
                    '{name} reads only the first {kb} KB. Shorten or delete something to make room.',
                    { name, kb: kilobytes(KNOWLEDGE_PROMPT_BUDGET_BYTES) },
                  )}
                </p>
              )}
            </>
          )}
        </div>
        <div className={styles.more}>
          <KnowledgeDropZone
            compact
            onExtracted={async (text) => {
              setError(null);
              await kez.knowledgeAdd(id, { ...text, source: 'upload' });
              await reload();
            }}
          />
          <Button
            kind="secondary"
            size="sm"
            icon={<NotePlusIcon />}
            onClick={() => setForm({ title: '', content: '' })}
          >
            {t('Add text context')}
          </Button>
        </div>
      </div>
      <ModalFooter>
        {error && (
          <p role="alert" className={styles.error}>
            {error}
          </p>
        )}
        <Button kind="accent" onClick={onClose}>
          {t('Done')}
        </Button>
      </ModalFooter>
      {form && (
        <KnowledgeForm companionId={id} draft={form} save={save} onClose={() => setForm(null)} />
      )}
    </ModalShell>
  );
}
