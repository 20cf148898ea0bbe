import { z } from 'zod';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { setDashboardWatch, setGameMode, setGamePaused } from './bots/talk';
import { snapshotOf } from './dashboards';

const { gamedash } = IpcChannel;

const about = <Shape extends z.ZodRawShape>(shape: Shape) =>
  z.object({ characterId: IdSchema, ...shape });

handle(gamedash.get, [IdSchema], snapshotOf);
handle(gamedash.setWatching, [about({ watching: z.boolean() })], ({ characterId, watching }) => {
  setDashboardWatch(characterId, watching);
});
handle(gamedash.setPaused, [about({ paused: z.boolean() })], ({ characterId, paused }) =>
  setGamePaused(characterId, paused),
);
handle(
  gamedash.setMode,
  [about({ mode: z.enum(['reactive', 'proactive']) })],
  ({ characterId, mode }) => setGameMode(characterId, mode),
);
