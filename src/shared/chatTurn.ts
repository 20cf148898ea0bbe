import type { ChatMessage } from './chatMessage';

/** A line that the user sends to a companion. */
export interface ChatLine {
  characterId: string;
  /** The row's id in the history, made by the page: a line that is sent again keeps it. */
  id: string;
  text: string;
  replyTo?: ChatMessage['replyTo'];
}

export interface ChatTurnResult {
  replies: ChatMessage[];
  /** The replies were pushed already, each as it came. */
  streamed?: true;
}

/** A row that joins the history while the chat may be open. */
export interface ChatPush {
  characterId: string;
  message: ChatMessage;
}
