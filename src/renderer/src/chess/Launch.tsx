import { useState } from 'react';
import type { Colour } from '#shared/chess/state';
import { codeOf } from '#shared/codedError';
import { type Message, msg } from '#shared/i18n/message';
import { Button } from '../components/Button';
import { PercentBar } from '../components/PercentBar';
import { StatusLine } from '../components/StatusLine';
import { launchGame } from '../games/launch';
import { useT } from '../i18n/lang';
import { startGame, useChessStore } from './chessStore';
import styles from './Launch.module.css';
import { LeaveGameDialog } from './LeaveGameDialog';

type Side = Colour | 'random';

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
  /** The two have just played. */
  isRematch: boolean;
}

/** Where a game begins: which side, and whether she is ready. */
export function Launch({ characterId, name, isRematch }: LaunchProps) {
  const t = useT();
  const [side, setSide] = useState<Side>('random');
  const [trouble, setTrouble] = useState<Message | null>(null);
  const [isElsewhere, setElsewhere] = useState(false);
  const isPreparing = useChessStore(({ games }) => games[characterId]?.status === 'preparing');
  const isStarting = useChessStore(({ starting }) => starting[characterId] === true);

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
    <div className={styles.launch}>
      <img src="./img/games/chess.webp" alt="" />
      <div className={styles.words}>
        <h2>{t('Chess')}</h2>
        {isPreparing ? (
          <Preparing characterId={characterId} onRetry={start} />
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
                    onChange={() => setSide(value)}
                  />
                  <span>{t(label)}</span>
                </label>
              ))}
            </div>
            {trouble && <StatusLine state="failed">{t(trouble)}</StatusLine>}
            <Button
              size="lg"
              busy={isStarting}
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

/** Her engine is on its way, for the first game of all. */
function Preparing({ characterId, onRetry }: { characterId: string; onRetry: () => void }) {
  const t = useT();
  const { pct = 0, error } = useChessStore(({ downloads }) => downloads[characterId]) ?? {};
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
