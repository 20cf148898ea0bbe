import { gameName } from '#shared/games/catalogue';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { CompanionFace } from '../games/CompanionFace';
import { useT } from '../i18n/lang';
import { useGameStatus } from '../stores/companions';
import { leaveGame } from '../stores/dataStore';

interface LeaveGameDialogProps {
  characterId: string;
  name: string;
  onClose: () => void;
  /** Called when she has left the other game. */
  onLeft: () => void;
}

/** She joined another game while chess was starting. Asks whether she may leave it. */
export function LeaveGameDialog({ characterId, name, onClose, onLeft }: LeaveGameDialogProps) {
  const t = useT();
  const id = useGameStatus(characterId)?.game ?? 'minecraft';
  const game = t(gameName(id));
  async function leave(): Promise<void> {
    onClose();
    await leaveGame(characterId, id);
    onLeft();
  }
  return (
    <ConfirmDialog
      title={t('{name} is in {game}', { name, game })}
      face={<CompanionFace characterId={characterId} />}
      scrimClose
      confirm={t('Disconnect and play')}
      onConfirm={leave}
      onCancel={onClose}
    >
      {t(
        '{name} is playing in a {game} world right now. Disconnect them from the world to start a chess game?',
        { name, game },
      )}
    </ConfirmDialog>
  );
}
