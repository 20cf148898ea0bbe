import { useEffect, useEffectEvent, useState } from 'react';
import { type BackseatGameInfo, backseatGame } from '#shared/backseat/games';
import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { profileNote } from '../../stores/profileNote';
import { useSharing, watcherOf } from '../../stores/sharing';
import { useUiStore } from '../../stores/uiStore';
import { type PickedFrom, PickGame } from './PickGame';

interface GameDialogProps {
  characterId: string;
  gameId: string;
  /** The name of a world that the user has already mentioned. */
  query?: string;
  onClose: () => void;
}

/** Introduces a game that a companion watches, asks for the world, and opens the share dialog. */
export default function GameDialog({ characterId, gameId, query, onClose }: GameDialogProps) {
  const t = useT();
  const game = backseatGame(gameId);
  const intro = profileNote(`kez.backseatGameIntro.v1.${gameId}`);
  const [isKnown, setKnown] = useState(() => intro.read() === '1');

  async function openShareScreen(world: BackseatGameInfo | null, source: PickedFrom) {
    kez.track('backseat_game_selected', {
      game: gameId,
      has_specific_game: world !== null,
      source,
      universe_id: world?.universeId ?? null,
    });
    const sharing = useSharing.getState();
    if (watcherOf(sharing) === characterId) await sharing.stop('game_switch');
    useUiStore.getState().openModal({
      kind: 'share-screen',
      characterId,
      game: { gameId, ...(world && { universeId: world.universeId }) },
    });
  }
  const skip = useEffectEvent(() => void openShareScreen(null, 'skip'));
  const hasWorlds = Boolean(game?.lookup);
  useEffect(() => {
    if (isKnown && !hasWorlds) skip();
  }, [isKnown, hasWorlds]);

  if (!game) return null;
  if (isKnown) {
    return (
      game.lookup && (
        <PickGame game={game} initialQuery={query} onDone={openShareScreen} onClose={onClose} />
      )
    );
  }
  const close = () => {
    intro.write('1');
    onClose();
  };
  return (
    <ModalShell
      title={game.name}
      width={440}
      picture={<img src={game.image} alt="" width="100%" />}
      onClose={close}
    >
      <p>{t(game.introCopy)}</p>
      <ModalFooter>
        <Button kind="quiet" onClick={close}>
          {t('Not now')}
        </Button>
        <Button
          onClick={() => {
            intro.write('1');
            setKnown(true);
          }}
        >
          {t('Continue')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
