import type { Message } from '#shared/i18n/message';

interface Playing {
  characterId: string;
  game: string;
  isOver: () => boolean;
}

/** Companions that are in a game or joining one. The game writes into their memory. */
const playing = new Set<Playing>();

/**
 * Marks a companion as being in a game, until the returned function is called. Once `isOver`
 * returns `true`, she only talks about the game, and may join another.
 */
export function notePlaying(
  characterId: string,
  game: string,
  isOver = (): boolean => false,
): () => void {
  const entry = { characterId, game, isOver };
  playing.add(entry);
  return () => void playing.delete(entry);
}

/** Returns the game that a companion is in or still talks about, or `null`. */
export const gameOf = (characterId: string): string | null =>
  [...playing].findLast((entry) => entry.characterId === characterId)?.game ?? null;

export const isPlaying = (characterId: string): boolean =>
  [...playing].some((entry) => entry.characterId === characterId && !entry.isOver());

export const isAnyonePlaying = (): boolean => [...playing].some(({ isOver }) => !isOver());

export function refuseWhilePlaying(characterId: string, words: Message): void {
  if (isPlaying(characterId)) throw new Error(words);
}
