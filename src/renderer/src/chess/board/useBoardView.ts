import { type RefObject, useEffect, useState } from 'react';
import type { BoardView } from './BoardView';
import { FlatBoard } from './FlatBoard';
import { hasGraphicsCard } from './graphicsCard';

/** After this many lost 3D contexts, stay with the flat board. */
const ATTEMPTS = 3;

/** Creates the board in `place`, in 3D if a graphics card can draw it; `null` until loaded. */
export function useBoardView(place: RefObject<HTMLElement | null>): BoardView | null {
  const [view, setView] = useState<BoardView | null>(null);
  const [losses, setLosses] = useState(0);
  useEffect(() => {
    let opened: BoardView | undefined;
    let isCancelled = false;
    async function open(element: HTMLElement): Promise<BoardView> {
      try {
        if (losses >= ATTEMPTS || !hasGraphicsCard()) return new FlatBoard(element);
        const { ChessScene } = await import('../scene/ChessScene');
        return new ChessScene(element, () => setLosses(losses + 1));
      } catch (error) {
        console.warn(`no chess board in 3D: ${(error as Error).message}`);
        return new FlatBoard(element);
      }
    }
    if (place.current) {
      void open(place.current).then((board) => {
        if (isCancelled) return board.dispose();
        opened = board;
        setView(board);
      });
    }
    return () => {
      isCancelled = true;
      opened?.dispose();
      setView(null);
    };
  }, [place, losses]);
  return view;
}
