import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { gameOf, notePlaying } from '../companions/playing';
import { scopedTurnCurrent } from '../profile/barrier';
import { onProfileEnd } from '../service/endings';
import { errorName, loggerFor } from '../service/log';
import type { Offer, Surface, Surroundings } from './surroundings';

const log = loggerFor('kez/chat');

/** What a companion takes part in beside talking: a game, or life on the desktop. */
export interface Part {
  /** A game's name. While she plays, nobody deletes her, has her forget, or shortens her notes. */
  game?: string;
  /** The game has ended, and she only talks about it: she may begin another one. */
  isOver?(): boolean;
  /** The companion sees the user's screen. */
  seesScreen?: true;
  /** Where she is, for her prompt; null leaves that to whoever joined before. */
  surroundings?(surface: Surface, characterId: string): Promise<Surroundings | null>;
  /** A game that the two could play, and how she begins it. Nobody who plays is told. */
  offers?(surface: Surface, characterId: string): Promise<Offer | null>;
  /**
   * Hears a line of the user's before she does: it answers in her place, or lets it pass with null.
   * The line is stored in any case; `keep` does it now, for what is to stand below it. What this
   * rejects with is told to the user.
   */
  hears?(line: ChatLine, keep: () => Promise<void>): Promise<ChatTurnResult | null>;
  /** Hears what was said to somebody else on a group call. */
  overhears?(from: string, text: string): void;
  /** Greets the user when they call her alone; false leaves that to her. */
  greets?(): boolean;
}

/** She talks all the same. */
const failed = (error: unknown): null => {
  log.warn(`what she takes part in failed: ${errorName(error)}`);
  return null;
};

function attempt<T>(ask: () => T): T | null {
  try {
    return ask();
  } catch (error) {
    return failed(error);
  }
}

interface Joined {
  characterId: string | null;
  part: Part;
}

const joined = new Set<Joined>();

/**
 * Joins in with a companion until the answer is called or another profile opens; with null, with
 * everybody for good.
 */
export function joinActivity(characterId: string | null, part: Part): () => void {
  // A game that was slow to start may belong to the account before.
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
    // After the end of chats and calls, which asks whether she plays.
    ends.push(onProfileEnd(game ?? 'part', leave, 'bots'));
  }
  return leave;
}

/** The latest first. */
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

/** Null for a companion who is nowhere but in the chat. */
export const surroundingsOf = (
  characterId: string,
  surface: Surface,
): Promise<Surroundings | null> =>
  firstAnswer(characterId, (part) => part.surroundings?.(surface, characterId).catch(failed));

export async function offersTo(characterId: string, surface: Surface): Promise<Offer[]> {
  if (gameOf(characterId)) return [];
  const offers = partsOf(characterId).map((part) =>
    part.offers?.(surface, characterId).catch(failed),
  );
  return (await Promise.all(offers)).filter((offer) => offer != null);
}

/** Gives a line of the user's to what she takes part in; null when it is for her to answer. */
export const hearFirst = (
  line: ChatLine,
  keep: () => Promise<void>,
): Promise<ChatTurnResult | null> =>
  firstAnswer(line.characterId, (part) => part.hears?.(line, keep));

export function overhear(characterId: string, from: string, text: string): void {
  for (const part of partsOf(characterId)) attempt(() => part.overhears?.(from, text));
}

/** Whether what she takes part in greets the user on a call. */
export const greetFirst = (characterId: string): boolean =>
  partsOf(characterId).some((part) => attempt(() => part.greets?.()));
