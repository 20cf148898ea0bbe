import { expect, test } from 'vitest';
import type { ChatLanguage } from '#shared/chatLanguage';
import { ttsContextFor } from './context';
import { detectSpokenLanguage, ttsLanguageForText } from './language';
import { speechTextFor } from './text';

test.each<[string, string, ChatLanguage?]>([
  ['lol idk tbh', "Haha I don't know to be honest."],
  ['ok smh', 'Ok.'],
  ['[laughs] hello. world  , RN', 'Hello. World, right now.'],
  ['he said "hi." then left 2', 'He said "hi." Then left 2.'],
  ['so? 👋', 'So? 👋'],
  ['[laughs]', ''],
  ['That is great[laughs]', 'That is great.'],
  ['lol', 'Lol.', 'fr'],
  ['a constructor', 'A constructor.'],
  ['xswl，你太搞笑了hhh', '笑死我了，你太搞笑了哈哈。', 'zh'],
  ['それはないw', 'それはない。', 'ja'],
  ['спс, кст я дома', 'Спасибо, кстати я дома.', 'ru'],
  ['vc vem? eu tb', 'Você vem? Eu também.', 'pt'],
  ['tqm', 'Te quiero mucho.', 'es'],
  ['мод весит 40 МБ', 'Мод весит 40 МБ.', 'ru'],
  ['meu HD tem 2 TB', 'Meu HD tem 2 TB.', 'pt'],
  ['mi disco tiene 2 tb', 'Mi disco tiene 2 tb.', 'es'],
  ['Wキーで前に進むよ', 'Wキーで前に進むよ。', 'ja'],
  ['我在 233, 64 那边等你', '我在 233, 64 那边等你。', 'zh'],
  ['cmq nn lo so', 'Comunque non lo so.', 'it'],
  ['わかった', 'わかった。', 'ja'],
  ['「いいね！」', '「いいね！」', 'ja'],
  ['"いいね！"', '"いいね！"', 'ja'],
])('the line %s is spoken as %s', (line, spoken, language = 'en') => {
  expect(speechTextFor(line, language)).toBe(spoken);
});

test.each<[text: string, conversation: ChatLanguage, all: ChatLanguage, single: ChatLanguage]>([
  ['你好', 'en', 'zh', 'zh'],
  ['你好', 'ja', 'ja', 'zh'],
  ['日本語の本', 'en', 'ja', 'en'],
  ['안녕하세요 there', 'en', 'ko', 'en'],
  ['I like the word 你好 very much', 'en', 'en', 'en'],
  ['There is a word for it that nobody knows: 图书馆', 'en', 'en', 'zh'],
  ['123', 'fr', 'fr', 'fr'],
])('finds the language of "%s" in a conversation in %s', (text, conversation, all, single) => {
  expect(ttsLanguageForText(text, conversation)).toBe(all);
  expect(detectSpokenLanguage(text, conversation)).toBe(single);
});

test('the voice service gets the text around a line as context', () => {
  expect(ttsContextFor('Too short', 'en', '', true)).toEqual({});
  expect(ttsContextFor('Long enough', 'it', 'x'.repeat(600), true)).toEqual({
    previous_text: 'x'.repeat(500),
    next_text: expect.stringMatching(/^ comunque/),
  });
});
