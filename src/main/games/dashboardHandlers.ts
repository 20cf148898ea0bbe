import { z } from 'zod';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import type { GameMode } from '#shared/ipc/games/bots';
import type { McSnapshot } from '#shared/minecraft/snapshot';
import { handle } from '../ipc/handle';
import { setDashboardWatch, setGameMode, setGamePaused } from './bots/messagesToBot';
import { snapshotOf } from './dashboards';

const withCharacter = <Shape extends z.ZodRawShape>(shape: Shape) =>
  z.object({ characterId: IdSchema, ...shape });

const Watching = withCharacter({ watching: z.boolean() });
const Paused = withCharacter({ paused: z.boolean() });
const Mode = withCharacter({ mode: z.enum(['reactive', 'proactive']) });

const watch = ({ characterId, watching }: z.infer<typeof Watching>): void => {
  setDashboardWatch(characterId, watching);
};
const pause = ({ characterId, paused }: z.infer<typeof Paused>) =>
  setGamePaused(characterId, paused);
const changeMode = ({ characterId, mode }: { characterId: string; mode: GameMode }) =>
  setGameMode(characterId, mode);

const { gamedash, mcdash } = IpcChannel;
handle(gamedash.get, [IdSchema], snapshotOf);
handle(gamedash.setWatching, [Watching], watch);
handle(gamedash.setPaused, [Paused], pause);
handle(gamedash.setMode, [Mode], changeMode);
// Minecraft has the same channels under other names.
handle(mcdash.get, [IdSchema], (characterId) => {
  const snapshot = snapshotOf(characterId);
  return snapshot?.game === 'minecraft' ? (snapshot as McSnapshot) : null;
});
handle(mcdash.setWatching, [Watching], watch);
handle(mcdash.setPaused, [Paused], pause);
handle(mcdash.setMode, [Mode], changeMode);
