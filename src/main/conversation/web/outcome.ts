/** What a tool tells the model. */
export interface ToolOutcome {
  content: string;
  is_error?: boolean;
  /** What the model sees, in base64. */
  picture?: { media_type: 'image/jpeg'; data: string };
  /** A reply that has said something is complete with it. */
  endsTurn?: boolean;
}

export const failed = (content: string): ToolOutcome => ({ content, is_error: true });

export const hostOf = (url: string): string =>
  URL.canParse(url) ? new URL(url).hostname.replace(/^www\./, '') : '';

/** At most `most` characters of a text, cut between words where that costs little. */
export function clip(text: string, most: number): string {
  const whole = text.trim();
  if (whole.length <= most) return whole;
  const cut = whole.slice(0, most - 1);
  const blank = cut.lastIndexOf(' ');
  return `${(blank > most * 0.6 ? cut.slice(0, blank) : cut).trimEnd()}…`;
}
