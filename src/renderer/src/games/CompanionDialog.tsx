import type { ComponentProps } from 'react';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import { CompanionFace } from './CompanionFace';
import styles from './GameDialogs.module.css';

interface CompanionDialogProps extends ComponentProps<typeof ConfirmDialog> {
  characterId: string;
  /** What happened, where `{name}` is replaced by the companion's highlighted name. */
  news: string;
  /** Values for other placeholders, such as another companion's name. */
  names?: Readonly<Record<string, string>>;
}

/** A dialog about a companion in a game, with buttons for the user's decision. */
export function CompanionDialog({
  characterId,
  news,
  names,
  children,
  ...rest
}: CompanionDialogProps) {
  const t = useT();
  const nameByPlaceholder = {
    name: useCompanion(characterId)?.name ?? t('Your companion'),
    ...names,
  };
  return (
    <ConfirmDialog
      width={480}
      scrimClose
      {...rest}
      face={<CompanionFace characterId={characterId} />}
    >
      <p className={styles.news}>
        {news
          .split(/\{(\w+)\}/)
          // biome-ignore lint/suspicious/noArrayIndexKey: a name may occur twice
          .map((part, i) => (i % 2 ? <b key={i}>{nameByPlaceholder[part as 'name']}</b> : part))}
      </p>
      {children}
    </ConfirmDialog>
  );
}
