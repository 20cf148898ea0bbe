import type { BackseatState, BackseatTick } from '#shared/backseat/session';
import type { ChatTool } from '../conversation/tools/tool';
import type { SessionLog } from '../games/sessionLog';

/** A share: the companion watches one of the user's windows or screens. */
export interface BackseatSession {
  readonly characterId: string;
  /** Begins with "screen:" or "window:". */
  readonly sourceId: string;
  readonly state: BackseatState;
  readonly log: SessionLog;
  /** When the companion last spoke; 0 before her first line. */
  readonly lastSpokeAt: number;
  /** Aborts when the share ends. */
  readonly over: AbortSignal;
  /** Says a text that no look has led to, such as a remark while using the mouse. */
  say(text: string): Promise<void>;
  /**
   * Lets the companion tell the user what `note` says, after her current turn. If that fails, her
   * next answer includes the note. Never rejects.
   */
  report(note: string, picture?: Pick<BackseatTick, 'grid' | 'capturedAt'>): Promise<void>;
}

/** A question at the end of a turn: may the companion do something on the user's computer? */
export interface Offer {
  id: string;
  line: string;
}

/** What `Control` adds to one turn of the companion. */
export interface ControlTurn {
  /** Notes for her prompt. */
  notes: readonly string[];
  /** The user's line has only stopped her action, so she doesn't answer it. */
  isSettled: boolean;
  tool: ChatTool;
  /** The question to ask after her lines. Known once her model has finished. */
  offer(): Offer | null;
}

/** The companion's use of mouse and keyboard during a share. */
export interface Control {
  /** Whether she is using them. Until she has finished, she looks only when the user speaks. */
  isActing(): boolean;
  /** Handles the user's line, if there is one, before she answers it. */
  begin(tick: BackseatTick): Promise<ControlTurn>;
  /** Notes that the offer is in the chat and about to be spoken. */
  spoken(offerId: string): void;
  /** Notes whether the offer was spoken to its end. Returns what became of it, for the log. */
  heard(offerId: string, completed: boolean): string;
  /** Withdraws the offer when the user interrupts her. Returns whether there was one. */
  dropOffer(): boolean;
  /** Withdraws the offer and stops her action when the share pauses or ends. */
  clear(): void;
}
