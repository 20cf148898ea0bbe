import { z } from 'zod';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { chessState, endChess, matchOf, rematch, startChess } from './matches';

const { chess } = IpcChannel;

const SideSchema = z.enum(['w', 'b', 'random']);
const MoveSchema = z.object({ characterId: IdSchema, uci: z.string().min(4).max(5) });

handle(
  chess.start,
  [z.object({ characterId: IdSchema, playerColor: SideSchema.optional() })],
  ({ characterId, playerColor }) => startChess(characterId, playerColor),
);
handle(chess.getState, [IdSchema], chessState);
handle(chess.move, [MoveSchema], ({ characterId, uci }) => {
  const match = matchOf(characterId);
  return { ...match.play(uci), state: match.state };
});
handle(chess.resign, [IdSchema], (characterId) => {
  const match = matchOf(characterId);
  match.resign();
  return match.state;
});
handle(chess.offerDraw, [IdSchema], (characterId) => {
  const match = matchOf(characterId);
  match.offerDraw();
  return match.state;
});
handle(
  chess.respondDraw,
  [z.object({ characterId: IdSchema, accept: z.boolean() })],
  ({ characterId, accept }) => {
    const match = matchOf(characterId);
    match.respondDraw(accept);
    return match.state;
  },
);
handle(chess.rematch, [IdSchema], rematch);
handle(chess.end, [IdSchema], (characterId) => endChess(characterId));
handle(chess.ackReveal, [MoveSchema], ({ characterId, uci }) => {
  const match = matchOf(characterId);
  match.opponent.acknowledge(uci);
  return match.state;
});
