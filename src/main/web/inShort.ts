/** The site's name without "www.", to show to people. */
export const hostOf = (url: string): string =>
  URL.canParse(url) ? new URL(url).hostname.replace(/^www\./, '') : '';

/** Cuts a text to `max` characters, between words if that loses little. */
export function clip(text: string, max: number): string {
  const trimmed = text.trim();
  if (trimmed.length <= max) return trimmed;
  const cut = trimmed.slice(0, max - 1);
  const blank = cut.lastIndexOf(' ');
  return `${(blank > max * 0.6 ? cut.slice(0, blank) : cut).trimEnd()}…`;
}
