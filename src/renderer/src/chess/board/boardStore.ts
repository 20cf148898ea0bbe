import { profileStore } from '../../link/profileStore';
import type { Arrow } from './BoardView';

/** What the user has done to a board without moving a piece. */
export interface BoardLook {
  selected: string | null;
  arrows: readonly Arrow[];
  circles: readonly string[];
  isTurned: boolean;
  /** A pawn on its last step, as long as nobody knows what it becomes. */
  promotion: Arrow | null;
  /** The move in the game's history that the board shows; null for the present. */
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

/** By board, so that each is found again as it was left. */
const useBoards = profileStore<Readonly<Record<string, BoardLook>>>({});

export const lookOf = (board: string): BoardLook => useBoards.getState()[board] ?? UNTOUCHED;
export const useLook = (board: string): BoardLook =>
  useBoards((boards) => boards[board] ?? UNTOUCHED);

export const changeLook = (board: string, change: Partial<BoardLook>): void =>
  useBoards.setState({ [board]: { ...lookOf(board), ...change } });

export const resetLook = (board: string): void => useBoards.setState({ [board]: UNTOUCHED });
