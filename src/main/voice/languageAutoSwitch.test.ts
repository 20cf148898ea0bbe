import { beforeEach, expect, test } from 'vitest';
import { loadConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { noteDetectedLanguage } from './languageAutoSwitch';

freshUserData();
// Reset the languages that were detected before.
beforeEach(() => noteDetectedLanguage({ text: 'nobody speaks this', languageCode: 'xx' }));

const long = 'long enough';

test.each<[what: string, heard: [text: string, code: string, probability?: number][], string?]>([
  ['once is not enough', [[long, 'ja', 0.9]]],
  [
    'twice in a row',
    [
      [long, 'ja', 0.9],
      [long, 'jpn'],
    ],
    'ja',
  ],
  [
    'an unsure one counts for nothing',
    [
      [long, 'ja'],
      [long, 'ko', 0.5],
      [long, 'ja'],
    ],
    'ja',
  ],
  [
    'a short one counts for nothing',
    [
      [long, 'ja'],
      [' はい、そう ', 'ja'],
    ],
  ],
  [
    'a language that nobody speaks here breaks the row',
    [
      [long, 'ja'],
      [long, 'de'],
      [long, 'ja'],
    ],
  ],
])('switches the language after two clear lines: %s', async (_, heard, language) => {
  for (const [text, languageCode, languageProbability] of heard) {
    await noteDetectedLanguage({ text, languageCode, languageProbability });
  }
  expect((await loadConfig()).chat_language).toBe(language);
});
