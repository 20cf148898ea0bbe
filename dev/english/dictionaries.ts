import { writeFile } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { execa } from 'execa';
import { z } from 'zod';
import type { Dictionary } from '#shared/i18n/dictionary';
import { UI_LANGUAGES } from '#shared/i18n/languages';
import { faultsOf } from './faults';

/** The languages that have a dictionary. */
export const LANGUAGES = UI_LANGUAGES.filter((language) => language !== 'en');
type Language = (typeof LANGUAGES)[number];

/** English texts with their translations into every language. */
const Texts = z.record(z.string(), z.record(z.enum(LANGUAGES), z.string()));

const alphabet = new Intl.Collator('en');

const fileOf = (language: Language) =>
  new URL(`../../src/shared/i18n/dictionaries/${language}.ts`, import.meta.url);

export async function readDictionary(language: Language): Promise<Dictionary> {
  return (await import(fileOf(language).href)).default;
}

/** Returns the first text that isn't in alphabetical order. */
export function misplacedText(dictionary: Dictionary): string | undefined {
  const texts = Object.keys(dictionary);
  return texts.find((text, i) => alphabet.compare(texts[i - 1] ?? text, text) > 0);
}

/** Adds texts to every dictionary, in order. Rejects and adds nothing if a translation is wrong. */
export async function addTexts(json: string): Promise<void> {
  const texts = Object.entries(Texts.parse(JSON.parse(json)));
  const faults = texts.flatMap(([english, translations]) =>
    LANGUAGES.flatMap((language) =>
      faultsOf(language, english, translations[language]).map(
        (fault) => `${language} ${JSON.stringify(english)} ${fault}`,
      ),
    ),
  );
  if (faults.length > 0) throw new Error(`No text was filed:\n${faults.join('\n')}`);

  for (const language of LANGUAGES) {
    const added = texts.map(([english, translations]) => [english, translations[language]]);
    const dictionary = { ...(await readDictionary(language)), ...Object.fromEntries(added) };
    await writeFile(fileOf(language), sourceOf(dictionary));
  }
  const files = LANGUAGES.map((language) => fileURLToPath(fileOf(language)));
  await execa('biome', ['format', '--write', ...files], { preferLocal: true });
}

function sourceOf(dictionary: Dictionary): string {
  const entries = Object.entries(dictionary)
    .sort(([a], [b]) => alphabet.compare(a, b))
    .map(([english, text]) => `  ${JSON.stringify(english)}: ${JSON.stringify(text)},\n`);
  return `import type { Dictionary } from '../dictionary';

export default {
  // In alphabetical order. \`npm run english add\` inserts new texts.
${entries.join('')}} satisfies Dictionary;
`;
}
