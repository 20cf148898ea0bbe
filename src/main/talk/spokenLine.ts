import { parseOthersLine } from './callLines';

/** "[laughs]", "[short pause]": how it is meant to sound. */
export const PERFORMANCE_TAG = /\[\s*[a-z]+(?:\s+[a-z]+){0,2}\s*\]/gi;

/** Stands for saying nothing, in whatever words a model puts it: "(stays quiet)", "*silence*". */
const SILENCE =
  /^\s*[([*]+\s*(?:nothing\b|(?:(?:stay|remain)(?:s|ing)?\s+(?:silent|quiet)|say(?:s|ing)?\s+nothing|no\s+(?:reply|response|comment)|nada|rien|niente)\b[^)\]]*|[^)\]]{0,12}(?:sil[eê]n[a-z]*|沉默|无言|沈黙|無言|침묵|조용|тишин|молч|ничего)[^)\]]*)\s*[)\]*.!]*\s*$/i;

/** A private note that slipped into what is said. */
const NOTE =
  /^\s*['"“‘(]*(?:(?:character|internal|mental|memory|private)\s+note|note\s+to\s+self)\b/i;

/** None of a line that begins like this is meant to be heard: a note, or words of somebody else. */
export const isPrivateLine = (line: string): boolean =>
  NOTE.test(line) || parseOthersLine(line) !== null;

/** Whether a whole line is for nobody's ears. */
export const isUnheard = (line: string): boolean => SILENCE.test(line) || isPrivateLine(line);

/** What works only in writing. */
export const WRITTEN_ONLY = [
  // Tags.
  /<\/?[a-z][\w-]{0,40}(?:\s[^<>]{0,120})?>/gi,
  // "*laughs softly*" where a sentence begins or ends, and not the stress in "she *knows* it".
  /(?<=^\s*|[^\p{L}\p{N},\s]\s*)\*(?!(?:always|this|yes)\b)[a-z]+s(?:\s[^*]*)?\*(?!\*)/gu,
  // Marks of headings, lists, stress and code.
  /^\s*(?:#+|[-•*])\s+|\*+(?=\S)|(?<=\S)\*+|`+|(?<![\p{L}\p{N}])_+(?=\S)|(?<=\S)_+(?![\p{L}\p{N}])/gu,
  // Emoji, with their skins and genders.
  /\p{Extended_Pictographic}(?:[\u{FE0F}\u{1F3FB}-\u{1F3FF}]|\u{200D}\p{Extended_Pictographic})*|\p{Regional_Indicator}{2}/gu,
];
