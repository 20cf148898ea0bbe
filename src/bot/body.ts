import { CodedError } from '#shared/codedError';
import type { BotInit } from '#shared/games/botMessages';
import type { Message } from '#shared/i18n/message';
import type { Program } from './link/program';

// The interface between a game and the companion's mind. Nothing here or in `mind` depends on a
// game.

export type FailReason =
  | 'no_path'
  | 'timeout'
  | 'missing_materials'
  | 'target_not_found'
  | 'partial'
  | 'refused'
  | 'bad_args'
  | 'error';

/** Thrown by a tool that fails. The message tells the companion why, and what to do instead. */
export class Failure extends Error {
  constructor(
    readonly reason: FailReason,
    message: string,
  ) {
    super(message);
  }
}

/** A picture of what she sees, in base64, and its description. */
export interface Sight {
  text: string;
  picture: { media_type: 'image/jpeg'; data: string };
}

/** A call of a tool. */
export interface Call {
  tool: Tool;
  input: Record<string, unknown>;
}

/** A tool that the model can call. */
export interface Tool {
  name: string;
  /** The description for the model. */
  description: string;
  /**
   * The activity that people read while it runs, such as "fishing…". By default it is the call
   * itself.
   */
  activity?: Message;
  /** The JSON schemas of the input, by name. */
  input?: Record<string, object>;
  required?: string[];
  /**
   * A "deed" takes time and waits for its turn. A "moment" ends at once. The model continues with
   * the answer to a "question".
   */
  kind: 'deed' | 'moment' | 'question';
  /**
   * Whether the player wants to know the result of a deed, such as what a chest holds. The model then
   * gets to speak of it, even if the deed takes no time.
   */
  informs?(input: Record<string, unknown>): boolean;
  /** Whether somebody waits for this deed. It then interrupts the current one. */
  isUrgent?: boolean;
  /**
   * Whether a deed takes only a moment now, and doesn't depend on those in `planned`. If the player
   * asks for it, it interrupts the current one.
   */
  isQuick?(input: Record<string, unknown>, planned: readonly Call[]): boolean;
  /**
   * Returns what a deed is for, such as this evening. If that changes before the deed starts, it is
   * dropped.
   */
  occasion?(): unknown;
  /**
   * Is called when she decides on a deed, which may start much later. `isForPlayer` is `false` if a
   * guest or another companion asked for it.
   */
  onPlanned?(input: Record<string, unknown>, isForPlayer: boolean): void;
  /**
   * Whether the player should learn its result, whoever asked for it. The result must not contain
   * words of guests.
   */
  concernsPlayer?: boolean;
  /** Whether only the player may ask for it. By default, guests may only use questions. */
  needsPermission?: boolean | ((input: Record<string, unknown>) => boolean);
  /**
   * Whether it hands things to somebody other than the player. These may be what an earlier deed gets
   * for the player.
   */
  isForOthers?(input: Record<string, unknown>): boolean;
  /**
   * Resolves to the result for the model. When the signal aborts, it ends within half a second, or
   * when a busy game answers. She must be able to continue later.
   */
  run(
    input: Record<string, unknown>,
    signal: AbortSignal,
  ): string | Sight | Promise<string | Sight>;
}

/** A companion's body in a game. Between two deeds it stays near the player, until `stand`. */
export interface Body {
  /** The game's rules for her prompt. They don't change during a session. */
  guide: string;
  tools: readonly Tool[];
  /**
   * Describes the current situation in a few short lines. Only the player is called
   * `preferred_name` there: see `guestName`. With `isForGuests`, it leaves out the places that she
   * knows.
   */
  scene(isForGuests?: boolean): string;
  /** Returns what she sees, for each thought. Without it, she sees only what a tool shows her. */
  glance?(): Promise<Sight | undefined>;
  /** Says a line to everybody, or whispers it to the one whom `heard` calls by this name. */
  say(line: string, whisperTo?: string): void;
  /**
   * Stops following the player until she is told or decides to come along. The returned function
   * follows again. With `isPaused`, she doesn't even go to bed with the player.
   */
  stand(isPaused?: boolean): () => void;
  /** Whether she waits where the player told her to. */
  isWaiting?(): boolean;
  /** Whether the player is away or out of sight. She then doesn't start anything by herself. */
  isAlone(): boolean;
  /** Returns where the player is, if she knows. It changes when they move. */
  playerPlace?(): readonly unknown[] | undefined;
  /** Whether guests are in the game, or the one whom `heard` calls by this name. */
  hasGuests(name?: string): boolean;
  /** Facts about the game for analytics, such as "mc_version". */
  facts?: Record<string, string>;
  /** What the game adds to her dashboard. */
  dashboard?(): Record<string, unknown>;
  leave(): Promise<void>;
}

export type Speaker = 'player' | 'companion' | 'stranger';

/** Thrown if a world is open but refuses her. */
export class TurnedAway extends CodedError {}

/** Why a companion left the game, or couldn't join. */
export interface End {
  error: string;
  message: string;
  endReason?: string;
  kickCode?: string;
}

/** The events that a body reports. */
export interface Senses {
  /** With `isWhisper`, the line isn't for everybody, and only the speaker may get the answer. */
  heard(speaker: Speaker, name: string, text: string, isWhisper?: boolean): void;
  /**
   * Makes her think "once" (at once) or "soon". With "later" it waits for her next thought. `task`
   * says what she should do about it.
   */
  noticed(what: string, when: 'once' | 'soon' | 'later', task?: string): void;
  /** Reports whether the connection is there. The body reconnects by itself. */
  connected(isThere: boolean): void;
  ended(end: End): void;
  /** Increases a counter in the session's report, such as "deaths". */
  count(what: string): void;
}

export interface Arrival {
  init: BotInit;
  /** Sends messages that only this game has, and marks the progress of joining. */
  program: Program;
  senses: Senses;
  /** Loads a library of the game's pack. `resolve` returns the path of a file in it. */
  load: { (library: string): unknown; resolve(file: string): string };
}

/** Joins a world. Rejects with a coded error if that fails. */
export type Join = (arrival: Arrival) => Promise<Body>;
