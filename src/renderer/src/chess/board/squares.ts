import type { Colour } from '#shared/chess/state';

/** A piece as colour and letter: "wk" is the white king. */
export type PieceCode = `${Colour}${PieceType}`;
export type PieceType = 'p' | 'n' | 'b' | 'r' | 'q' | 'k';

export interface Placed {
  square: string;
  code: PieceCode;
}

export const START_FEN = 'rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1';
const FILES = 'abcdefgh';
const RANKS = '12345678';

export const other = (colour: Colour): Colour => (colour === 'w' ? 'b' : 'w');
export const colourOf = (code: PieceCode): Colour => code[0] as Colour;
export const typeOf = (code: PieceCode): PieceType => code[1] as PieceType;

/** Returns where a square is on the board as seen by a colour. Column 0 is left, row 0 is far. */
export function placeOf(square: string, near: Colour): { column: number; row: number } {
  const file = FILES.indexOf(square.charAt(0));
  const rank = RANKS.indexOf(square.charAt(1));
  return near === 'w' ? { column: file, row: 7 - rank } : { column: 7 - file, row: rank };
}

/** Returns the square at a place; `null` outside the board. */
export function squareAt(column: number, row: number, near: Colour): string | null {
  const file = FILES[near === 'w' ? column : 7 - column];
  const rank = RANKS[near === 'w' ? 7 - row : row];
  return file && rank ? file + rank : null;
}

/** Tells whether a square is dark, like a1. */
export const isDark = (square: string): boolean => {
  const { column, row } = placeOf(square, 'w');
  return (column + row) % 2 === 1;
};

const PIECE = /^[pnbrqk]$/i;

/** Returns all pieces of a position, from White's far left corner. */
export function piecesOf(fen: string): Placed[] {
  const rows = fen.split(' ', 1)[0]?.split('/') ?? [];
  return rows.flatMap((row, i) => {
    // A digit stands for that many empty squares.
    const squares = row.replace(/\d/g, (empty) => ' '.repeat(Number(empty)));
    return [...squares].flatMap((letter, column) => {
      const square = squareAt(column, i, 'w');
      if (!square || !PIECE.test(letter)) return [];
      const type = letter.toLowerCase() as PieceType;
      return { square, code: `${letter === type ? 'b' : 'w'}${type}` as const };
    });
  });
}

/** Each side's initial pieces: type, number and value. */
const SET = [
  ['q', 1, 9],
  ['r', 2, 5],
  ['b', 2, 3],
  ['n', 2, 3],
  ['p', 8, 1],
] as const;

export interface Captured {
  /** The missing pieces of each side, most valuable first. */
  w: PieceType[];
  b: PieceType[];
  /** White's lead in value. */
  lead: number;
}

export function capturedIn(fen: string): Captured {
  const present = piecesOf(fen).map(({ code }) => code);
  const captured: Captured = { w: [], b: [], lead: 0 };
  for (const [type, count, value] of SET) {
    for (const side of ['w', 'b'] as const) {
      const left = present.filter((code) => code === side + type).length;
      const missing = Math.max(0, count - left);
      captured[side].push(...Array<PieceType>(missing).fill(type));
      captured.lead += (side === 'b' ? 1 : -1) * missing * value;
    }
  }
  return captured;
}
