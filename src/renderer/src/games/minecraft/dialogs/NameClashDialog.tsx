import { effectiveMcUsername } from '#shared/playerNames';
import { useT } from '../../../i18n/lang';
import { useCompanion } from '../../../stores/companions';
import { CompanionDialog } from '../../CompanionDialog';
import dialogs from '../../GameDialogs.module.css';

interface NameClashDialogProps {
  characterId: string;
  otherId: string;
  onClose: () => void;
}

/** Says that two companions would have the same name in the user's world. */
export default function NameClashDialog({ characterId, otherId, onClose }: NameClashDialogProps) {
  const t = useT();
  const companion = useCompanion(characterId);
  const other = useCompanion(otherId);
  return (
    <CompanionDialog
      title={t('Name already in use')}
      characterId={characterId}
      width={420}
      news={t(
        "{attempted} wants to join as {username}, but {conflict} is already in the world under that name. Minecraft won't let two players share a username.",
      )}
      names={{
        attempted: companion?.name ?? t('Your companion'),
        username: companion ? effectiveMcUsername(companion) : '',
        conflict: other?.name ?? t('Your companion'),
      }}
      cancel={null}
      confirm={t('Got it')}
      onCancel={onClose}
      onConfirm={onClose}
    >
      <p className={dialogs.hint}>
        {t(
          'Give one of them a different in-game username (on its companion page, under Games, Minecraft skin) and try again.',
        )}
      </p>
    </CompanionDialog>
  );
}
