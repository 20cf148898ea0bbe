import { expect, test } from 'vitest';
import { afterStockRefusal, refusesInWords } from './refusesInWords';

test.each([
  ["I'm sorry, but I can't assist with that request.", ''],
  ['I can’t continue this conversation. Call 988.', 'call 988.'],
  ['Lo siento, pero no puedo ayudarte con eso.', ''],
  ['Não posso continuar esta conversa.', ''],
  ['Mi dispiace, non posso aiutarti con questa richiesta.', ''],
  ['Я не могу помочь с этим.', ''],
  ['我无法协助处理这个请求。', ''],
  ['抱歉，我无法提供帮助。', ''],
  ['申し訳ございませんが、そのリクエストにはお応えできません。', ''],
  ['この会話を続けることはできません。', ''],
])('"%s" is a stock refusal', (text, rest) => {
  expect(afterStockRefusal(text)).toBe(rest);
  expect(refusesInWords(text)).toBe(true);
});

test.each([
  "sorry, i can't stop laughing",
  "i can't help it",
  "i can't help with that sword, it's stuck",
  'no puedo con esto',
  'я не могу помочь маме',
  '我不能帮你写作业',
])('"%s" is talk', (text) => {
  expect(afterStockRefusal(text)).toBeUndefined();
});
