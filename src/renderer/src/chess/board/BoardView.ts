import type { Colour } from '#shared/chess/state';
import type { Placed } from './squares';

/** The marks on squares, below the pieces. */
export interface Marks {
  selected: string | null;
  lastMove: { from: string; to: string } | null;
  /** The square of the king in check. */
  check: string | null;
  hover: string | null;
  /** The square selected with the arrow keys. */
  cursor: string | null;
  targets: readonly { to: string; capture: boolean }[];
}

export interface Arrow {
  from: string;
  to: string;
}

export const NO_MARKS: Marks = {
  selected: null,
  lastMove: null,
  check: null,
  hover: null,
  cursor: null,
  targets: [],
};

/** A view of a board, flat or in 3D. It doesn't know the rules. */
export interface BoardView {
  /** Sets the colour on the near side. */
  setNear(colour: Colour): void;
  /** Places the pieces. Those that have moved slide to their squares. */
  setPieces(pieces: readonly Placed[]): void;
  setMarks(marks: Marks): void;
  /** Shows the arrows and circles that the user has drawn. */
  setDrawn(arrows: readonly Arrow[], circles: readonly string[]): void;
  squareAtPointer(x: number, y: number): string | null;
  /** Picks up a piece. It stays on its square until it is dragged. */
  lift(square: string, x: number, y: number): void;
  drag(x: number, y: number): void;
  /** Returns the square below the dragged piece. */
  draggedSquare(): string | null;
  /** Drops the piece. It returns to its square, or waits where it is for `setPieces`. */
  release(goesHome: boolean): void;
  dispose(): void;
}
