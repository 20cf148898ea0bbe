import type { Message } from '#shared/i18n/message';
import { msg } from '#shared/i18n/message';
import type { KnowledgeEntryMeta, KnowledgeSource } from '#shared/knowledge';
import { Button } from '../../components/Button';
import { FileTextIcon, PencilIcon, TrashIcon } from '../../components/icons';
import { useSecondPress } from '../../components/useSecondPress';
import { useT } from '../../i18n/lang';
import styles from './KnowledgeModal.module.css';
import { kilobytes } from './sizes';

const ORIGIN: Partial<Record<KnowledgeSource, Message>> = {
  compacted: msg('compacted'),
  text: msg('text'),
};

interface KnowledgeLineProps {
  entry: KnowledgeEntryMeta;
  onEdit: () => void;
  onDelete: () => void;
}

/** A text in the list. Deleting it takes a second press of the same button. */
export function KnowledgeLine({
  entry: { title, bytes, source },
  onEdit,
  onDelete,
}: KnowledgeLineProps) {
  const t = useT();
  const { asks, ...press } = useSecondPress(onDelete);
  const origin = ORIGIN[source];
  const size = t('{n} KB', { n: kilobytes(bytes) });
  return (
    <li className={styles.line}>
      <FileTextIcon />
      <p>
        {title}
        <small>{origin ? `${size} · ${t(origin)}` : size}</small>
      </p>
      <Button
        kind="quiet"
        size="sm"
        icon={<PencilIcon />}
        aria-label={t('Edit {title}', { title })}
        title={t('Edit')}
        onClick={onEdit}
      />
      <Button
        kind={asks ? 'dangerSoft' : 'quiet'}
        size="sm"
        icon={asks ? undefined : <TrashIcon />}
        aria-label={asks ? t('Confirm delete {title}', { title }) : t('Delete {title}', { title })}
        title={asks ? t('Click again to delete') : t('Delete')}
        {...press}
      >
        {asks && t('Delete?')}
      </Button>
    </li>
  );
}
