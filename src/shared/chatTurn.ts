import type { ChatMessage } from './chatMessage';

/** A line that the user sends to a companion. */
export interface ChatLine {
  characterId: string;
  /** The row's id in the history, made by the page: a line that is sent again keeps it. */
  id: string;
  text: string;
  replyTo?: ChatMessage['replyTo'];
  /** On a call: the other companions there. A written line has none. */
  voicePeers?: string[];
  /** On a call: the user wrote it, and didn't say it. */
  typed?: true;
  /** On a call: what she was saying when the user's voice cut her off. */
  interrupted?: { line: string };
}

export interface ChatTurnResult {
  replies: ChatMessage[];
  /** The replies were pushed already, each as it came. */
  streamed?: true;
  /** She hangs up the call that the line was said on. */
  endCall?: true;
  /** A game that she plays has taken the line, and may answer it there. */
  routed?: true;
}

/** Where a spoken line stands in what its companion says, for the voice to carry on. */
export interface SpeechContext {
  /** What she said just before. */
  prev?: string;
  /** She goes on after it. */
  more?: boolean;
  /** A remark on the shared screen that nobody asked for: it waits until people there pause. */
  isRemark?: true;
  /** When she saw what she speaks of. By the time of her turn it may have gone. */
  ambientCapturedAt?: number;
  /** A question of hers counts once it was heard to its end: the page reports it by this. */
  confirmId?: string;
}

/** A row that joins the history while the chat may be open. */
export interface ChatPush {
  characterId: string;
  message: ChatMessage;
  /** Of a companion's line on a call. */
  speech?: SpeechContext;
  /** Of such a line too: the id of what she speaks up to, or "greeting". */
  answers?: string;
}

/** What a companion's first words on a call answer. */
export const GREETING = 'greeting';
