import type { z } from 'zod';
import type { Character } from '#shared/character';
import type { UserConfig } from '#shared/config';
import type { ToBot } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import type { GameSnapshot, WorldState } from '#shared/ipc/games/bots';
import type { WorldFacts } from '../telemetry/summonDiagnostic';

/** An error code, and a message for the user. */
export interface Refusal {
  error: string;
  message: string;
}

type OfferAnswer = Omit<Extract<ToBot, { type: 'dst-respawn-offer' }>, 'type'>;

/** Describes a game that companions can join. */
export interface GameModule {
  id: GameId;
  displayName: string;
  /** Returns the companion's name in the game. */
  effectiveUsername(character: Character): string;
  /** Gives the companion another name for the game if hers can't be used there. */
  giveOwnName?(character: Character): Promise<Character>;
  /** Whether two names are too similar for one world. */
  collides(a: string, b: string): boolean;
  /** 1 if only one companion fits into a world. `oneBodyError` is then the refusal. */
  maxBodies?: 1;
  oneBodyError?: Refusal;
  /** Watches for a world to join while the program runs. */
  watcher: {
    start(callbacks: { onUpdate(state: WorldState): void }): void;
    checkNow(): Promise<WorldState>;
    /** Sets whether the user waits for a world, which should then be found quickly. */
    lookOften?(often: boolean): void;
    stop(): void;
  };
  getWorldState(): WorldState;
  /** Returns what the bot needs to join, or `null` while no world is open. */
  getJoinTarget(config: UserConfig): Record<string, unknown> | null;
  joinTargetMissingError: Refusal;
  /** How the user opens a world, for the companion's prompt. */
  howToOpen?: string;
  /** Returns why companions can't join the open world, or `null`. */
  turnsAway?(): Refusal | null;
  /** Returns the likely reason why a companion takes too long to join, or `null`. */
  explainLate?(): Refusal | null;
  /** Returns facts about the open world for analytics, if a companion can't join. */
  worldFacts?(): WorldFacts | null;
  /** The game's own dashboard snapshot. Without it, the game uses the common one. */
  snapshotSchema?: z.ZodType<GameSnapshot>;
  /** Runs before the bot starts. The result is added to the join target. */
  prepareJoin?(who: {
    characterId: string;
    character: Character;
  }): Promise<Record<string, unknown> | null>;
  /** Passes the bot's port to the game's mod. */
  setSummonOffer?(characterId: string, offer: object | null): Promise<OfferAnswer>;
}

const modules = new Map<GameId, GameModule>();

export const registerGameModule = (module: GameModule) => void modules.set(module.id, module);
export const getGameModule = (id: GameId): GameModule | null => modules.get(id) ?? null;
export const listGameModules = (): GameModule[] => [...modules.values()];
