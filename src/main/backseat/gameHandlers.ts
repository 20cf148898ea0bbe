import { z } from 'zod';
import { BackseatGameIdSchema } from '#shared/backseat/gameSchema';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { lookupFor } from './gameContext';

const { backseat } = IpcChannel;

handle(
  backseat.gameResolve,
  [z.object({ gameId: BackseatGameIdSchema, input: z.string().max(500) })],
  ({ gameId, input }) =>
    lookupFor(gameId)?.resolve(input) ?? { kind: 'error' as const, code: 'network' as const },
);
handle(
  backseat.gamePopular,
  [BackseatGameIdSchema],
  (gameId) => lookupFor(gameId)?.popular() ?? [],
);
handle(
  backseat.gameDetails,
  [z.object({ gameId: BackseatGameIdSchema, universeId: z.int().positive() })],
  ({ gameId, universeId }) => lookupFor(gameId)?.details(universeId) ?? null,
);
