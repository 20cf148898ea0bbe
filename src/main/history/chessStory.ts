import type { ChatMessage } from '#shared/chatMessage';

type Event = NonNullable<ChatMessage['event']>;
type Chess = NonNullable<Extract<Event, { kind: 'play' }>['chess']>;

const MAJOR_PIECES: Readonly<Record<string, string>> = { q: 'queen', r: 'rook' };

/** Describes a game of chess to the companion: how it ended, and who took a queen or a rook. */
export function chessStory({ result, playerColor, moves }: Chess): string {
  const { winner, reason } = result;
  const count = Math.ceil(moves.length / 2);
  const length = `after ${count} move${count === 1 ? '' : 's'}`;
  const playerWon = winner === playerColor;
  const how =
    reason === 'checkmate' ? 'by checkmate' : `because ${playerWon ? 'you' : 'the player'} gave up`;
  const end =
    reason === 'abandoned'
      ? `Nobody won; it was broken off ${length}. It can't be continued: you two can only start a new one.`
      : winner
        ? `${playerWon ? 'The player' : 'You'} won ${how}, ${length}.`
        : `It was a draw ${length}.`;
  return [end, ...lossesOf(moves, playerColor)].join(' ');
}

/** Lists who took a queen or a rook, and when. */
function lossesOf(moves: Chess['moves'], playerColor: Chess['playerColor']): string[] {
  // Pawns are only tracked once they are promoted.
  const board = new Map<string, string>();
  for (const [i, piece] of [...'rnbqkbnr'].entries()) {
    for (const rank of '18') board.set('abcdefgh'.charAt(i) + rank, piece);
  }
  const movePiece = (from: string, to: string, piece = board.get(from)) => {
    board.delete(from);
    if (piece) board.set(to, piece);
    else board.delete(to);
  };
  return moves.flatMap(({ uci, san }, ply) => {
    const [from, to] = [uci.slice(0, 2), uci.slice(2, 4)];
    const taken = MAJOR_PIECES[board.get(to) ?? ''];
    movePiece(from, to, uci[4] ?? board.get(from));
    if (san.startsWith('O-O')) {
      const rank = to.charAt(1);
      if (to.startsWith('g')) movePiece(`h${rank}`, `f${rank}`);
      else movePiece(`a${rank}`, `d${rank}`);
    }
    if (!taken) return [];
    const isPlayersMove = (ply % 2 === 0) === (playerColor === 'w');
    const move = Math.floor(ply / 2) + 1;
    return `${isPlayersMove ? 'The player took your' : "You took the player's"} ${taken} on move ${move}.`;
  });
}
