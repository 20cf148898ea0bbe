import { ALSO_FORGOTTEN } from '../companion/rows/ResetMemoryRow';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { useT } from '../i18n/lang';
import { sentences } from '../i18n/sentences';

interface ResetAllMemoriesConfirmModalProps {
  characterCount: number;
  onConfirm: () => void;
  onCancel: () => void;
}

export function ResetAllMemoriesConfirmModal({
  characterCount: count,
  ...props
}: ResetAllMemoriesConfirmModalProps) {
  const t = useT();
  return (
    <ConfirmDialog
      {...props}
      danger
      scrimClose
      title={t('Reset all companion memories?')}
      confirm={t('Reset all memories')}
    >
      {sentences(
        t(
          'This permanently wipes saved chat history and playtime for {count, plural, one {1 companion} other {all # companions}} on this device. Persona, portrait, and skin are kept. This can’t be undone.',
          { count },
        ),
        t(ALSO_FORGOTTEN, { page: t('Knowledge') }),
      )}
    </ConfirmDialog>
  );
}
