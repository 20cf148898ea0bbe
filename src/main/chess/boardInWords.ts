import { Chess, DEFAULT_POSITION, type PieceSymbol } from 'chess.js';
import type { Colour, Ply } from '#shared/chess/state';

export const PIECE_NAMES: Readonly<Record<PieceSymbol, string>> = {
  p: 'pawn',
  n: 'knight',
  b: 'bishop',
  r: 'rook',
  q: 'queen',
  k: 'king',
};

/** Describes a move for the companion's model: "Nxe5, knight takes your pawn on e5". */
function describePly(before: string | undefined, { san }: Ply, byCompanion: boolean): string {
  const { piece, captured, promotion, to } = new Chess(before ?? DEFAULT_POSITION).move(san);
  const action = san.startsWith('O-O-O')
    ? 'castling long'
    : san.startsWith('O-O')
      ? 'castling short'
      : captured
        ? `${PIECE_NAMES[piece]} takes ${byCompanion ? 'their' : 'your'} ${PIECE_NAMES[captured]} on ${to}`
        : `${PIECE_NAMES[piece]} to ${to}`;
  const end = san.endsWith('#') ? ', checkmate' : san.endsWith('+') ? ', giving check' : '';
  return `${san}, ${action}${promotion ? `, promoting to a ${PIECE_NAMES[promotion]}` : ''}${end}`;
}

const BY_VALUE: readonly PieceSymbol[] = ['k', 'q', 'r', 'b', 'n', 'p'];

/** Lists one side's pieces by kind: "king g1, rooks a1 f1, pawn h2". */
export function describeSide(fen: string, colour: Colour): string {
  const pieces = new Chess(fen).board().flatMap((rank) => rank.filter((piece) => piece !== null));
  return BY_VALUE.flatMap((kind) => {
    const places = pieces.filter(({ color, type }) => color === colour && type === kind);
    const name = `${PIECE_NAMES[kind]}${places.length > 1 ? 's' : ''}`;
    return places.length > 0 ? [`${name} ${places.map(({ square }) => square).join(' ')}`] : [];
  }).join(', ');
}

/** Lists captured pieces, the most valuable first: "a rook, 2 pawns". */
export const describeCaptures = (taken: readonly PieceSymbol[]): string =>
  BY_VALUE.flatMap((kind) => {
    const count = taken.filter((other) => other === kind).length;
    const name = PIECE_NAMES[kind];
    return count === 0 ? [] : [count === 1 ? `a ${name}` : `${count} ${name}s`];
  }).join(', ') || 'nothing';

/** Describes the last moves, from oldest to newest. */
export function describeRecentPlies(
  history: readonly Ply[],
  count: number,
  companionColour: Colour,
) {
  const first = Math.max(0, history.length - count);
  return history.slice(first).map((ply, i) => {
    const at = first + i;
    const byCompanion = (at % 2 === 0) === (companionColour === 'w');
    return { words: describePly(history[at - 1]?.fen, ply, byCompanion), byCompanion };
  });
}

/** Describes the last move for the companion's chat history. */
export function moveRecord(
  history: readonly Ply[],
  companionColour: Colour,
  considered: readonly string[],
): string {
  const [last] = describeRecentPlies(history, 1, companionColour);
  if (!last) return '';
  const number = Math.floor((history.length - 1) / 2) + 1;
  if (!last.byCompanion) return `(game) Move ${number}: they played ${last.words}.`;
  const others = considered.filter((san) => san !== history.at(-1)?.san);
  const alternatives = others.length > 0 ? ` (you were also considering ${others.join(', ')})` : '';
  return `(game) Move ${number}: you played ${last.words}${alternatives}.`;
}

// Only Latin letters and digits can join a longer word: "你走e4了" does name a square.
const WORD_CHAR = '[A-Za-z0-9]';
const MOVE = '(?:[KQRBNkqrbn]|[A-H](?=x))?[a-h]?[1-8]?x?[a-h][1-8](?:=[QRBNqrbn])?[+#]?';
const CASTLING = '[Oo0]-[Oo0](?:-[Oo0])?';
const COORDINATES = new RegExp(`(?<!${WORD_CHAR})(?:${MOVE}|${CASTLING})(?!${WORD_CHAR})`);

/** Whether a line names a square or a move. Companions must not say these out loud. */
export const hasChessCoordinates = (text: string): boolean => COORDINATES.test(text);
