import type { Message } from '#shared/i18n/message';

interface Playing {
  characterId: string;
  game: string;
  isOver: () => boolean;
}

/** Who is in a game, or on the way there. Meanwhile the game's side writes into her memory. */
const playing = new Set<Playing>();

/**
 * Notes that a companion is in a game, until the answer is called. Once `isOver`, she only talks
 * about it, and is free for something else.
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

/** The game that a companion is in, or talks about after its end; null for one who isn't. */
export const gameOf = (characterId: string): string | null =>
  [...playing].findLast((entry) => entry.characterId === characterId)?.game ?? null;

export const isPlaying = (characterId: string): boolean =>
  [...playing].some((entry) => entry.characterId === characterId && !entry.isOver());

export const isAnyonePlaying = (): boolean => [...playing].some(({ isOver }) => !isOver());

export function refuseWhilePlaying(characterId: string, words: Message): void {
  if (isPlaying(characterId)) throw new Error(words);
}
