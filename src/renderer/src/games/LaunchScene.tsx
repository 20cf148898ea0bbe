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

/** What a game needs before a companion can be called into it. */
export interface Setup {
  steps: readonly SetupStep[];
  /** Somebody has looked. */
  isKnown: boolean;
  /** Enough is there to call her; a world may still be missing. */
  isComplete: boolean;
}

type Launch = ReturnType<typeof useLaunch>;

/** What the parts of a game's launch panel share. */
export const useLaunch = (game: GameId, setup: Setup) => ({
  game,
  ...setup,
  guide: useSetupWindow(setup.steps),
});

interface LaunchSceneProps {
  launch: Launch;
  /** A picture of the game, calm at its left. */
  ground: ReactNode;
  /** Below its name: the way in, and what there is to say of it. */
  children: ReactNode;
}

/** Where a companion is called into a game, and led through what it still needs. */
export function LaunchScene({ launch, ground, children }: LaunchSceneProps) {
  const t = useT();
  const { game, steps, isComplete } = launch;
  const { mode, open, close } = launch.guide;
  const name = t(GAME_NAMES[game]);
  const words = useRef<HTMLDivElement>(null);
  useFirstButton(words, launch.isKnown);
  return (
    <>
      <div className={styles.ground} aria-hidden="true">
        {ground}
      </div>
      <div ref={words} className={styles.words}>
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

/** Calls her or, while something is missing, begins with that. */
export function LaunchButton({ launch, characterId, ref }: LaunchButtonProps) {
  const t = useT();
  const { game, isKnown, isComplete } = launch;
  const { mode, open } = launch.guide;
  const connecting = useConnectingLabel(useGameStatus(characterId));
  const needsSetup = isKnown && !isComplete;
  return (
    <Button
      ref={ref}
      // The step that is shown has the button that counts.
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
