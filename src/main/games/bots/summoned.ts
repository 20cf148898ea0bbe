import type { CompanionNames, ToBot } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import { shortName } from '../../companions/names';
import type { BootInfo } from '../../telemetry/summonDiagnostic';
import type { PlaySession } from '../playSession';

/** A companion in a game, or on her way there. */
export interface Summoned {
  readonly characterId: string;
  readonly game: GameId;
  /** The scope of the profile in which she was summoned. */
  readonly scope: string;
  readonly summonedAt: number;
  /** Her name in Kez, and the one in the game, once they are known. */
  name: string | undefined;
  username: string | undefined;
  /** The world that she joins, as her notes identify it. */
  world: { fingerprint: string; label?: string } | undefined;
  /** When her bot reached the steps of its start. */
  readonly boot: BootInfo | undefined;
  /** The record of this session, once she is in the world. */
  readonly play: PlaySession | undefined;
  /** The last lines that she has said to everybody in the game. */
  saidInGame: readonly string[];
  /** Whether she is in the world, and can hear. */
  readonly isThere: boolean;
  /** Whether she is leaving, or won't join. */
  readonly isOver: boolean;
  /** Settles once she is in the world. Rejects with the reason if she can't join. */
  readonly arrived: Promise<void>;
  /** Settles once her bot has ended, and she can be summoned again. */
  readonly ended: Promise<void>;
  /** Makes her leave. Settles with `ended`. */
  stop(endReason: string): Promise<void>;
  /**
   * Sends her bot a message, or keeps it until the bot has started. Returns `false` once she
   * leaves.
   */
  post(message: ToBot): boolean;
}

const summoned = new Map<string, Summoned>();

/**
 * Adds a companion to the list, in place of her last session. Returns a function that removes her.
 */
export function noteSummoned(companion: Summoned): () => void {
  const { characterId } = companion;
  // Delete first, so that the new session comes last.
  summoned.delete(characterId);
  summoned.set(characterId, companion);
  return () => {
    if (summoned.get(characterId) === companion) summoned.delete(characterId);
  };
}

export const summonedAs = (characterId: string): Summoned | undefined => summoned.get(characterId);

export const allSummoned = (): Summoned[] => [...summoned.values()];

/** Whether a companion has heard this line in her game, from another companion there. */
export const hasHeardInGame = (companion: Summoned, from: string, line: string): boolean =>
  companion.isThere &&
  allSummoned().some(
    ({ game, name = '', saidInGame }) =>
      game === companion.game &&
      shortName(name) === from &&
      // A call may play a line sentence by sentence.
      saidInGame.some((said) => said.includes(line)),
  );

/** Returns the names of the other companions in her game. */
export function othersInGame({ characterId, game }: Summoned) {
  const others = allSummoned().flatMap(({ characterId: id, game: theirs, name, username }) =>
    theirs === game && id !== characterId && username ? [[username, name ?? username]] : [],
  );
  return {
    companions: others.map(([username = '']) => username),
    companionNames: Object.fromEntries(others) as CompanionNames,
  };
}

/** Sends every bot the names of the other companions in its game. */
export function sendRosters(): void {
  for (const companion of summoned.values()) {
    companion.post({ type: 'roster', ...othersInGame(companion) });
  }
}
