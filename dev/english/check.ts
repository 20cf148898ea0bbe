import { UI_LANGUAGES, type UiLanguage } from '#shared/i18n/languages';
import { faultsOf } from './faults';
import { texts, unmarked } from './texts';

// Holds every dictionary to the English texts of the program. With "list" it prints these, each with
// the files that ask for it; with a language, as in "list ja", only those that it lacks.

const [order, only] = process.argv.slice(2);
const languages = UI_LANGUAGES.filter((language) => language !== 'en');

async function read(language: Exclude<UiLanguage, 'en'>): Promise<Record<string, string>> {
  const file = new URL(`../../src/shared/i18n/dictionaries/${language}.ts`, import.meta.url);
  return (await import(file.href)).default;
}

/** A proper name is the same in every language. */
const isName = (text: string) =>
  /^(?:Anthropic|OpenAI|DeepSeek|Google Gemini|Grok \(xAI\)|OpenRouter|Mistral|Together|Groq|Fireworks|Cerebras|Perplexity)$/.test(
    text,
  );

if (order === 'list') {
  const language = languages.find((one) => one === only);
  const known = language ? await read(language) : {};
  for (const [text, files] of texts) {
    if (!Object.hasOwn(known, text) && !isName(text)) console.log(JSON.stringify([text, ...files]));
  }
} else {
  const faults = unmarked.map(
    (place) => `no msg('…') marks the texts that reach the translator: ${place}`,
  );
  for (const language of languages) {
    const dictionary = await read(language);
    for (const text of texts.keys()) {
      if (!Object.hasOwn(dictionary, text) && !isName(text))
        faults.push(`${language} lacks ${JSON.stringify(text)}`);
    }
    for (const [english, text] of Object.entries(dictionary)) {
      const found = texts.has(english)
        ? faultsOf(language, english, text)
        : ['is asked for by nobody'];
      for (const fault of found) faults.push(`${language} ${JSON.stringify(english)} ${fault}`);
    }
  }
  for (const fault of faults) console.error(fault);
  console.log(`${texts.size} texts in ${languages.length} languages, ${faults.length} faults`);
  process.exitCode = faults.length > 0 ? 1 : 0;
}
