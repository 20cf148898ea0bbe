import { profileStore } from '../../link/profileStore';
import type { Arrow } from './BoardView';

/** The state of a board's view: selection, drawings and the shown move. */
export interface BoardLook {
  selected: string | null;
  arrows: readonly Arrow[];
  circles: readonly string[];
  isTurned: boolean;
  /** A pawn's move to the last rank, until the user has chosen the new piece. */
  promotion: Arrow | null;
  /** The index of the shown move; `null` for the current position. */
  viewed: number | null;
}

const UNTOUCHED: BoardLook = {
  selected: null,
  arrows: [],
  circles: [],
  isTurned: false,
  promotion: null,
  viewed: null,
};

/** The views by board, kept until the user returns. */
const useBoards = profileStore<Readonly<Record<string, BoardLook>>>({});

export const lookOf = (board: string): BoardLook => useBoards.getState()[board] ?? UNTOUCHED;
export const useLook = (board: string): BoardLook =>
  useBoards((boards) => boards[board] ?? UNTOUCHED);

export const changeLook = (board: string, change: Partial<BoardLook>): void =>
  useBoards.setState({ [board]: { ...lookOf(board), ...change } });

export const resetLook = (board: string): void => useBoards.setState({ [board]: UNTOUCHED });
