import { expect, test } from 'vitest';
import { hasChessCoordinates } from './boardInWords';
import { ChessGame } from './game';

test.each([
  ['nice knight move', false],
  ['e4, really?', true],
  ['Nf3 it is', true],
  ['你走e4了', true],
  ['then 0-0', true],
  ['K9 unit', false],
  ['A4 paper', false],
  ['see you at b2b', false],
])('the line "%s" names a square: %s', (line, names) => {
  expect(hasChessCoordinates(line)).toBe(names);
});

test('parses moves in the notations of people, engines and models', () => {
  const game = new ChessGame();
  for (const uci of ['a2a4', 'b7b5', 'a4b5', 'a7a6', 'b5a6', 'c8b7', 'a6b7', 'h7h6'])
    game.play(uci);
  expect(game.parseMove('b7xa8=Q')).toMatchObject({ uci: 'b7a8q' });
  expect(game.parseMove('bxa8=N')).toMatchObject({ uci: 'b7a8n' });
  expect(game.parseMove('b7a8q')).toMatchObject({ san: 'bxa8=Q' });
  expect(game.parseMove('b7a8')).toMatchObject({ uci: 'b7a8q' });
  expect(game.parseMove('castle!')).toBeNull();
  expect(game.play('b7a8')).toBeNull();
  expect(game.history).toHaveLength(8);
});
