import type { z } from 'zod';
import type { Character } from '#shared/character';
import type { UserConfig } from '#shared/config';
import type { ToBot } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import type { GameSnapshot, WorldState } from '#shared/ipc/games/bots';
import type { WorldFacts } from '../telemetry/summonDiagnostic';

/** An error's code, and its words for the user. */
export interface Refusal {
  error: string;
  message: string;
}

type OfferAnswer = Omit<Extract<ToBot, { type: 'dst-respawn-offer' }>, 'type'>;

/** What a game tells of itself, so that companions can be summoned into it. */
export interface GameModule {
  id: GameId;
  displayName: string;
  /** What a companion is called in the game. */
  effectiveUsername(character: Character): string;
  /** Changes a companion who can't go by her name there, before she first joins. */
  giveOwnName?(character: Character): Promise<Character>;
  /** Whether two such names can't be in one world. */
  collides(a: string, b: string): boolean;
  /** 1 where only one companion fits into a world; `oneBodyError` then says so. */
  maxBodies?: 1;
  oneBodyError?: Refusal;
  /** Looks for a world that can be joined, as long as the program runs. */
  watcher: {
    start(callbacks: { onUpdate(state: WorldState): void }): void;
    checkNow(): Promise<WorldState>;
    /** Whether the user waits for a world, so that it should be found at once. */
    lookOften?(often: boolean): void;
    stop(): void;
  };
  getWorldState(): WorldState;
  /** What a bot joins; null while no world is open. */
  getJoinTarget(config: UserConfig): Record<string, unknown> | null;
  joinTargetMissingError: Refusal;
  /** How the user opens a world, for companions to explain. */
  howToOpen?: string;
  /** Why the world that is open lets no companion in; null when it may. */
  turnsAway?(): Refusal | null;
  /** What it means here that a companion doesn't get in, where that is known. */
  explainLate?(): Refusal | null;
  /** What analytics may learn of the open world when a companion can't join it. */
  worldFacts?(): WorldFacts | null;
  /** What its bots tell for its dashboard, where that shows more than every game's. */
  snapshotSchema?: z.ZodType<GameSnapshot>;
  /** Runs before her bot starts; what it gives is added to what she joins. */
  prepareJoin?(who: {
    characterId: string;
    character: Character;
  }): Promise<Record<string, unknown> | null>;
  /** Hands the port on which her bot listens to the game's mod. */
  setSummonOffer?(characterId: string, offer: object | null): Promise<OfferAnswer>;
}

const modules = new Map<GameId, GameModule>();

/** A game joins with this one call. */
export const registerGameModule = (module: GameModule) => void modules.set(module.id, module);
export const getGameModule = (id: GameId): GameModule | null => modules.get(id) ?? null;
export const listGameModules = (): GameModule[] => [...modules.values()];
