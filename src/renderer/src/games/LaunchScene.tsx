import { type ReactNode, type Ref, useRef } from 'react';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { Button } from '../components/Button';
import { TextButton } from '../components/TextButton';
import { useFirstButton } from '../components/useAutoFocus';
import { useT } from '../i18n/lang';
import { useGameStatus } from '../stores/companions';
import { useConnectingLabel } from './connecting';
import styles from './LaunchScene.module.css';
import { PackCard } from './PackCard';
import { type SetupStep, SetupWindow, useSetupWindow } from './SetupWindow';
import { summon } from './summon';

/** What a game needs before a companion can join. */
export interface Setup {
  steps: readonly SetupStep[];
  /** The computer has been checked. */
  isKnown: boolean;
  /** The companion can be called. A world may still be missing. */
  isComplete: boolean;
}

type Launch = ReturnType<typeof useLaunch>;

/** The state shared by the parts of a game's launch panel. */
export const useLaunch = (game: GameId, setup: Setup) => ({
  game,
  ...setup,
  guide: useSetupWindow(setup.steps),
});

interface LaunchSceneProps {
  launch: Launch;
  /** A picture of the game, plain at its left, where the text is. */
  background: ReactNode;
  /** The launch button and messages, below the game's name. */
  children: ReactNode;
}

/** The panel that starts a game with a companion, with the setup it still needs. */
export function LaunchScene({ launch, background, children }: LaunchSceneProps) {
  const t = useT();
  const { game, steps, isComplete } = launch;
  const { mode, open, close } = launch.guide;
  const name = t(GAME_NAMES[game]);
  const textColumn = useRef<HTMLDivElement>(null);
  useFirstButton(textColumn, launch.isKnown);
  return (
    <>
      <div className={styles.ground} aria-hidden="true">
        {background}
      </div>
      <div ref={textColumn} className={styles.words}>
        <h2>{name}</h2>
        <PackCard game={game} />
        {children}
        {isComplete && !mode && (
          <TextButton onClick={() => open('help')}>{t('How do I set up launch?')}</TextButton>
        )}
      </div>
      {mode && (
        <SetupWindow
          key={mode}
          aria-label={t('{game} setup steps', { game: name })}
          steps={steps}
          mode={mode}
          onClose={close}
        />
      )}
    </>
  );
}

interface LaunchButtonProps {
  launch: Launch;
  characterId: string;
  ref?: Ref<HTMLButtonElement>;
}

/** Calls the companion into the game. If something is missing, opens the setup instead. */
export function LaunchButton({ launch, characterId, ref }: LaunchButtonProps) {
  const t = useT();
  const { game, isKnown, isComplete } = launch;
  const { mode, open } = launch.guide;
  const connecting = useConnectingLabel(useGameStatus(characterId));
  const needsSetup = isKnown && !isComplete;
  return (
    <Button
      ref={ref}
      // While the setup is open, its button is the primary one.
      kind={mode ? 'secondary' : 'primary'}
      size="lg"
      disabled={!isKnown || (needsSetup && mode !== null)}
      aria-disabled={connecting !== null}
      onClick={() => (needsSetup ? open('setup') : summon(characterId, game))}
    >
      {connecting ?? (needsSetup ? t('Set up') : t('Launch'))}
    </Button>
  );
}
