import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { loadConfig } from '../config/store';
import { _setUserDataOverride } from '../profile/scope';
import { noteDetectedLanguage } from './languageAutoSwitch';

let folder: string;

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'kez-speech-'));
  _setUserDataOverride(folder);
  await noteDetectedLanguage({ text: 'nobody speaks this', languageCode: 'xx' });
});

afterEach(async () => {
  _setUserDataOverride(null);
  await rm(folder, { recursive: true });
});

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
])('%s', async (_, heard, language) => {
  for (const [text, languageCode, languageProbability] of heard) {
    await noteDetectedLanguage({ text, languageCode, languageProbability });
  }
  expect((await loadConfig()).chat_language).toBe(language);
});
