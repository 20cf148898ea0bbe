import type { UiLanguage } from '#shared/i18n/languages';
import { uiLocaleTag } from '#shared/i18n/languages';
import { TERMS } from './terms';

type Language = Exclude<UiLanguage, 'en'>;

const PLURAL = /\{\s*(\w+)\s*,\s*plural\s*,/g;
const FORM = /(zero|one|two|few|many|other|=\d+)\s*\{/g;

/**
 * Returns the plural forms of a language. Leaves out the one for Portuguese millions, which nobody
 * writes.
 */
const categoriesOf = (language: Language): string[] => {
  const { pluralCategories } = new Intl.PluralRules(uiLocaleTag(language)).resolvedOptions();
  const isRoman = ['pt-BR', 'es', 'it'].includes(language);
  return pluralCategories.filter((category) => !(isRoman && category === 'many'));
};

/** Returns the names of the placeholders in a text. */
function placeholdersOf(text: string): Set<string> {
  const heads = countsOf(text);
  const plain = [...text.matchAll(/\{(\w+)\}/g)].map(([, name = '']) => name);
  return new Set([...heads, ...plain]);
}

const countsOf = (text: string) => [...text.matchAll(PLURAL)].map(([, name = '']) => name);

const edge = (text: string) => [/^\s*/.exec(text)?.[0], /\s*$/.exec(text)?.[0]].join('|');
const isNote = (text: string) => /^\[.*\]$/.test(text);

/** Returns what is wrong with a translation. */
export function faultsOf(language: Language, english: string, text: string): string[] {
  const faults: string[] = [];
  if (text.trim() === '') return ['is empty'];
  const [required, used] = [placeholdersOf(english), placeholdersOf(text)];
  const hasOneForm = categoriesOf(language).length < 2;
  // Translations may omit the English article, and a count that only selects a form.
  const omissible = hasOneForm && !english.includes('#') ? ['a', ...countsOf(english)] : ['a'];
  for (const name of required) {
    if (!omissible.includes(name) && !used.has(name)) faults.push(`lacks {${name}}`);
  }
  for (const name of used)
    if (!required.has(name)) faults.push(`has {${name}}, which nobody fills`);
  if (edge(english) !== edge(text)) faults.push('begins or ends with other blanks');
  if (isNote(english) !== isNote(text)) faults.push('lost or won its square brackets');
  if (/\bthe the\b| {2}/.test(text)) faults.push('has two blanks');

  if (PLURAL.test(text)) {
    const known = categoriesOf(language);
    const forms = [...text.matchAll(FORM)].map(([, form = '']) => form);
    if (hasOneForm && !forms.some((form) => form.startsWith('=')))
      faults.push('counts, where the language has one form');
    const missing = known.filter((form) => !forms.includes(form));
    const extra = forms.filter((form) => !form.startsWith('=') && !known.includes(form));
    if (missing.length > 0) faults.push(`lacks the plural form ${missing.join(', ')}`);
    if (extra.length > 0) faults.push(`has the plural form ${extra.join(', ')}`);
  }
  PLURAL.lastIndex = 0;

  const lowerCase = text.toLowerCase();
  for (const [term, words] of TERMS) {
    const stems = [words[language]].flat();
    if (!term.test(english) || stems.some((stem) => lowerCase.includes(stem.toLowerCase())))
      continue;
    faults.push(`calls it something else than ${stems.join(' or ')}`);
  }
  return faults;
}
