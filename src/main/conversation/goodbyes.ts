import type { GameId } from '#shared/games/names';

/** How long a goodbye waits for its session to close. */
const NOTE_TTL_MS = 120_000;

/** What a companion left to pick up next time as she ended a session. */
export interface SavedPlan {
  /** For the player to read. */
  line: string | null;
  game: GameId | 'none' | null;
}

/** She has ended a session herself. */
export interface Goodbye {
  plan: SavedPlan | null;
}

type Session = 'game' | 'call';

const goodbyes = new Map<string, Goodbye & { at: number }>();

/** She ends the session herself, with a plan or without. */
export function noteCompanionGoodbye(
  characterId: string,
  session: Session,
  plan: SavedPlan | null,
): void {
  goodbyes.set(`${session}:${characterId}`, { plan, at: Date.now() });
}

/** Takes the goodbye of a session that closes; null when it wasn't she who ended it. */
export function consumeGoodbye(characterId: string, session: Session): Goodbye | null {
  const key = `${session}:${characterId}`;
  const goodbye = goodbyes.get(key);
  goodbyes.delete(key);
  return goodbye && Date.now() - goodbye.at <= NOTE_TTL_MS ? { plan: goodbye.plan } : null;
}
