import { expect, test } from 'vitest';
import { detectedToChatLanguage, userChatLanguage } from './chatLanguage';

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
