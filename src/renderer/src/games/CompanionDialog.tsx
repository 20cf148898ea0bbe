import type { ComponentProps } from 'react';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import { CompanionFace } from './CompanionFace';
import styles from './GameDialogs.module.css';

interface CompanionDialogProps extends ComponentProps<typeof ConfirmDialog> {
  characterId: string;
  /** What has become of her: `{name}` is hers, and stands out. */
  news: string;
  /** Whoever else is named there. */
  names?: Readonly<Record<string, string>>;
}

/** Tells of a companion in a game, and asks what to do about it. */
export function CompanionDialog({
  characterId,
  news,
  names,
  children,
  ...rest
}: CompanionDialogProps) {
  const t = useT();
  const known = { name: useCompanion(characterId)?.name ?? t('Your companion'), ...names };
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
          // biome-ignore lint/suspicious/noArrayIndexKey: a name may come twice
          .map((part, i) => (i % 2 ? <b key={i}>{known[part as 'name']}</b> : part))}
      </p>
      {children}
    </ConfirmDialog>
  );
}
