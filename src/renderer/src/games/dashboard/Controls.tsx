/*
 * Shows the mode switch and the buttons for one companion, with a shared hint line that describes
 * whichever control is pointed at or focused. Pausing and changing the mode only send a request:
 * the displayed values come from her status, so a failed request leaves them as they were.
 * Disconnecting also takes the user to another screen.
 */
import { useState } from 'react';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import type { GameMode } from '#shared/ipc/games/bots';
import { Button } from '../../components/Button';
import { PauseIcon } from '../../components/icons';
import { Seg } from '../../components/Seg';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useGameStatus } from '../../stores/companions';
import { leaveGame } from '../../stores/dataStore';
import { openPlay } from '../../stores/playing';
import styles from './Dashboard.module.css';

type Control = 'pause' | 'disconnect' | GameMode;

/** Pauses a companion in a game, sets how much she does on her own, and ends her game. */
export function Controls({ characterId, game }: { characterId: string; game: GameId }) {
  const t = useT();
  const status = useGameStatus(characterId);
  // `null` empties the hint, but its paragraph stays mounted, so that screen readers can announce
  // the text when it changes.
  const [pointed, setPointed] = useState<Control | null>(null);
  // Until a status arrives, or if it lacks these fields, she is shown as unpaused and proactive.
  const { paused = false, mode = 'proactive' } = status ?? {};

  // The keys for the modes equal the option values of `Seg`, so what it passes to `onPoint` can
  // look up a description directly. The `Record` type demands a text for each control.
  const descriptions: Record<Control, string> = {
    pause: t(
      'Freezes your companion in the game. They stand still and stop thinking until you unpress it.',
    ),
    reactive: t(
      'The AI follows simple instructions. Does not act without your command. Costs less usage.',
    ),
    proactive: t(
      'The AI plays {game} alongside you. Can act without your command. Costs more usage.',
      { game: t(GAME_NAMES[game]) },
    ),
    disconnect: t(
      'Your companion leaves the world. You can launch them back in whenever you want.',
    ),
  };
  // Handles focus as well as the pointer, so that keyboard users get the hints too. `Seg` reports
  // through `onPoint` instead of these handlers.
  const pointing = (control: Control) => ({
    onPointerEnter: () => setPointed(control),
    onPointerLeave: () => setPointed(null),
    onFocus: () => setPointed(control),
    onBlur: () => setPointed(null),
  });
  // Leaving isn't awaited, so the play screen opens without waiting for the game to end.
  const disconnect = () => {
    void leaveGame(characterId, game);
    openPlay(characterId, game);
  };
  return (
    <section className={styles.controls} aria-label={t('Companion controls')}>
      <p className={styles.hint} role="status">
        {pointed && descriptions[pointed]}
      </p>
      <div className={styles.mode}>
        <span aria-hidden>{t('Mode')}</span>
        <Seg
          aria-label={t('Mode')}
          fullWidth
          value={mode}
          options={[
            { value: 'reactive', label: t('Reactive') },
            { value: 'proactive', label: t('Proactive') },
          ]}
          // Her status will show whether the change has worked.
          onChange={(chosen) => void kez.gameSetMode(characterId, chosen).catch(() => {})}
          onPoint={setPointed}
        />
      </div>
      <div className={styles.buttons}>
        <Button
          kind={paused ? 'ink' : 'secondary'}
          icon={<PauseIcon />}
          aria-pressed={paused}
          onClick={() => void kez.gameSetPaused(characterId, !paused).catch(() => {})}
          {...pointing('pause')}
        >
          {t('Pause')}
        </Button>
        <Button kind="quiet" onClick={disconnect} {...pointing('disconnect')}>
          {t('Disconnect')}
        </Button>
      </div>
    </section>
  );
}
