import { isUnheard, PERFORMANCE_TAG, WRITTEN_ONLY } from './spokenLine';

export type Punctuation = 'casual' | 'deliberate';
/** How a reply is put: written in the companion's manner, or said on a call. */
export type Style = Punctuation | 'spoken';

/** What a line may hold that nobody says. In writing, "list[i]" names a place. */
const NOT_SAID = [
  new RegExp(`(?<![\\w\\])])${PERFORMANCE_TAG.source}`, 'gi'),
  // Copied from the prompt: the stamp of the player's lines, and the marker for no answer.
  /\[\d\d? [a-z]{3} \d\d:\d\d\]/gi,
  /\(silence\)/gi,
  // Models without tools write the call down, and the note is private.
  /\bremember\(\s*(?:text\s*[:=]\s*)?["'“{].*/,
];

/** Stands where something was taken out: the next comma moves up to the word before. */
const GAP = '\0';

/** A line as its bubble shows it; empty when it held nothing to show. */
export function toBubble(written: string, style: Style): string {
  const isSpoken = style === 'spoken';
  if (isSpoken && isUnheard(written)) return '';
  const left = isSpoken ? [PERFORMANCE_TAG, ...NOT_SAID, ...WRITTEN_ONLY] : NOT_SAID;
  const text = left
    .reduce((said, part) => said.replace(part, GAP), written)
    .replace(/\s*\0[\s\0]*(?=[,.!?;:…]+(?:\s|$))/g, '')
    .replaceAll(GAP, '')
    .replace(/\s+/g, ' ')
    .trim();
  if (!text) return '';
  const [indentation = ''] = /^(?:\t| {2})\s*/.exec(written) ?? [];
  return indentation + (style === 'casual' ? text.replace(/(?<![.。])[.。]$/, '') : text);
}
