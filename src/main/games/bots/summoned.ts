import type { ToBot } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import type { BootInfo } from '../../telemetry/summonDiagnostic';
import type { PlaySession } from '../playSession';

/** A companion in a game, or on her way there. */
export interface Summoned {
  readonly characterId: string;
  readonly game: GameId;
  /** Whose profile she was summoned in. */
  readonly scope: string;
  readonly summonedAt: number;
  /** What she is called in the game, once that is known. */
  username: string | undefined;
  /** The world that she joins, as her notes know it again. */
  world: { fingerprint: string; label?: string } | undefined;
  /** How her bot came up. */
  readonly boot: BootInfo | undefined;
  /** What is remembered of it, once she is in the world. */
  readonly play: PlaySession | undefined;
  /** Whether she is in the world, and can hear. */
  readonly isThere: boolean;
  /** Whether she is leaving, or stays away. */
  readonly isOver: boolean;
  /** Settles once she is in the world, and rejects with why she isn't. */
  readonly arrived: Promise<void>;
  /** Settles once nothing of her bot is left, and she can be summoned anew. */
  readonly ended: Promise<void>;
  /** Has her leave, and settles with `ended`. */
  stop(endReason: string): Promise<void>;
  /** Tells her bot something, as soon as it can take it; false when it can't any more. */
  post(message: ToBot): boolean;
}

const summoned = new Map<string, Summoned>();

/** Puts a companion onto the list, in the place of her last time in a game, until the answer is called. */
export function noteSummoned(companion: Summoned): () => void {
  const { characterId } = companion;
  // A new one comes last.
  summoned.delete(characterId);
  summoned.set(characterId, companion);
  return () => {
    if (summoned.get(characterId) === companion) summoned.delete(characterId);
  };
}

export const summonedAs = (characterId: string): Summoned | undefined => summoned.get(characterId);

export const allSummoned = (): Summoned[] => [...summoned.values()];

/** What the other companions in her game are called there. */
export const namesBeside = ({ characterId, game }: Summoned): string[] =>
  allSummoned().flatMap((other) =>
    other.game === game && other.characterId !== characterId ? (other.username ?? []) : [],
  );

/** Sends every bot the names of the other companions in its game. */
export function sendRosters(): void {
  for (const companion of summoned.values()) {
    companion.post({ type: 'roster', companions: namesBeside(companion) });
  }
}
