import {
  type BackseatGame,
  type BackseatGameInfo,
  backseatGame,
  type GameSelection,
} from '#shared/backseat/games';
import { settlesWithin } from '../service/settlesWithin';
import { createRobloxClient, type GameLookup } from './roblox/client';
import { ROBLOX_KNOWLEDGE } from './roblox/knowledge';

/** How long the start of a share waits for details of the game. */
const START_DETAILS_BUDGET_MS = 4000;

const KNOWLEDGE: Readonly<Record<string, string>> = { roblox: ROBLOX_KNOWLEDGE };

let roblox: GameLookup | undefined;
const LOOKUPS = {
  roblox: () => {
    roblox ??= createRobloxClient();
    return roblox;
  },
};

/** Returns the client that finds a game's worlds, if there is one. */
export function lookupFor(gameId: string): GameLookup | null {
  const lookup = backseatGame(gameId)?.lookup;
  return lookup ? LOOKUPS[lookup]() : null;
}

/** What the companion knows of the game that the user plays. */
export interface GameContext {
  def: BackseatGame;
  /** General facts about the game. */
  knowledge?: string;
  /** The user's world in that game, if they named one and it was found. */
  game: BackseatGameInfo | null;
}

export async function resolveGameContext(selection?: GameSelection): Promise<GameContext | null> {
  const def = selection && backseatGame(selection.gameId);
  if (!def) return null;
  const { universeId } = selection;
  const details = universeId ? lookupFor(def.id)?.details(universeId) : undefined;
  const isLoaded = details && (await settlesWithin(details, START_DETAILS_BUDGET_MS));
  return { def, knowledge: KNOWLEDGE[def.id], game: isLoaded ? await details : null };
}
