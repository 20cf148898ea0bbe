import { expect, test } from 'vitest';
import { chessStory } from './chessStory';

const movesOf = (text: string) =>
  text.split(' ').map((move) => {
    const [san = '', uci = ''] = move.split(':');
    return { san, uci };
  });

test('a companion remembers who lost a queen or a rook, also after castling and promotions', () => {
  const moves = movesOf(
    'e4:e2e4 e5:e7e5 Nf3:g1f3 d5:d7d5 Be2:f1e2 Bh3:c8h3 O-O:e1g1 Bxg2:h3g2 b4:b2b4 Bxf1:g2f1 Qxf1:d1f1 Qg5+:d8g5 Nxg5:f3g5',
  );
  const game = { moves, aiElo: 900, playerColor: 'w' } as const;
  expect(chessStory({ ...game, result: { winner: 'w', reason: 'forfeit' } })).toBe(
    "The player won because you gave up, after 7 moves. You took the player's rook on move 5. The player took your queen on move 7.",
  );
  expect(
    chessStory({
      ...game,
      moves: moves.slice(0, 1),
      result: { winner: null, reason: 'abandoned' },
    }),
  ).toBe(
    "Nobody won; it was broken off after 1 move. It can't be continued: you two can only start a new one.",
  );
});
