import { z } from 'zod';
import { GAME_IDS } from '#shared/games/names';
import { IpcChannel } from '#shared/ipc/contract';
import type { GameSnapshot } from '#shared/ipc/games/bots';
import type { McSnapshot } from '#shared/minecraft/snapshot';
import { pushTo } from '../windows/push';
import { type Summoned, summonedAs } from './bots/summoned';
import { getGameModule } from './modules';

const MAX_CHARS = 65_536;

/** The snapshot fields of every game. Each game adds its own. */
export const SnapshotSchema = z.looseObject({
  characterId: z.string(),
  game: z.enum(GAME_IDS),
  ts: z.number(),
  activity: z.string().max(120).default('idle'),
  actionName: z.string().max(64).nullable().default(null),
});

/** The latest snapshot of each companion in a game. */
const latest = new WeakMap<Summoned, GameSnapshot>();

/** Checks a bot's snapshot and pushes it to the page. Ignores an invalid one. */
export function showSnapshot(bot: Summoned, raw: unknown): void {
  if (typeof raw !== 'object' || JSON.stringify(raw).length > MAX_CHARS) return;
  const { characterId, game } = bot;
  const schema = getGameModule(game)?.snapshotSchema ?? SnapshotSchema;
  const { data: snapshot } = schema.safeParse({ ...raw, characterId, game });
  if (!snapshot) return;
  latest.set(bot, snapshot);
  const { mcdash, gamedash } = IpcChannel;
  // The module's schema has checked the type.
  if (game === 'minecraft') pushTo('main', mcdash.snapshot, snapshot as McSnapshot);
  else pushTo('main', gamedash.snapshot, snapshot);
}

/** Returns `null` for a companion who isn't in a game. */
export function snapshotOf(characterId: string): GameSnapshot | null {
  const bot = summonedAs(characterId);
  return (bot && !bot.isOver && latest.get(bot)) || null;
}
