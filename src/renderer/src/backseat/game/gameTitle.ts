import { uiLocale } from '../../i18n/lang';

/** Titles shout, and hang flags and versions around the name. */
const EMOJI =
  /\p{Extended_Pictographic}|\p{Regional_Indicator}|\p{Emoji_Modifier}|\u200D|\uFE0E|\uFE0F|\u20E3/gu;
const EDGES = /^[\s\-–—|:•·,~]+|[\s\-–—|:•·,~]+$/g;
const LEADING_TAG = /^\s*(\[[^\]]*\]|【[^】]*】|〔[^〕]*〕|\([^)]*\)|（[^）]*）|\{[^}]*\})/;
const TRAILING_TAG = /(\[[^\]]*\]|【[^】]*】|〔[^〕]*〕)\s*$/;
/** Only what is written large is a version or a shout. */
const LOUD_ENDING = /[(（]([^()（）\p{Ll}]*)[)）]\s*$/u;
const MAX_ROUNDS = 8;

/** The name of a game without all that hangs around it. */
export function cleanGameTitle(raw: string): string {
  let title = raw.replace(EMOJI, ' ');
  for (let round = 0; round < MAX_ROUNDS; round++) {
    const before = title;
    for (const noise of [EDGES, LEADING_TAG, TRAILING_TAG, LOUD_ENDING]) {
      title = title.replace(noise, '');
    }
    if (title === before) break;
  }
  title = title.replace(EDGES, '').replace(/\s+/g, ' ');
  return /[\p{L}\p{N}]/u.test(title) ? title : raw.trim();
}

export const compactCount = (count: number): string =>
  new Intl.NumberFormat(uiLocale(), { notation: 'compact' }).format(count);

/** Each name has a colour of its own. */
export function hueOf(name: string): number {
  let hue = 0;
  for (let at = 0; at < name.length; at++) hue = (hue * 31 + name.charCodeAt(at)) % 360;
  return hue;
}
