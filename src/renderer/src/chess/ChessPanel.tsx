import { useId, useState } from 'react';
import { Button } from '../components/Button';
import { FloatBar } from '../components/FloatBar';
import { DrawIcon, FlagIcon } from '../components/icons';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import { Board } from './board/Board';
import { FlipButton } from './board/FlipButton';
import { move, offerDraw, resign, respondDraw, useChessStore } from './chessStore';
import { Launch, type Side } from './Launch';
import { Opponent } from './Opponent';
import { resultCopy } from './result';
import { Note, ScoreSheet } from './ScoreSheet';
import { Table } from './Table';
import styles from './Table.module.css';
import { useReveal } from './useReveal';

interface ChessPanelProps {
  characterId: string;
  isWriting: boolean;
  isChatHidden: boolean;
}

/** Chess against a companion: the start screen and the board. */
export default function ChessPanel({ characterId, isWriting, isChatHidden }: ChessPanelProps) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  const game = useChessStore(({ games }) => games[characterId]);
  const reveal = useChessStore(({ reveals }) => reveals[characterId]);
  /** The id of the finished game, once the user wants another one. */
  const [finishedGameId, setFinishedGameId] = useState('');
  const [side, setSide] = useState<Side>('random');
  useReveal(game, isWriting);

  const isOver = game?.status === 'ended';
  if (!game || game.status === 'preparing' || (isOver && finishedGameId === game.gameId)) {
    return (
      <Launch
        key={characterId}
        characterId={characterId}
        name={name}
        isRematch={isOver}
        side={side}
        onSide={setSide}
      />
    );
  }
  const { history, fen, turn, playerColor, drawOffer, result, status } = game;
  return (
    <Table
      label={t('Chess with {name}', { name })}
      fen={fen}
      player={playerColor}
      board={
        <Board
          key={characterId}
          board={characterId}
          game={game}
          name={name}
          reveal={reveal}
          onMove={(uci) => move(characterId, uci)}
        />
      }
      controls={
        <FloatBar size="md" aria-label={t('Game controls')}>
          <FlipButton board={characterId} />
          {status === 'active' && (
            <EndGameButtons
              key={game.gameId}
              characterId={characterId}
              canOffer={drawOffer === null}
            />
          )}
        </FloatBar>
      }
      across={
        <Opponent
          game={game}
          characterId={characterId}
          name={name}
          showsFace={isChatHidden}
          isMoving={reveal !== undefined}
        />
      }
    >
      <ScoreSheet
        board={characterId}
        history={history}
        empty={t('No moves yet')}
        back={t('Back to live')}
      >
        {drawOffer === 'player' && (
          <Note
            title={t('Draw offer sent')}
            hint={turn === playerColor && t('{name} answers after your move.', { name })}
          />
        )}
        {drawOffer === 'ai' && (
          <Note title={t('{name} offers a draw', { name })}>
            <Button kind="secondary" size="sm" onClick={() => respondDraw(characterId, true)}>
              {t('Accept')}
            </Button>
            <Button kind="secondary" size="sm" onClick={() => respondDraw(characterId, false)}>
              {t('Decline')}
            </Button>
          </Note>
        )}
        {result && (
          <Note {...resultCopy(t, result, playerColor, name)}>
            <Button size="sm" onClick={() => setFinishedGameId(game.gameId)}>
              {t('Rematch')}
            </Button>
          </Note>
        )}
      </ScoreSheet>
    </Table>
  );
}

/** Buttons to resign or to offer a draw. */
function EndGameButtons({ characterId, canOffer }: { characterId: string; canOffer: boolean }) {
  const t = useT();
  const [asks, setAsks] = useState(false);
  const question = useId();
  return (
    <>
      <Button
        kind="quiet"
        icon={<DrawIcon />}
        aria-label={t('Offer draw')}
        aria-disabled={!canOffer}
        onClick={() => offerDraw(characterId)}
      />
      {asks ? (
        <>
          <hr />
          <b id={question} className={styles.question}>
            {t('Resign?')}
          </b>
          <Button kind="quiet" onClick={() => resign(characterId)}>
            {t('Yes')}
          </Button>
          <Button kind="quiet" autoFocus aria-describedby={question} onClick={() => setAsks(false)}>
            {t('No')}
          </Button>
        </>
      ) : (
        <Button
          kind="quiet"
          icon={<FlagIcon />}
          aria-label={t('Resign')}
          onClick={() => setAsks(true)}
        />
      )}
    </>
  );
}
