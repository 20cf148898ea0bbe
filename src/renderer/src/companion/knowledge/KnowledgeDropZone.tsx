import { type ReactNode, useState } from 'react';
import { KNOWLEDGE_TRUNCATED_NOTE } from '#shared/knowledge';
import { KNOWLEDGE_ENTRY_MAX_BYTES, KNOWLEDGE_UPLOAD_MAX_BYTES } from '#shared/limits';
import { FileDrop } from '../../components/FileDrop';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { toBase64 } from '../../link/base64';
import { kez } from '../../link/kez';
import { useReport } from '../../stores/useReport';
import styles from './KnowledgeDropZone.module.css';
import { kilobytes } from './sizes';

const ACCEPT = '.md,.markdown,.txt,.text,.doc,.docx';

export interface KnowledgeText {
  title: string;
  content: string;
}

interface KnowledgeDropZoneProps {
  /** Awaited before the next file is read. */
  onExtracted: (text: KnowledgeText) => void | Promise<void>;
  compact?: boolean;
  /** A control in the corner. */
  cornerAction?: ReactNode;
}

/** An area for files that extracts their texts. */
export function KnowledgeDropZone({ onExtracted, compact, cornerAction }: KnowledgeDropZoneProps) {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const [errors, setErrors] = useState<readonly string[]>([]);
  /** The names of files that were too long. */
  const [cutFiles, setCutFiles] = useState<readonly string[]>([]);
  const report = useReport(
    (error) => setErrors((before) => [...before, error]),
    t('Some knowledge could not be saved. You can add it later from the companion page.'),
  );

  async function extractAll(files: File[]): Promise<void> {
    setBusy(true);
    setErrors([]);
    setCutFiles([]);
    for (const file of files) {
      try {
        const text = await extract(file);
        await onExtracted(text);
        if (text.content.endsWith(KNOWLEDGE_TRUNCATED_NOTE)) {
          setCutFiles((before) => [...before, file.name]);
        }
      } catch (failure) {
        report(userFacingError(failure));
      }
    }
    setBusy(false);
  }

  return (
    <>
      <FileDrop
        multiple
        accept={ACCEPT}
        compact={compact}
        disabled={busy}
        corner={cornerAction}
        aria-label={t('Upload knowledge files')}
        onFiles={extractAll}
      >
        {(over) => {
          if (busy) return t('Reading files…');
          return over ? t('Drop to upload') : t('.md, .txt, .text, .docx (max 512 KB each)');
        }}
      </FileDrop>
      {cutFiles.length > 0 && (
        <div className={styles.notes} role="status">
          {cutFiles.map((name) => (
            <p key={name}>
              {t('Only the first {kb} KB of "{name}" were kept.', {
                name,
                kb: kilobytes(KNOWLEDGE_ENTRY_MAX_BYTES),
              })}
            </p>
          ))}
        </div>
      )}
      {errors.length > 0 && (
        <div className={styles.errors} role="alert">
          {[...new Set(errors)].map((error) => (
            <p key={error}>{error}</p>
          ))}
        </div>
      )}
    </>
  );
}

async function extract(file: File): Promise<KnowledgeText> {
  // One byte too many is enough for a refusal, so don't read all of a huge file.
  const bytes = file.slice(0, KNOWLEDGE_UPLOAD_MAX_BYTES + 1);
  return kez.knowledgeExtract({ name: file.name, bytesBase64: await toBase64(bytes) });
}
