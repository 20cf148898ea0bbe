import { decodeEntities } from '../service/entities';
import { isUnheard, WRITTEN_ONLY } from './spokenLine';
import { PERFORMANCE_TAGS } from './stageDirections';

export type Punctuation = 'casual' | 'deliberate';
/** How a reply is written: with the companion's punctuation, or as spoken on a call. */
export type Style = Punctuation | 'spoken';

/** Parts of a line that aren't for the player. */
const HIDDEN_PARTS = [
  ...PERFORMANCE_TAGS,
  // Copied from the prompt: the stamp of the player's lines, and the marker for no answer.
  /\[\d\d? [a-z]{3}(?: \d{4},)? \d\d:\d\d\]/gi,
  /[(（]\s*(?:silence|沉默|沈黙)\s*[)）]/gi,
  // Models without tools write the call as text, and the note is private.
  /\bremember\(\s*(?:text\s*[:=]\s*)?["'“{].*/,
];

/** Marks a removed part, so that a comma after it can move up to the word before. */
const GAP = '\0';

/** "[the recipe](https://example.com/r)" */
const LINK = /!?\[([^\]]+)\]\((https?:[^\s()]+(?:\([^\s()]*\)[^\s()]*)*)(?:\s[^()]*)?\)/g;
/** Characters without a shape. Others, such as emoji, need them. */
const INVISIBLE = /[\s\u{200B}-\u{200D}\u{2060}\u{FEFF}]/gu;

/** Returns a line as plain text, unless it has code. */
const withoutHtml = (line: string): string =>
  line.includes('`') ? line : line.replace(/<br\s*\/?>/gi, ' ').replace(/&#?\w+;/g, decodeEntities);

/** Returns a line as the chat shows it, or `''` if nothing is left to show. */
export function toBubble(line: string, style: Style): string {
  const isSpoken = style === 'spoken';
  const written = withoutHtml(line).replace(LINK, (_, words, address) =>
    isSpoken || words === address ? words : `${words} (${address})`,
  );
  if (isSpoken && isUnheard(written)) return '';
  const hiddenParts = isSpoken ? [...HIDDEN_PARTS, ...WRITTEN_ONLY] : HIDDEN_PARTS;
  const text = hiddenParts
    .reduce((rest, part) => rest.replace(part, GAP), written)
    .replace(/\s*\0[\s\0]*(?=[,.!?;:…]+(?:\s|$))/g, '')
    .replaceAll(GAP, '')
    .replace(/\s+/g, ' ')
    .trim();
  if (!text.replace(INVISIBLE, '')) return '';
  const [indentation = ''] = /^(?:\t| {2})\s*/.exec(written) ?? [];
  return indentation + (style === 'casual' ? text.replace(/(?<![.。])[.。]$/, '') : text);
}
