import { type ComponentType, useEffect, useEffectEvent } from 'react';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { useT } from '../i18n/lang';
import { DstSteps } from './dontstarve/DstSteps';
import styles from './GameDialogs.module.css';
import { NextSetupStep } from './stardew/NextSetupStep';
import { join, summon } from './summon';
import { useWorld } from './worlds';

interface WorldDialogProps {
  characterId: string;
  game: GameId;
  onClose: () => void;
}

/** Instructions for opening a world, by game. */
const INSTRUCTIONS: Partial<Record<GameId, ComponentType>> = {
  stardew: NextSetupStep,
  dontstarve: DstSteps,
};

/** Waits for the user to open a world, and then calls the companion into it. */
export default function WorldDialog({ characterId, game, onClose }: WorldDialogProps) {
  const t = useT();
  const isOpen = useWorld(game)?.kind === 'open';
  const joinWorld = useEffectEvent(() => {
    onClose();
    join(characterId, game);
  });
  useEffect(() => {
    if (isOpen) joinWorld();
  }, [isOpen]);
  const name = t(GAME_NAMES[game]);
  const Instructions = INSTRUCTIONS[game];
  return (
    <ModalShell
      title={t('Open your {game} world', { game: name })}
      width={480}
      scrimClose
      onClose={onClose}
    >
      {Instructions ? (
        <Instructions />
      ) : (
        <p>
          {t(
            'Kez could not find an open {game} world. Open your world in the game with the Kez mod enabled; your companion joins as soon as it appears.',
            { game: name },
          )}
        </p>
      )}
      <p className={styles.hint}>{t('Kez keeps looking while this window is open.')}</p>
      <ModalFooter>
        <Button kind="quiet" onClick={onClose}>
          {t('Close')}
        </Button>
        <Button
          // The next setup step has the primary button.
          kind={Instructions ? 'secondary' : 'primary'}
          onClick={() => {
            onClose();
            void summon(characterId, game);
          }}
        >
          {t('Try again')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
