import { readCode } from '#shared/codedError';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { stripIpcWrapper } from '#shared/ipc/rejection';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { userFacingDetail } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import styles from './GameDialogs.module.css';
import { HerFace } from './HerFace';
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
    <ConfirmDialog
      title={t("{name} couldn't join {game}", { name, game: t(GAME_NAMES[game]) })}
      face={<HerFace characterId={characterId} />}
      width={480}
      scrimClose
      cancel={t('Close')}
      confirm={t('Try again')}
      onCancel={onClose}
      onConfirm={() => {
        onClose();
        void summon(characterId, game);
      }}
    >
      <p>{trouble}</p>
      {detail && detail !== trouble && <p className={styles.hint}>{detail}</p>}
    </ConfirmDialog>
  );
}
