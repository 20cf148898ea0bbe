import { fold } from './fold';
import type { UiLanguage } from './i18n/languages';

/** Short words before a name that nobody is called by. */
const TITLES: Readonly<Record<UiLanguage, string>> = {
  en: 'the a an my old big mr mrs ms dr sir st',
  zh: '老 小 阿 大',
  ja: 'ザ ミス 故',
  ru: 'г д-р дед дон сэр мс мр',
  'pt-BR': 'o a os as seu dom tia tio sr sra dr dra são',
  es: 'el la los las don sor tía tío sr sra dr dra san',
  it: 'il lo la i gli le don fra zia zio sig dr san',
};
const ALL_TITLES = new Set(Object.values(TITLES).flatMap((titles) => titles.split(' ')));

/** Returns what people call somebody: "Mira" for "Mira Vale", but not "The" for "The Archivist". */
export function callName(name: string): string {
  const [first = '', ...others] = name.trim().split(/\s+/);
  const isTitle = first.length < 2 || ALL_TITLES.has(first.toLowerCase().replace(/\.$/, ''));
  return others.length > 0 && isTitle ? name.trim() : first;
}

/** Letters of scripts without spaces between words, and Korean, where names have endings. */
const UNSPACED =
  '[\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}\\p{Script=Hangul}\\p{Script=Thai}ー]';
const LETTER = '[\\p{L}\\p{M}]';
/** A letter that continues the word before it. */
export const SPACED_LETTER = `(?!${UNSPACED})${LETTER}`;

/** Returns all names that people use for somebody, from the full name to the given name. */
function callNames(name: string): string[] {
  if (!new RegExp(`^${UNSPACED}`, 'u').test(name)) return [name, callName(name)];
  const words = name.split(/\s+/).filter((word) => word.length > 1 && !ALL_TITLES.has(word));
  // "小明" for "王小明"
  const given = /(?<=^\p{Script=Han}{1,2})\p{Script=Han}{2}$/u.exec(name)?.[0];
  return [name, callName(name), ...words, ...(given ? [given] : [])];
}

/** Returns a pattern for one of these names, in folded text. */
function patternFor(name: string): string | undefined {
  const called = fold(name).trim();
  if (!called) return undefined;
  const isUnspaced = called.length > 1 && new RegExp(UNSPACED, 'u').test(called);
  const escaped = called.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&');
  // Skip "Jo" in "enjoy". A name of one Chinese character is part of many words.
  const neighbour = called.length > 1 ? SPACED_LETTER : LETTER;
  return isUnspaced ? escaped : `(?<!${neighbour})${escaped}(?!${neighbour})`;
}

const anyOf = (names: readonly string[]) =>
  new RegExp(
    names
      .flatMap((name) => callNames(name.trim()))
      .flatMap((name) => patternFor(name) ?? [])
      .join('|') || '(?!)',
    'gu',
  );

/** Whether a line calls somebody by one of these names. */
export const calls = (line: string, ...names: readonly string[]): boolean =>
  anyOf(names).test(fold(line));

/** Returns a folded line without these names. */
export const withoutNames = (line: string, names: readonly string[]): string =>
  fold(line).replace(anyOf(names), ' ');
