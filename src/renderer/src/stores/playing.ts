import { profileStore } from '../link/profileStore';
import { leaveGame, useDataStore } from './dataStore';
import { useSharing, watcherOf } from './sharing';

/** A game that a companion and the user have before them. */
export interface Play {
  characterId: string;
  /** Its id in the catalogue, or "backseat" while she watches the user's screen. */
  game: string;
  /** "open" while it waits for the user: before it begins, and once it is over. */
  stage: 'open' | 'joining' | 'on';
  /** Lies over whatever else there is with her until it is put away, as a game of the past. */
  isInFront?: true;
  /** Ends it, or puts away what is only open; settles when that is done. */
  end: () => unknown;
}

type Plays = readonly Play[];

/**
 * What is open or played with each companion. Each game writes its own entry.
 * For a pause, a mode or an error in a world that she has joined, ask `useGameStatus`.
 */
export const usePlaying = profileStore<{ plays: Plays }>({ plays: [] });
const { getState: get, setState: set } = usePlaying;

/** Tells whether a companion plays, and so hears and answers through the game. */
export function talksInGame(characterId: string): boolean {
  const play = playOf(characterId);
  return play !== undefined && isGoingOn(play) && hasPlace(play);
}

/** It goes on, so that ending it is the user's to decide. */
export const isGoingOn = ({ stage }: Play): boolean => stage !== 'open';

/** It has its place above the chat, or a screen of its own. */
export const hasPlace = ({ game }: Play): boolean => game !== 'backseat';

export const isAnyGoingOn = ({ plays }: { plays: Plays }): boolean => plays.some(isGoingOn);

const of = (plays: Plays, characterId: string) =>
  plays.filter((play) => play.characterId === characterId);

const hers = (plays: Plays, characterId: string): Play | undefined => {
  const all = of(plays, characterId);
  return all.find(isGoingOn) ?? all.at(-1);
};

export const playsOf = (characterId: string): Plays => of(get().plays, characterId);

/** What a companion plays or, if that is nothing, what stands open with her. */
export const playOf = (characterId: string): Play | undefined => hers(get().plays, characterId);
export const usePlayOf = (characterId: string): Play | undefined =>
  usePlaying(({ plays }) => hers(plays, characterId));

/** What stands above her chat. */
export const usePlayInSight = (characterId: string): Play | undefined =>
  usePlaying(
    ({ plays }) => of(plays, characterId).find((it) => it.isInFront) ?? hers(plays, characterId),
  );

const isSame = (one: Pick<Play, 'characterId' | 'game'>) => (other: Play) =>
  one.characterId === other.characterId && one.game === other.game;

/** Tells how a game stands. */
export function setPlay(play: Play): void {
  const { plays } = get();
  const at = plays.findIndex(isSame(play));
  set({ plays: at < 0 ? [...plays, play] : plays.with(at, play) });
}

/** Nothing is left of a game. */
export function clearPlay(play: Pick<Play, 'characterId' | 'game'>): void {
  const isThis = isSame(play);
  set(({ plays }) => ({ plays: plays.filter((other) => !isThis(other)) }));
}

/** Opens a game above the chat. What the game says itself takes the place of this. */
export function openPlay(characterId: string, game: string, stage: Play['stage'] = 'open'): void {
  const end = () => {
    clearPlay({ characterId, game });
    return leaveGame(characterId, game);
  };
  setPlay({ characterId, game, stage, end });
}

// Games that companions are summoned into. After a failure one stays open, and tells of it.

const STAGES = { connecting: 'joining', online: 'on', error: 'open', idle: 'open' } as const;

useDataStore.subscribe(({ summons }, { summons: before }) => {
  if (summons === before) return;
  for (const [characterId, { game }] of Object.entries(before)) {
    if (summons[characterId]?.game !== game) clearPlay({ characterId, game });
  }
  for (const [characterId, status] of Object.entries(summons)) {
    if (status !== before[characterId]) openPlay(characterId, status.game, STAGES[status.kind]);
  }
});

// Whoever sees the user's screen.

useSharing.subscribe((now, before) => {
  const characterId = watcherOf(now);
  const last = watcherOf(before);
  if (last && last !== characterId) clearPlay({ characterId: last, game: 'backseat' });
  if (!characterId || (last === characterId && Boolean(now.share) === Boolean(before.share)))
    return;
  const end = () => useSharing.getState().stop('game_launch');
  setPlay({ characterId, game: 'backseat', stage: now.share ? 'on' : 'joining', end });
});
