import type { ChatMessage } from '#shared/chatMessage';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { gameOf, notePlaying } from '../companions/playing';
import { scopedTurnCurrent } from '../profile/barrier';
import { onProfileEnd } from '../service/endings';
import { errorName, loggerFor } from '../service/log';
import type { Offer, Surface, Surroundings } from './surroundings';

const log = loggerFor('kez/chat');

/** Stores the user's line, once. `marks` are fields for its row. */
export type KeepLine = (marks?: Pick<ChatMessage, 'inGame'>) => Promise<void>;

/** An activity of a companion beside talking: a game, or life on the desktop. */
export interface Part {
  /** The name of a game. During it, the companion's data can't be deleted or shortened. */
  game?: string;
  /**
   * Returns whether the game has ended and the companion only talks about it. She may join another.
   */
  isOver?(): boolean;
  /** The companion sees the user's screen. */
  seesScreen?: true;
  /** Describes where the companion is, for her prompt. `null` leaves that to an earlier part. */
  surroundings?(surface: Surface, characterId: string): Promise<Surroundings | null>;
  /** Returns a game that the two could begin. Not called while the companion is in a game. */
  offers?(surface: Surface, characterId: string): Promise<Offer | null>;
  /**
   * Receives a line of the user's first, and answers it or returns `null`. The line is stored in
   * any case; `keep` stores it before later rows. The user sees its errors.
   */
  answerLine?(line: ChatLine, keep: KeepLine): Promise<ChatTurnResult | null>;
  /** Receives what was said to another companion on a group call. */
  observeLine?(from: string, text: string): void;
  /** Greets the user who calls this companion alone. `false` leaves the greeting to her. */
  greetCaller?(): boolean;
}

/** Logs an error of a part, so that the companion can still talk. */
const logFailure = (error: unknown): null => {
  log.warn(`what she takes part in failed: ${errorName(error)}`);
  return null;
};

function tryPart<T>(ask: () => T): T | null {
  try {
    return ask();
  } catch (error) {
    return logFailure(error);
  }
}

interface Joined {
  characterId: string | null;
  part: Part;
}

const joined = new Set<Joined>();

/**
 * Adds a part to a companion's activities. The returned function removes it, and so does the end of
 * the profile. `null` adds it to all companions for good.
 */
export function joinActivity(characterId: string | null, part: Part): () => void {
  // If the account changed while a game was starting, don't join it.
  if (characterId && !scopedTurnCurrent()) return () => {};
  const entry = { characterId, part };
  joined.add(entry);
  const ends: (() => unknown)[] = [() => joined.delete(entry)];
  const leave = () => {
    for (const end of ends) end();
  };
  if (characterId) {
    const { game } = part;
    if (game) ends.push(notePlaying(characterId, game, () => part.isOver?.() === true));
    // Runs after the end of chats and calls, which ask whether the companion plays.
    ends.push(onProfileEnd(game ?? 'part', leave, 'bots'));
  }
  return leave;
}

/** Returns a companion's parts, the latest first. */
const partsOf = (id: string): Part[] =>
  [...joined]
    .reverse()
    .flatMap(({ characterId, part }) => ((characterId ?? id) === id ? [part] : []));

async function firstAnswer<T>(
  characterId: string,
  ask: (part: Part) => Promise<T | null> | undefined,
): Promise<T | null> {
  for (const part of partsOf(characterId)) {
    const answer = await ask(part);
    if (answer) return answer;
  }
  return null;
}

/** The companion who sees the user's screen; `null` if none does. */
export const screenWatcher = (): string | null =>
  [...joined].findLast(({ part }) => part.seesScreen)?.characterId ?? null;

/** Resolves to `null` if the companion is only in the chat. */
export const surroundingsOf = (
  characterId: string,
  surface: Surface,
): Promise<Surroundings | null> =>
  firstAnswer(characterId, (part) => part.surroundings?.(surface, characterId).catch(logFailure));

export async function offersTo(characterId: string, surface: Surface): Promise<Offer[]> {
  if (gameOf(characterId)) return [];
  const offers = partsOf(characterId).map((part) =>
    part.offers?.(surface, characterId).catch(logFailure),
  );
  return (await Promise.all(offers)).filter((offer) => offer != null);
}

/**
 * Offers a line of the user's to the companion's parts. Resolves to `null` if she should answer.
 */
export const offerLineToParts = (line: ChatLine, keep: KeepLine): Promise<ChatTurnResult | null> =>
  firstAnswer(line.characterId, (part) => part.answerLine?.(line, keep));

export function overhear(characterId: string, from: string, text: string): void {
  for (const part of partsOf(characterId)) tryPart(() => part.observeLine?.(from, text));
}

/** Asks the companion's parts to greet the user on a call. Returns whether one did. */
export const greetFirst = (characterId: string): boolean =>
  partsOf(characterId).some((part) => tryPart(() => part.greetCaller?.()));
