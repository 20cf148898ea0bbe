import { useRef, useState } from 'react';
import type { ChessDownload, Colour } from '#shared/chess/state';
import { codeOf } from '#shared/codedError';
import { type Message, msg } from '#shared/i18n/message';
import { Button } from '../components/Button';
import { PercentBar } from '../components/PercentBar';
import { StatusLine } from '../components/StatusLine';
import { useFirstButton } from '../components/useAutoFocus';
import { launchGame } from '../games/launch';
import { useT } from '../i18n/lang';
import { startGame, useChessStore } from './chessStore';
import styles from './Launch.module.css';
import { LeaveGameDialog } from './LeaveGameDialog';

export type Side = Colour | 'random';

const SIDES: readonly [Side, Message][] = [
  ['w', msg('White')],
  ['random', msg('Random')],
  ['b', msg('Black')],
];

const DOWNLOAD_FAILED = msg(
  'The chess brain failed to download. Check your connection and try again.',
);
const FAILURES: Readonly<Partial<Record<string, Message>>> = {
  CHESS_MODEL_DOWNLOAD_FAILED: DOWNLOAD_FAILED,
};

interface LaunchProps {
  characterId: string;
  name: string;
  /** The two have just finished a game. */
  isRematch: boolean;
  side: Side;
  onSide: (side: Side) => void;
}

/** The start screen: the choice of the side, and the download of the engine. */
export function Launch({ characterId, name, isRematch, side, onSide }: LaunchProps) {
  const t = useT();
  const place = useRef<HTMLDivElement>(null);
  useFirstButton(place);
  const [trouble, setTrouble] = useState<Message | null>(null);
  const [isElsewhere, setElsewhere] = useState(false);
  const isPreparing = useChessStore(({ games }) => games[characterId]?.status === 'preparing');
  const isRequested = useChessStore(({ starting }) => starting[characterId] === true);
  const isStarting = isPreparing || isRequested;
  // Only the first game has to download the engine.
  const download = useChessStore(({ downloads }) => downloads[characterId]);

  async function start(): Promise<void> {
    setTrouble(null);
    try {
      await startGame(characterId, side);
    } catch (error) {
      const code = codeOf(error) ?? '';
      if (code === 'CHESS_MC_SESSION_ACTIVE') setElsewhere(true);
      else setTrouble(FAILURES[code] ?? msg("The game couldn't start. Try again in a moment."));
    }
  }
  return (
    <div ref={place} className={styles.launch}>
      <img src="./img/games/chess.webp" alt="" />
      <div className={styles.words}>
        <h2>{t('Chess')}</h2>
        {isPreparing && download ? (
          <Preparing {...download} onRetry={start} />
        ) : (
          <>
            <div className={styles.sides} role="radiogroup" aria-label={t('Your side')}>
              {SIDES.map(([value, label]) => (
                <label key={value}>
                  <input
                    type="radio"
                    name="side"
                    disabled={isStarting}
                    checked={value === side}
                    onChange={() => onSide(value)}
                  />
                  <span>{t(label)}</span>
                </label>
              ))}
            </div>
            {trouble && <StatusLine state="failed">{t(trouble)}</StatusLine>}
            <Button
              size="lg"
              busy={isStarting}
              data-focus-home=""
              onClick={() => launchGame(characterId, 'chess', start)}
            >
              {isStarting ? t('Starting…') : isRematch ? t('Start') : t('Launch')}
            </Button>
          </>
        )}
      </div>
      {isElsewhere && (
        <LeaveGameDialog
          characterId={characterId}
          name={name}
          onClose={() => setElsewhere(false)}
          onLeft={start}
        />
      )}
    </div>
  );
}

/** The progress of the engine's download before the first game. */
function Preparing({ pct, error, onRetry }: ChessDownload & { onRetry: () => void }) {
  const t = useT();
  if (pct < 0) {
    const text =
      error === 'engine_failed'
        ? msg("The chess brain couldn't start. Try again in a moment.")
        : DOWNLOAD_FAILED;
    return (
      <>
        <StatusLine state="failed">{t(text)}</StatusLine>
        <Button size="lg" onClick={onRetry}>
          {t('Try again')}
        </Button>
      </>
    );
  }
  return (
    <>
      <p role="status">{t('Setting up the chess brain (one-time download).')}</p>
      <PercentBar value={pct} label={t('Chess engine download progress')} />
    </>
  );
}
