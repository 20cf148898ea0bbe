import { type ReactNode, useState } from 'react';
import { KNOWLEDGE_UPLOAD_MAX_BYTES } from '#shared/limits';
import { FileDrop } from '../../components/FileDrop';
import { userFacingError } from '../../errors/userFacingError';
import { t, useT } from '../../i18n/lang';
import { toBase64 } from '../../link/base64';
import { kez } from '../../link/kez';
import styles from './KnowledgeDropZone.module.css';

const ACCEPT = '.md,.markdown,.txt,.text,.doc,.docx';

export interface KnowledgeText {
  title: string;
  content: string;
}

interface KnowledgeDropZoneProps {
  /** Awaited before the next file is read. */
  onExtracted: (text: KnowledgeText) => void | Promise<void>;
  disabled?: boolean;
  compact?: boolean;
  /** A control in the corner. */
  cornerAction?: ReactNode;
}

/** An area for files that extracts their texts. */
export function KnowledgeDropZone({
  onExtracted,
  disabled = false,
  compact,
  cornerAction,
}: KnowledgeDropZoneProps) {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const [errors, setErrors] = useState<readonly string[]>([]);

  async function extractAll(files: File[]): Promise<void> {
    setBusy(true);
    setErrors([]);
    for (const file of files) {
      try {
        await onExtracted(await extract(file));
      } catch (failure) {
        const error = userFacingError(failure);
        setErrors((before) => [...before, error]);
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
        disabled={disabled || busy}
        corner={cornerAction}
        aria-label={t('Upload knowledge files')}
        onFiles={extractAll}
      >
        {(over) => {
          if (busy) return t('Reading files…');
          return over ? t('Drop to upload') : t('.md, .txt, .text, .docx (max 512 KB each)');
        }}
      </FileDrop>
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
  // Check the size first, so that a huge file isn't read into memory.
  if (file.size > KNOWLEDGE_UPLOAD_MAX_BYTES) {
    throw new Error(
      t('"{name}" is larger than 512 KB. Split it into smaller files and try again.', {
        name: file.name,
      }),
    );
  }
  return kez.knowledgeExtract({ name: file.name, bytesBase64: await toBase64(file) });
}
