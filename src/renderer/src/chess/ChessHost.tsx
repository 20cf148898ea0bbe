import { useEffect } from 'react';
import { isAvailable } from '#shared/games/catalogue';
import { useDataStore } from '../stores/dataStore';
import { recallGame } from './chessStore';

/** Finds the games again that go on while the window opens once more. */
export default function ChessHost() {
  useEffect(() => {
    if (!isAvailable('chess')) return;
    for (const { id } of useDataStore.getState().characters) void recallGame(id);
  }, []);
  return null;
}
