import { useEffect } from 'react';
import { isAvailable } from '#shared/games/catalogue';
import { recallGame } from '../chess/chessStore';
import { recallDraw } from '../draw/drawStore';
import { useDataStore } from '../stores/dataStore';

const GAMES = { chess: recallGame, draw: recallDraw };

/** After the window was reopened, restores games that kept running in the main process. */
export default function RecallGames() {
  useEffect(() => {
    for (const [game, recall] of Object.entries(GAMES)) {
      if (!isAvailable(game)) continue;
      for (const { id } of useDataStore.getState().characters) void recall(id);
    }
  }, []);
  return null;
}
