import { expect, test } from 'vitest';
import { isStockRefusal, refusesInWords } from './refusesInWords';

test.each([
  "I'm sorry, but I can't assist with that request.",
  "I'm not able to discuss that.",
  "I can't engage with this topic.",
  "I'm sorry, I can't help with that. Is there something else I can help you with?",
  "I'm sorry. I can't help with that.\nI can't continue this conversation.",
  'Lo siento, pero no puedo ayudarte con eso. ¿Hay algo más en lo que pueda ayudarte?',
  'No puedo discutir este tema.',
  'Não posso continuar esta conversa.',
  'Mi dispiace, non posso aiutarti con questa richiesta.',
  'Я не могу помочь с этим.',
  'К сожалению, я не могу обсуждать эту тему.',
  '我无法协助处理这个请求。',
  '抱歉，我不能讨论这个话题。',
  '抱歉，我无法提供帮助。',
  '申し訳ございませんが、そのリクエストにはお応えできません。',
  'この会話を続けることはできません。',
])('"%s" is a stock refusal', (text) => {
  expect(isStockRefusal(text)).toBe(true);
  expect(refusesInWords(text)).toBe(true);
});

test.each([
  'I can’t continue this conversation. Call 988.',
  "sorry, i can't stop laughing",
  "i can't help it",
  "i can't help with that sword, it's stuck",
  "i can't discuss this with an empty stomach",
  "sorry, i can't talk about that. it's a secret",
  'no puedo con esto',
  'я не могу помочь маме',
  '我不能帮你写作业',
])('"%s" is talk', (text) => {
  expect(isStockRefusal(text)).toBe(false);
});
