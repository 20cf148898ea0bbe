/** Who is in a game, or on the way there. Meanwhile the game's side writes into her memory. */
const summoned = new Set<string>();

export const isCharacterSummoned = (characterId: string): boolean => summoned.has(characterId);

export function noteSummoned(characterId: string, isSummoned: boolean): void {
  if (isSummoned) summoned.add(characterId);
  else summoned.delete(characterId);
}

/** `what` would be done to her, as in "delete". */
export function refuseWhileSummoned(characterId: string, what: string): void {
  if (isCharacterSummoned(characterId)) {
    throw new Error(`Cannot ${what} the currently summoned character. Stop first.`);
  }
}
