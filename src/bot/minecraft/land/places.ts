import { guestIn } from '../../guests';
import type { Company } from '../company';
import type { Vec3 } from '../libraries';
import { follow } from './directions';
import type { Landmarks } from './landmarks';

const AT_STEPS = 8;
const MAX_PLACES = 24;

/** Somewhere that she can go to. */
export interface Spot {
  at: Vec3;
  /** Its height isn't known. */
  isFlat?: boolean;
  /** The name in the game of who stands there. */
  who?: string;
}

const isWord = (words: string, name: string) => ` ${words} `.includes(` ${name} `);

/** "the house" is "house" and "my house" too. */
const bare = (words: string) => words.toLowerCase().replace(/^(the|my|our|your) /, '');

/** What she has a name for, and what else a word may lead to. */
export class Places {
  constructor(
    private readonly known: Map<string, Vec3>,
    private readonly me: () => Vec3,
    private readonly company: Company,
    private readonly landmarks: Landmarks,
  ) {}

  get all(): ReadonlyMap<string, Vec3> {
    return this.known;
  }

  name(name: string, at: Vec3): void {
    this.known.delete(name);
    this.known.set(name, at.clone());
    const [oldest] = this.known.keys();
    if (this.known.size > MAX_PLACES && oldest !== undefined) this.known.delete(oldest);
  }

  forget(name: string): void {
    this.known.delete(name);
  }

  /** "the house", if that is where somebody is. */
  at(place: Vec3): string | undefined {
    for (const [name, at] of this.known) if (at.distanceTo(place) < AT_STEPS) return name;
    return undefined;
  }

  /** Where "Sam", "the house", "water" or "30 steps north" is; undefined where she doesn't know. */
  find(words: string): Spot | undefined {
    const { company, known } = this;
    const said = words.trim().toLowerCase();
    const me = this.me();
    if (!said || said === 'here') return { at: me };
    const player = company.playerName;
    if (
      [
        company.playerIs.toLowerCase(),
        player?.toLowerCase(),
        'player',
        'the player',
        'me',
        'you',
      ].includes(said)
    ) {
      if (player === undefined) return undefined;
      return { at: company.player?.position ?? company.lastSeen ?? me, who: player };
    }
    const called = guestIn(said) ?? said;
    const who = company.names.find((name) => name.toLowerCase() === called);
    if (who) return { at: company.bodyOf(who)?.position ?? me, who };
    const find = (fits: (name: string) => boolean) =>
      [...known].find(([name]) => fits(name.toLowerCase()))?.[1];
    // Their words come as they were said: "my house" is the player's.
    const theirs = said.replace(/^(my|your) /, `${company.playerIs.toLowerCase()}'s `);
    const at =
      find((name) => name === theirs) ??
      find((name) => bare(name) === bare(said)) ??
      find((name) => isWord(said, name)) ??
      this.landmarks.find(said);
    if (at) return { at };
    const way = follow(said, me);
    if (way) return { at: way, isFlat: true };
    const part = find((name) => isWord(name, bare(said)));
    return part && { at: part };
  }
}
