import type { BackseatState, BackseatTick } from '#shared/backseat/session';
import type { ChatTool } from '../conversation/tools/tool';
import type { SessionLog } from '../games/sessionLog';

/** A companion watches a window or a screen of the user's. */
export interface BackseatSession {
  readonly characterId: string;
  /** Begins with "screen:" or "window:". */
  readonly sourceId: string;
  readonly state: BackseatState;
  readonly log: SessionLog;
  /** When she last said something; 0 before that. */
  readonly lastSpokeAt: number;
  /** Ends with the share. */
  readonly over: AbortSignal;
  /** Says a text of hers that came from elsewhere, as from what she does with the mouse. */
  say(text: string): Promise<void>;
  /**
   * Has her tell the user what `note` says, once she is done with what she says now. If that is cut
   * short, her next answer has the note. Never rejects.
   */
  report(note: string, picture?: Pick<BackseatTick, 'grid' | 'capturedAt'>): Promise<void>;
}

/** A question that she ends her turn with. */
export interface Offer {
  id: string;
  line: string;
}

/** One turn of hers, as far as her hands are concerned. */
export interface ControlTurn {
  /** What she is told of them, each a note of its own. */
  notes: readonly string[];
  /** The user's words were meant for her hands alone: she says nothing to them. */
  isSettled: boolean;
  tool: ChatTool;
  /** What she asks after all that she says; known once her model is done. */
  offer(): Offer | null;
}

/** What she may do with the user's mouse and keyboard during a share. */
export interface Control {
  /** She is at it: until she is done, she looks up only when the user speaks. */
  isActing(): boolean;
  /** Hears the user's words, if any, before she answers them. */
  begin(tick: BackseatTick): Promise<ControlTurn>;
  /** The offer stands in the chat, and is on its way to the user's ears. */
  spoken(offerId: string): void;
  /** It was said to its end, or cut off; what has become of it, for the log. */
  heard(offerId: string, completed: boolean): string;
  /** The user talks over her; whether there was an offer to forget. */
  dropOffer(): boolean;
  /** The share pauses, or is over: she forgets what she offered. */
  clear(): void;
}
