/** What a tool tells the model. */
export interface ToolOutcome {
  content: string;
  is_error?: boolean;
  /** A picture for the model, in base64. */
  picture?: { media_type: 'image/jpeg'; data: string };
  /** The reply is complete after this tool, if it has said something. */
  endsTurn?: boolean;
  /** The reply is complete after this tool, even if it has said nothing. */
  isLast?: true;
}

export const failed = (content: string): ToolOutcome => ({ content, is_error: true });
