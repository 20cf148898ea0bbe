import { CodedError } from '#shared/codedError';
import type { BotInit } from '#shared/games/botMessages';
import type { Message } from '#shared/i18n/message';
import type { Program } from './link/program';

// What each game brings: a body that perceives and acts. Nothing here, or in the mind, knows a game.

/** Why a deed came to nothing. */
export type FailReason =
  | 'no_path'
  | 'timeout'
  | 'missing_materials'
  | 'target_not_found'
  | 'partial'
  | 'refused'
  | 'bad_args'
  | 'error';

/** Thrown by what she tries in vain. The message tells her why, and what to do instead. */
export class Failure extends Error {
  constructor(
    readonly reason: FailReason,
    message: string,
  ) {
    super(message);
  }
}

/** What she sees, in base64, with what it shows in words. */
export interface Sight {
  text: string;
  picture: { media_type: 'image/jpeg'; data: string };
}

/** Something that she can do. */
export interface Tool {
  name: string;
  /** For her to read. */
  description: string;
  /** What people read that she does meanwhile, as "fishing…"; by default the call itself. */
  activity?: Message;
  /** JSON schemas of what it takes, by name. */
  input?: Record<string, object>;
  required?: string[];
  /**
   * A "deed" keeps her busy, so it waits for its turn; a "moment" is over at once; a "question" has
   * her think on with the answer.
   */
  kind: 'deed' | 'moment' | 'question';
  /** A deed that somebody waits for: it goes before what she is busy with. */
  isUrgent?: boolean;
  /** What a deed is for, such as this evening. If that changes before the deed's turn, it is dropped. */
  occasion?(): unknown;
  /** Whether it touches what is the player's, so that a guest's word isn't enough. */
  needsWord?: true | ((input: Record<string, unknown>) => boolean);
  /**
   * What it resolves to tells her how it went. When the signal aborts, it ends within half a second,
   * and leaves things so that she can go on later.
   */
  run(
    input: Record<string, unknown>,
    signal: AbortSignal,
  ): string | Sight | Promise<string | Sight>;
}

/** Between two deeds, it stays near the player by itself, until `stand`. */
export interface Body {
  /** What it is like here, for her prompt. It stays the same as long as she plays. */
  guide: string;
  tools: readonly Tool[];
  /**
   * What she perceives at this moment, in a few short lines. The player is `preferred_name` there, and
   * nobody else is: see `guestName`. Guests mustn't learn the places that she knows.
   */
  scene(isForGuests?: boolean): string;
  /** What she sees, for each time that she thinks. Without it she sees only what a tool shows her. */
  glance?(): Promise<Sight | undefined>;
  /** Says a line in the game. */
  say(line: string): void;
  /** Stands still, until she is told or decides to come along again, or until what it returns is called. */
  stand(): () => void;
  /** Whether the player is elsewhere, or away: then nobody would notice what she comes up with. */
  isAlone(): boolean;
  /** Whether somebody is in the game who is neither the player nor a companion. */
  hasGuests(): boolean;
  /** What reports may tell of the game, as "mc_version". */
  facts?: Record<string, string>;
  /** What her dashboard shows beside what she is doing. */
  dashboard?(): Record<string, unknown>;
  leave(): Promise<void>;
}

/** Who somebody in the game is to her. */
export type Speaker = 'player' | 'companion' | 'stranger';

/** The refusal of a world that is open, but doesn't let her in. */
export class TurnedAway extends CodedError {}

/** Why a companion is no longer in the game, or never got there. */
export interface End {
  error: string;
  message: string;
  endReason?: string;
  kickCode?: string;
}

/** How a body tells what happens to it. */
export interface Senses {
  heard(speaker: Speaker, name: string, text: string): void;
  /** At "once" and "soon" she thinks about it; with "later" it waits until she does. */
  noticed(what: string, when: 'once' | 'soon' | 'later'): void;
  /** The connection is lost, or back; her body sees to that by itself. */
  connected(isThere: boolean): void;
  ended(end: End): void;
  /** Counts for the report of the session, as "deaths". */
  count(what: string): void;
}

export interface Arrival {
  init: BotInit;
  /** For what only this game has to say, and to mark how far it has come. */
  program: Program;
  senses: Senses;
  /** Loads a library of the game's pack; `resolve` tells where a file of one is. */
  load: { (library: string): unknown; resolve(file: string): string };
}

/** Brings her into a world; rejects with a coded error where that fails. */
export type Join = (arrival: Arrival) => Promise<Body>;
