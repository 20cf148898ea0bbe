import { readCode } from '#shared/codedError';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { stripIpcWrapper } from '#shared/ipc/rejection';
import { userFacingDetail } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import { CompanionDialog } from './CompanionDialog';
import styles from './GameDialogs.module.css';
import { summon } from './summon';
import { useTrouble } from './trouble';

export interface EndedGame {
  characterId: string;
  game: GameId;
  error: string;
  message: string;
  onClose: () => void;
}

/** Says why a companion didn't get into a game. */
export default function GameErrorDialog(ended: EndedGame) {
  const t = useT();
  const { characterId, game, message, onClose } = ended;
  const name = useCompanion(characterId)?.name ?? t('Your companion');
  const trouble = useTrouble(ended);
  const raw = stripIpcWrapper(message);
  const detail = userFacingDetail(readCode(raw)?.detail ?? raw);
  return (
    <CompanionDialog
      title={t("{name} couldn't join {game}", { name, game: t(GAME_NAMES[game]) })}
      characterId={characterId}
      news={trouble ?? ''}
      cancel={t('Close')}
      confirm={t('Try again')}
      onCancel={onClose}
      onConfirm={() => {
        onClose();
        void summon(characterId, game);
      }}
    >
      {detail && detail !== trouble && <p className={styles.hint}>{detail}</p>}
    </CompanionDialog>
  );
}
