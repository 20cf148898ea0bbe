import { Button } from '../../components/Button';
import { CloseIcon, FileTextIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import { KnowledgeDropZone } from '../knowledge/KnowledgeDropZone';
import { bytesOf, kilobytes } from '../knowledge/sizes';
import styles from './AddCharacterScreen.module.css';
import { Question } from './Question';
import type { Creation } from './useCreation';

/** Collects files with knowledge for the companion. They are stored after she is created. */
export function ImportStep({ creation }: { creation: Creation }) {
  const t = useT();
  const { answers, addFile, removeFile, openNextStep } = creation;
  const { files } = answers;
  return (
    <Question
      creation={creation}
      title={t('Bring their memories')}
      hint={t(
        "Upload your companion's memories and knowledge here. You can always edit this later. Please do not upload your AI prompt here.",
      )}
      secondaryLabel={t('Skip')}
      onSecondary={openNextStep}
      nextLabel={t('Next')}
      nextDisabled={files.length === 0}
      onNext={openNextStep}
    >
      <KnowledgeDropZone onExtracted={addFile} />
      {files.length > 0 && (
        <>
          <ul className={styles.files}>
            {files.map((file, i) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the same file may be listed twice
              <li key={i}>
                <FileTextIcon />
                <span className={styles.title}>{file.title}</span>
                <span className={styles.size}>
                  {t('{n} KB', { n: kilobytes(bytesOf([file])) })}
                </span>
                <Button
                  kind="quiet"
                  size="sm"
                  icon={<CloseIcon size={14} />}
                  aria-label={t('Remove {name}', { name: file.title })}
                  onClick={() => removeFile(file)}
                />
              </li>
            ))}
          </ul>
          <p className={styles.size}>
            {t('{n, plural, one {# file, {kb} KB total} other {# files, {kb} KB total}}', {
              n: files.length,
              kb: kilobytes(bytesOf(files)),
            })}
          </p>
        </>
      )}
    </Question>
  );
}
