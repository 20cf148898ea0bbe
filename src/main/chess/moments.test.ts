import { expect, test } from 'vitest';
import { ChessGame } from './game';
import { momentOf } from './moments';

test.each([
  ['the first move', 'e2e4', 'e5', 0, 'The game has just begun.'],
  ['nothing', 'e2e4 e7e5 g1f3', 'Nc6', 2, ''],
  ['a long silence', 'e2e4 e7e5 g1f3', 'Nc6', 7, 'You have said nothing for 7 moves.'],
  ['a queen that is there to take', 'e2e4 e7e5 d1g4 d7d5 b1c3', 'Bxg4', 0, 'take their queen'],
  ['a queen that was lost', 'e2e4 d7d5 e4d5 d8d5 b1c3 d5e4 c3e4', 'a6', 0, 'your queen'],
  ['a knight that was lost', 'e2e4 b8c6 d2d4 c6b4 c2c3 b4d3 f1d3', 'e5', 3, 'your knight'],
  ['traded knights', 'g1f3 b8c6 e2e3 a7a6 f3d4 c6d4 e3d4', 'd5', 3, ''],
  ['a trade that she can answer', 'e2e4 e7e5 g1f3 b8c6 f1b5 a7a6 b5c6', 'dxc6', 5, ''],
  ['a knight for a pawn', 'e2e4 e7e5 g1f3 b8c6 f3e5', 'Nxe5', 2, 'their knight for a pawn'],
  ['a knight for nothing', 'g1f3 e7e5 f3g5', 'Qxg5', 2, 'their knight for nothing'],
  ['an even trade of queens', 'e2e4 e7e5 d1f3 d8f6 f3f6', 'Nxf6', 0, 'queens are leaving'],
  ['queens that she could trade', 'e2e4 d7d5 e4d5 d8d5 d1f3', 'Qxf3', 5, ''],
  ['a bad capture that she plans', 'e2e4 e7e5 f2f4 d8f6 f4e5', 'Qxf1+', 2, ''],
  ['a queen for a pawn', 'e2e4 e7e5 d1h5 b8c6 h5e5', 'Nxe5', 0, 'their queen for a pawn'],
])('describes the moment on the board: %s', (_, moves, favourite, silent, words) => {
  const game = new ChessGame();
  for (const move of moves.split(' ')) game.play(move);
  const moment = momentOf(game, favourite, silent);
  if (words) expect(moment).toContain(words);
  else expect(moment).toBe('');
});
