import { uiLocale } from '../../i18n/lang';

/** Titles of worlds have emoji, tags and versions around the name. */
const EMOJI =
  /\p{Extended_Pictographic}|\p{Regional_Indicator}|\p{Emoji_Modifier}|\u200D|\uFE0E|\uFE0F|\u20E3/gu;
const EDGES = /^[\s\-–—|:•·,~]+|[\s\-–—|:•·,~]+$/g;
const LEADING_TAG = /^\s*(\[[^\]]*\]|【[^】]*】|〔[^〕]*〕|\([^)]*\)|（[^）]*）|\{[^}]*\})/;
const TRAILING_TAG = /(\[[^\]]*\]|【[^】]*】|〔[^〕]*〕)\s*$/;
/** A last bracket without small letters is a version or an advertisement. */
const UPPERCASE_ENDING = /[(（]([^()（）\p{Ll}]*)[)）]\s*$/u;
const MAX_ROUNDS = 8;

/** Returns a world's name without emoji, tags and versions. */
export function cleanGameTitle(raw: string): string {
  let title = raw.replace(EMOJI, ' ');
  for (let round = 0; round < MAX_ROUNDS; round++) {
    const before = title;
    for (const noise of [EDGES, LEADING_TAG, TRAILING_TAG, UPPERCASE_ENDING]) {
      title = title.replace(noise, '');
    }
    if (title === before) break;
  }
  title = title.replace(EDGES, '').replace(/\s+/g, ' ');
  return /[\p{L}\p{N}]/u.test(title) ? title : raw.trim();
}

export const compactCount = (count: number): string =>
  new Intl.NumberFormat(uiLocale(), { notation: 'compact' }).format(count);

/** Returns a colour that is always the same for a name. */
export function hueOf(name: string): number {
  let hue = 0;
  for (let index = 0; index < name.length; index++) hue = (hue * 31 + name.charCodeAt(index)) % 360;
  return hue;
}
