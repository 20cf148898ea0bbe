import { useEffect, useMemo } from 'react';
import type { ChessState } from '#shared/chess/state';
import { FloatBar } from '../components/FloatBar';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import { Board } from './board/Board';
import { changeLook, lookOf, resetLook, useLook } from './board/boardStore';
import { FlipButton } from './board/FlipButton';
import { replayed } from './board/rules';
import { START_FEN } from './board/squares';
import { Opponent } from './Opponent';
import { type PlayedGame, useReplays } from './replays';
import { resultCopy } from './result';
import { Note, ScoreSheet } from './ScoreSheet';
import { Table } from './Table';

/** A past game, shown move by move. */
export default function ChessReplay({ characterId }: { characterId: string }) {
  const played = useReplays((replays) => replays[characterId]);
  return played && <Replay characterId={characterId} played={played} />;
}

function Replay({ characterId, played }: { characterId: string; played: PlayedGame }) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  const board = `replay:${characterId}`;
  const game = useMemo(() => asState(characterId, played), [characterId, played]);
  const { history, playerColor, result } = game;
  const { viewed } = useLook(board);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each game first shows its last position
  useEffect(() => resetLook(board), [board, played]);
  useArrowKeys(board, history.length);
  const fen = (viewed === null ? undefined : history[viewed]?.fen) ?? game.fen;
  return (
    <Table
      label={t('Chess replay with {name}', { name })}
      fen={fen}
      player={playerColor}
      board={<Board board={board} game={game} name={name} />}
      controls={
        <FloatBar size="md" aria-label={t('Replay controls')}>
          <FlipButton board={board} />
        </FloatBar>
      }
      across={<Opponent game={game} characterId={characterId} name={name} />}
    >
      <ScoreSheet board={board} history={history} empty={t('No moves')} back={t('Final position')}>
        {result && viewed === null && <Note {...resultCopy(t, result, playerColor, name)} />}
      </ScoreSheet>
    </Table>
  );
}

function asState(characterId: string, { moves, ...kept }: PlayedGame): ChessState {
  const history = replayed(moves);
  const fen = history.at(-1)?.fen ?? START_FEN;
  return {
    ...kept,
    gameId: '',
    characterId,
    status: 'ended',
    fen,
    history,
    turn: fen.split(' ')[1] === 'b' ? 'b' : 'w',
    aiThinking: false,
    pendingAiMove: null,
    drawOffer: null,
  };
}

const FIELDS = 'input, textarea, [contenteditable]';

/** Lets the left and right arrow keys go through the moves, unless the focus is in a text field. */
function useArrowKeys(board: string, count: number): void {
  useEffect(() => {
    const step = (event: KeyboardEvent) => {
      const by = event.key === 'ArrowLeft' ? -1 : event.key === 'ArrowRight' ? 1 : 0;
      const isWriting = event.target instanceof Element && event.target.closest(FIELDS);
      // With a modifier, the arrows are other shortcuts, such as "back".
      const isShortcut = event.altKey || event.ctrlKey || event.metaKey;
      if (!by || isShortcut || isWriting || count === 0) return;
      event.preventDefault();
      const next = Math.max(0, (lookOf(board).viewed ?? count - 1) + by);
      changeLook(board, { viewed: next >= count - 1 ? null : next });
    };
    addEventListener('keydown', step);
    return () => removeEventListener('keydown', step);
  }, [board, count]);
}
