import type { Entity } from 'prismarine-entity';
import { Failure } from '../../body';
import { guestIn } from '../../guests';
import type { Company } from '../company';
import type { Creatures } from '../creatures';
import { Vec3 } from '../libraries';
import { parseCoordinates, parseDirections } from './directions';
import type { Landmarks } from './landmarks';

const AT_STEPS = 8;
const SIGHT = 24;
const MAX_PLACES = 24;

/** A place that she can go to. */
export interface Spot {
  at: Vec3;
  /** Whether its height is unknown. */
  isFlat?: boolean;
  /** How near she gets, if not to the spot itself: low leaves are around a tree. */
  range?: number;
  /** The name in the game of the person who is there. */
  who?: string;
  /** The animal or monster that is there. */
  creature?: Entity;
}

const SPAWN = /^(the )?(world )?spawn( ?point)?$/;

const isWord = (words: string, name: string) => ` ${words} `.includes(` ${name} `);

/** Returns "house" for "the house" and "my house". */
const bare = (words: string) => words.toLowerCase().replace(/^(the|my|our|your) /, '');

/** The places that she has named, and others that words can mean. */
export class Places {
  constructor(
    private readonly known: Map<string, Vec3>,
    private readonly me: () => Vec3,
    private readonly company: Company,
    private readonly landmarks: Landmarks,
    private readonly creatures: Pick<Creatures, 'named'>,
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

  /** Returns the name of a place, if she has given it one. */
  at(place: Vec3): string | undefined {
    for (const [name, at] of this.known) if (at.distanceTo(place) < AT_STEPS) return name;
    return undefined;
  }

  /** Whether these words mean a named place out of sight, which guests mustn't be led to. */
  isHidden(words: unknown): boolean {
    const at = this.find(String(words))?.at;
    const isNamed = [...this.known.values()].some((place) => place === at);
    return isNamed && at !== undefined && at.distanceTo(this.me()) > SIGHT;
  }

  /** Whether these words mean the player. */
  private isPlayer(text: string): boolean {
    const { playerLabel, playerName } = this.company;
    const names = [playerLabel.toLowerCase(), playerName?.toLowerCase()];
    return [...names, 'player', 'the player', 'me', 'you'].includes(text);
  }

  /** Like `find`, but fails with a reason if she doesn't know the place. */
  locate(words: unknown): Spot {
    const text = String(words);
    const spot = this.find(text);
    if (spot) return spot;
    const { playerLabel, playerName } = this.company;
    const isNameless = playerName === undefined && this.isPlayer(text.trim().toLowerCase());
    const why = isNameless
      ? `you don't know who of the people here is ${playerLabel}: ask for their name in the game, and use that`
      : `you don't know where "${text}" is`;
    throw new Failure('target_not_found', why);
  }

  /**
   * Finds "Sam", "the house", "100 64 -20", "the cow", "water" or "30 steps north". Returns
   * `undefined` if she doesn't know the place.
   */
  find(words: string): Spot | undefined {
    const { company, known } = this;
    const text = words.trim().toLowerCase();
    const me = this.me();
    if (!text || text === 'here') return { at: me };
    const player = company.playerName;
    if (player !== undefined && this.isPlayer(text)) {
      return { at: company.player?.position ?? company.lastSeen ?? me, who: player };
    }
    const personName = guestIn(text) ?? text;
    const who = company.names.find((name) => name.toLowerCase() === personName);
    if (who) return { at: company.bodyOf(who)?.position ?? me, who };
    if (this.isPlayer(text)) return undefined;
    const find = (fits: (name: string) => boolean) =>
      [...known].find(([name]) => fits(name.toLowerCase()))?.[1];
    // Words of the player come unchanged: "my house" is the player's.
    const fullName = text.replace(/^(my|your) /, `${company.playerLabel.toLowerCase()}'s `);
    const at =
      find((name) => name === fullName) ??
      find((name) => bare(name) === bare(text)) ??
      find((name) => isWord(text, name));
    if (at) return { at };
    const coordinates = parseCoordinates(text);
    if (coordinates) {
      const { x, y = me.y, z } = coordinates;
      return { at: new Vec3(x, y, z), isFlat: coordinates.y === undefined };
    }
    const { spawn } = this.landmarks;
    if (spawn && SPAWN.test(text)) return { at: spawn, isFlat: true };
    const [creature] = this.creatures.named(text);
    if (creature) return { at: creature.position, creature };
    const landmark = this.landmarks.find(text);
    if (landmark) return { at: landmark, range: 3 };
    const place = parseDirections(text, me);
    if (place) return { at: place, isFlat: true };
    const part = find((name) => isWord(name, bare(text)));
    return part && { at: part };
  }
}
