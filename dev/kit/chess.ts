import { piecesOf, START_FEN } from '../../src/renderer/src/chess/board/squares';
import { ChessScene } from '../../src/renderer/src/chess/scene/ChessScene';

// The board as the program draws it, in a position of the address: `/chess.html?8/5k2/8/1P6/8/8/5K2/8`.

const scene = new ChessScene(document.getElementById('root') as HTMLElement);
scene.setPieces(piecesOf(decodeURIComponent(location.search.slice(1)) || START_FEN));
Object.assign(window, { scene });
