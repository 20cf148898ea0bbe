import type { ChessResult, Colour } from './chess/state';
import type { DigestLine } from './games/botMessages';

/** A row of a companion's chat history. */
export interface ChatMessage {
  id: string;
  role: 'user' | 'companion' | 'system';
  text: string;
  /** In milliseconds. The parts of one reply are one millisecond apart. */
  ts: number;
  /** The line that the user quoted. */
  replyTo?: { role: 'user' | 'companion'; text: string };
  /** Whether it was spoken on a call. */
  voice?: true;
  /** Whether the user typed it during a call, or it answers such a line. */
  typed?: true;
  /** Whether it was shown as a bubble on the desktop. */
  desktop?: true;
  /** Whether a game took it. The companion answers there, not in the chat. */
  inGame?: true;
  /** Whether the AI service didn't let the companion answer it. Prompts then leave out its text. */
  declined?: true;
  /** What a system row reports. */
  event?: PlayedEvent | { kind: 'call'; durationMs: number };
  /** A recorded clip of the screen, and why the companion saved it. */
  clip?: { path: string; reason: string };
  /** The searches behind a companion's line. */
  lookup?: { queries: string[] };
}

/** Whether the chat shows this row. Lines from calls and from the desktop are hidden. */
export const isWritten = ({ voice, typed, desktop }: ChatMessage): boolean =>
  !desktop && (!voice || typed === true);

interface PlayedEvent {
  kind: 'play';
  /** A game's id or its display name. */
  game: string;
  durationMs: number;
  /** The last lines from the game that aren't in the chat. */
  said?: DigestLine[];
  chess?: {
    moves: { san: string; uci: string }[];
    playerColor: Colour;
    result: ChessResult;
    aiElo: number;
  };
}

/** The part of a row that the home screen shows. */
export type ChatPreview = Pick<ChatMessage, 'role' | 'text' | 'ts' | 'event' | 'inGame'>;
