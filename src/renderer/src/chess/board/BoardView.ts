import type { Colour } from '#shared/chess/state';
import type { Placed } from './squares';

/** What lies on the squares, under the pieces. */
export interface Marks {
  selected: string | null;
  lastMove: { from: string; to: string } | null;
  /** The king who has to move. */
  check: string | null;
  hover: string | null;
  /** Where the keys are. */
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

/** A board that can be looked at and taken hold of. It knows no rules. */
export interface BoardView {
  /** Who sits at the near side. */
  setNear(colour: Colour): void;
  /** Whatever stands elsewhere than before slides there. */
  setPieces(pieces: readonly Placed[]): void;
  setMarks(marks: Marks): void;
  /** What the user has drawn on it. */
  setDrawn(arrows: readonly Arrow[], circles: readonly string[]): void;
  squareAtPointer(x: number, y: number): string | null;
  /** Takes a piece into the hand; it stays seated until it is dragged. */
  lift(square: string, x: number, y: number): void;
  drag(x: number, y: number): void;
  /** The square under the piece in hand. */
  draggedSquare(): string | null;
  /** Lets go: the piece goes home, or waits where it floats for `setPieces`. */
  release(goesHome: boolean): void;
  dispose(): void;
}
