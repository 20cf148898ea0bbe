import type { ChatMessage } from './chatMessage';

/** A line that the user sends to a companion. */
export interface ChatLine {
  characterId: string;
  /** The row's id in the history, chosen by the page. A repeated attempt keeps it. */
  id: string;
  text: string;
  replyTo?: ChatMessage['replyTo'];
  /** On a call: the other companions there. Missing on typed lines. */
  voicePeers?: string[];
  /** On a call: whether the user typed it. */
  typed?: true;
  /** On a call: whether no companion has answered, so that this one may not stay silent. */
  isUnanswered?: true;
  /** On a call: the companion's line that the user interrupted. */
  interrupted?: { line: string };
}

export interface ChatTurnResult {
  replies: ChatMessage[];
  /** Whether the replies have already been pushed one by one. */
  streamed?: true;
  endCall?: true;
  /** Whether a game took the line. The companion may then answer there. */
  routed?: true;
}

/** The context of a spoken line, for a natural voice and the right moment. */
export interface SpeechContext {
  /** The companion's previous words. */
  prev?: string;
  /** Whether more lines follow. */
  more?: boolean;
  /**
   * Whether it is an unasked remark on the shared screen. It then waits for a pause in its sound.
   */
  isRemark?: true;
  /** When the picture behind the remark was captured. An old remark may be dropped. */
  ambientCapturedAt?: number;
  /** The id with which the page reports that a question was heard to its end. */
  confirmId?: string;
}

/** A new row for an open chat. */
export interface ChatPush {
  characterId: string;
  message: ChatMessage;
  /** For a companion's line on a call. */
  speech?: SpeechContext;
  /** For such a line too: the id of the line that it answers, or `GREETING`. */
  answers?: string;
}

/** The value of `answers` for a companion's first words on a call. */
export const GREETING = 'greeting';
