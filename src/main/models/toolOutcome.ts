/** What a tool tells the model. */
export interface ToolOutcome {
  content: string;
  is_error?: boolean;
  /** What the model sees, in base64. */
  picture?: { media_type: 'image/jpeg'; data: string };
  /** A reply that has said something is complete with it. */
  endsTurn?: boolean;
  /** Nothing is left to be done, whether she has said anything or not. */
  isLast?: true;
}

export const failed = (content: string): ToolOutcome => ({ content, is_error: true });
