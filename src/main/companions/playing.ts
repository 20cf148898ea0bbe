import type { Message } from '#shared/i18n/message';

interface Playing {
  characterId: string;
  game: string;
}

/** Who is in a game, or on the way there. Meanwhile the game's side writes into her memory. */
const playing = new Set<Playing>();

/** Notes that a companion is in a game, until the answer is called. */
export function notePlaying(characterId: string, game: string): () => void {
  const entry = { characterId, game };
  playing.add(entry);
  return () => void playing.delete(entry);
}

/** The game that a companion is in; null for one who isn't. */
export const gameOf = (characterId: string): string | null =>
  [...playing].findLast((entry) => entry.characterId === characterId)?.game ?? null;

export const isPlaying = (characterId: string): boolean => gameOf(characterId) !== null;

export const isAnyonePlaying = (): boolean => playing.size > 0;

export function refuseWhilePlaying(characterId: string, words: Message): void {
  if (isPlaying(characterId)) throw new Error(words);
}
