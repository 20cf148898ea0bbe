import {
  type BackseatGame,
  type BackseatGameInfo,
  backseatGame,
  type GameSelection,
} from '#shared/backseat/games';
import { settlesWithin } from '../service/settlesWithin';
import { createRobloxClient, type GameLookup } from './roblox/client';
import { ROBLOX_KNOWLEDGE } from './roblox/knowledge';

/** How long a share waits to hear more of the game that is played. */
const START_DETAILS_BUDGET_MS = 4000;

const KNOWLEDGE: Readonly<Record<string, string>> = { roblox: ROBLOX_KNOWLEDGE };

let roblox: GameLookup | undefined;
const LOOKUPS = {
  roblox: () => {
    roblox ??= createRobloxClient();
    return roblox;
  },
};

/** Who knows the worlds of a game. */
export function lookupFor(gameId: string): GameLookup | null {
  const lookup = backseatGame(gameId)?.lookup;
  return lookup ? LOOKUPS[lookup]() : null;
}

/** What there is to know of the game that the user plays while somebody watches. */
export interface GameContext {
  def: BackseatGame;
  /** What she knows of it beforehand. */
  knowledge?: string;
  /** Which of its worlds, if the user said so and it could be found out. */
  game: BackseatGameInfo | null;
}

export async function resolveGameContext(selection?: GameSelection): Promise<GameContext | null> {
  const def = selection && backseatGame(selection.gameId);
  if (!def) return null;
  const { universeId } = selection;
  const details = universeId ? lookupFor(def.id)?.details(universeId) : undefined;
  const isThere = details && (await settlesWithin(details, START_DETAILS_BUDGET_MS));
  return { def, knowledge: KNOWLEDGE[def.id], game: isThere ? await details : null };
}
