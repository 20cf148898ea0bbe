import type { ChessResult, Colour } from './chess/state';
import type { DigestLine } from './games/botMessages';

/** One row of a companion's chat history. */
export interface ChatMessage {
  id: string;
  role: 'user' | 'companion' | 'system';
  text: string;
  /** Milliseconds. The parts of one reply follow each other by one. */
  ts: number;
  /** The line that the user quoted. */
  replyTo?: { role: 'user' | 'companion'; text: string };
  /** Spoken or heard on a call. */
  voice?: true;
  /** Written by the user during a call, or the answer to that. */
  typed?: true;
  /** Shown as a bubble on the desktop. */
  desktop?: true;
  /** What a system row reports. */
  event?: PlayedEvent | { kind: 'call'; durationMs: number };
  /** A recorded clip of the screen, with the companion's word on why. */
  clip?: { path: string; reason: string };
  /** The searches behind a companion's line. */
  lookup?: { queries: string[] };
}

/** Whether a row shows in the chat: what is spoken on a call or said on the desktop doesn't. */
export const isWritten = ({ voice, typed, desktop }: ChatMessage): boolean =>
  !desktop && (!voice || typed === true);

interface PlayedEvent {
  kind: 'play';
  /** An id or a display name. */
  game: string;
  durationMs: number;
  /** The end of what was said there, and not in the chat. */
  said?: DigestLine[];
  chess?: {
    moves: { san: string; uci: string }[];
    playerColor: Colour;
    result: ChessResult;
    aiElo: number;
  };
}

/** What the user has begun to write to a companion. */
export interface ChatDraft {
  text: string;
  replyTo: NonNullable<ChatMessage['replyTo']> | null;
}

/** What the home screen shows of a chat. */
export type ChatPreview = Pick<ChatMessage, 'role' | 'text' | 'ts' | 'event'>;
