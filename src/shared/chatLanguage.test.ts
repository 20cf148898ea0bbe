import { expect, test } from 'vitest';
import { detectedToChatLanguage, spokenLanguage, userChatLanguage } from './chatLanguage';

test.each([
  ['jpn', 'ja'],
  ['cmn_Hans', 'zh'],
  ['PT-br', 'pt'],
  ['de', null],
  [undefined, null],
])('the detected code %s is the chat language %s', (code, language) => {
  expect(detectedToChatLanguage(code)).toBe(language);
});

test('companions speak the chosen language, else that of the interface', () => {
  expect(userChatLanguage({ chat_language: 'ko', ui_language: 'pt-BR' })).toBe('ko');
  expect(userChatLanguage({ ui_language: 'pt-BR' })).toBe('pt');
  expect(userChatLanguage({})).toBe('en');
});

test.each([
  { system_language: 'de-AT', speaks: 'de' },
  { system_language: 'en-GB', speaks: 'en' },
  { system_language: 'de', ui_language: 'es', speaks: 'es' },
  { system_language: 'de', chat_language: 'en', speaks: 'en' },
  // Russians can choose a Russian interface, so an English one is their choice.
  { system_language: 'ru', ui_language: 'en', speaks: 'en' },
] as const)(
  'with $system_language as the system’s language, the user speaks $speaks',
  (settings) => {
    expect(spokenLanguage(settings)).toBe(settings.speaks);
  },
);
