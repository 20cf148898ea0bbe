import { parseOthersLine } from './callLines';
import { STAGE_DIRECTIONS } from './stageDirections';

/** Matches a line that only says that the companion is silent, such as "(stays quiet)". */
const SILENCE =
  /^\s*[([*（]+\s*(?:nothing\b|(?:(?:stay|remain)(?:s|ing)?\s+(?:silent|quiet)|say(?:s|ing)?\s+nothing|no\s+(?:reply|response|comment)|nada|rien|niente)\b[^)\]）]*|[^)\]）]{0,12}(?:sil[eê]n[a-z]*|沉默|无言|沈黙|無言|침묵|조용|тишин|молч|ничего)[^)\]）]*)\s*[)\]*.!）。]*\s*$/i;

/** Matches a private note that slipped into what is said. */
const NOTE =
  /^\s*['"“‘(（「]*(?:(?:(?:character|internal|mental|memory|private)\s+note|note\s+to\s+self)\b|(?:内心|角色|私人|内部)(?:备注|笔记)|(?:内部|自分用の?|個人的な)メモ|(?:заметка|запись) (?:для себя|персонажа)|(?:личная|внутренняя) заметка|nota (?:mental|interna|privata|privada|pessoal|personale|para m[ií]m?|per me)(?!\p{L}))/iu;

/** Whether a line begins as a private note or as the words of another companion. */
export const isPrivateLine = (line: string): boolean =>
  NOTE.test(line) || parseOthersLine(line) !== null;

/** Whether nobody is meant to hear a whole line. */
export const isUnheard = (line: string): boolean => SILENCE.test(line) || isPrivateLine(line);

/** Parts of a text that work only in writing. */
export const WRITTEN_ONLY = [
  // Tags.
  /<\/?[a-z][\w-]{0,40}(?:\s[^<>]{0,120})?>/gi,
  ...STAGE_DIRECTIONS,
  // Marks of headings, lists, emphasis and code.
  /^\s*(?:#+|[-•*])\s+|\*+(?=\S)|(?<=\S)\*+|`+|(?<![\p{L}\p{N}])_+(?=\S)|(?<=\S)_+(?![\p{L}\p{N}])/gu,
  // Emoji, with their skin tones and genders.
  /\p{Extended_Pictographic}(?:[\u{FE0F}\u{1F3FB}-\u{1F3FF}]|\u{200D}\p{Extended_Pictographic})*|\p{Regional_Indicator}{2}/gu,
];
