import type { GameId } from '#shared/games/names';

/** For how long a goodbye is kept until its session closes. */
const NOTE_TTL_MS = 120_000;

/** What a companion wants to pick up next time. She says so as she ends a session. */
export interface SavedPlan {
  /** For the player to read. */
  line: string | null;
  game: GameId | 'none' | null;
}

/** How a companion ended a session herself. */
export interface Goodbye {
  plan: SavedPlan | null;
}

type Session = 'game' | 'call';

const goodbyes = new Map<string, Goodbye & { at: number }>();

/** Remembers that a companion ended a session herself, and her plan if she has one. */
export function noteCompanionGoodbye(
  characterId: string,
  session: Session,
  plan: SavedPlan | null,
): void {
  goodbyes.set(`${session}:${characterId}`, { plan, at: Date.now() });
}

/** Returns and forgets the goodbye of a session, or `null` if the companion didn't end it. */
export function consumeGoodbye(characterId: string, session: Session): Goodbye | null {
  const key = `${session}:${characterId}`;
  const goodbye = goodbyes.get(key);
  goodbyes.delete(key);
  return goodbye && Date.now() - goodbye.at <= NOTE_TTL_MS ? { plan: goodbye.plan } : null;
}
