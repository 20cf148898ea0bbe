import type { ChatMessage } from '#shared/chatMessage';

type Event = NonNullable<ChatMessage['event']>;
type Chess = NonNullable<Extract<Event, { kind: 'play' }>['chess']>;

const DEAR: Readonly<Record<string, string>> = { q: 'queen', r: 'rook' };

/** What a companion remembers of a game of chess: how it ended, and who lost the most on the way. */
export function chessStory({ result, playerColor, moves }: Chess): string {
  const { winner, reason } = result;
  const count = Math.ceil(moves.length / 2);
  const length = `after ${count} move${count === 1 ? '' : 's'}`;
  const isTheirs = winner === playerColor;
  const how =
    reason === 'checkmate' ? 'by checkmate' : `because ${isTheirs ? 'you' : 'the player'} gave up`;
  const end =
    reason === 'abandoned'
      ? `Nobody won; it was broken off ${length}.`
      : winner
        ? `${isTheirs ? 'The player' : 'You'} won ${how}, ${length}.`
        : `It was a draw ${length}.`;
  return [end, ...lossesOf(moves, playerColor)].join(' ');
}

/** Who took a queen or a rook, and when. */
function lossesOf(moves: Chess['moves'], playerColor: Chess['playerColor']): string[] {
  // Pawns needn't be followed until they become something.
  const board = new Map<string, string>();
  for (const [i, piece] of [...'rnbqkbnr'].entries()) {
    for (const rank of '18') board.set('abcdefgh'.charAt(i) + rank, piece);
  }
  const go = (from: string, to: string, piece = board.get(from)) => {
    board.delete(from);
    if (piece) board.set(to, piece);
    else board.delete(to);
  };
  return moves.flatMap(({ uci, san }, ply) => {
    const [from, to] = [uci.slice(0, 2), uci.slice(2, 4)];
    const taken = DEAR[board.get(to) ?? ''];
    go(from, to, uci[4] ?? board.get(from));
    if (san.startsWith('O-O')) {
      const rank = to.charAt(1);
      if (to.startsWith('g')) go(`h${rank}`, `f${rank}`);
      else go(`a${rank}`, `d${rank}`);
    }
    if (!taken) return [];
    const isTheirs = (ply % 2 === 0) === (playerColor === 'w');
    const move = Math.floor(ply / 2) + 1;
    return `${isTheirs ? 'The player took your' : "You took the player's"} ${taken} on move ${move}.`;
  });
}
