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
  midSession?: boolean;
  onClose: () => void;
}

/** Says why a companion couldn't join a game, or had to leave it. */
export default function GameErrorDialog(ended: EndedGame) {
  const t = useT();
  const { characterId, game, message, midSession, onClose } = ended;
  const name = useCompanion(characterId)?.name ?? t('Your companion');
  const trouble = useTrouble(ended);
  const raw = stripIpcWrapper(message);
  // A bot's message about its end is for the log, and repeats the text above.
  const detail = midSession ? null : userFacingDetail(readCode(raw)?.detail ?? raw);
  const title = midSession
    ? t('{name} is no longer in {game}', { name, game: t(GAME_NAMES[game]) })
    : t("{name} couldn't join {game}", { name, game: t(GAME_NAMES[game]) });
  return (
    <CompanionDialog
      title={title}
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
