import { expect, test } from 'vitest';
import { toBubble } from './bubble';

test.each([
  ['see you.', 'see you'],
  ['hmm...', 'hmm...'],
  ['いいね。またね。', 'いいね。またね'],
  ['really?', 'really?'],
  ["[laughs] that's great [sighs] , you know", "that's great, you know"],
  ['haha :) ça va ? [smiles] ;)', 'haha :) ça va ? ;)'],
  ['    return list[i];', '    return list[i];'],
  ['[happy]', ''],
  ['[笑] 太好了', '太好了'],
  ['すごい！[笑]', 'すごい！'],
  ['[смеётся] да ладно', 'да ладно'],
  ['[suspira] não sei', 'não sei'],
  ['[sonríe] hola', 'hola'],
  ['[ride piano] ciao', 'ciao'],
  ['[3 Jul 10:35] hey you', 'hey you'],
  ['[3 Jul 2027, 10:35] hey you', 'hey you'],
  ['(silence)', ''],
  ['（沈黙）', ''],
  [
    'I found [the recipe](https://example.com/r_(1)) for you',
    'I found the recipe (https://example.com/r_(1)) for you',
  ],
  ['\u200B', ''],
  ['it&#39;s you &amp; me<br>ok &co;', "it's you & me ok &co;"],
  ['write `&amp;` and `<br>`', 'write `&amp;` and `<br>`'],
  ['https://a.example/?b=1&copy=2', 'https://a.example/?b=1&copy=2'],
  ['aw, cute. remember("Sam has a dog")', 'aw, cute'],
  ['I said remember(me) ok', 'I said remember(me) ok'],
  ['press [E] to open your inventory', 'press [E] to open your inventory'],
  ['[Shift] sneaks. [Space] jumps', '[Shift] sneaks. [Space] jumps'],
  ['[Settings] is there. [Laughs] see?', '[Settings] is there. see?'],
  ['[設定]を開いて', '[設定]を開いて'],
  ['нажми [пробел], чтобы прыгнуть', 'нажми [пробел], чтобы прыгнуть'],
  ['点击[开始游戏]就行', '点击[开始游戏]就行'],
  ['pick [Default] there. [softly] see?', 'pick [Default] there. see?'],
  ['[happy][very slowly] so [laughs softly] it is grid[row][col]', 'so it is grid[row][col]'],
  ['[see the four words]', '[see the four words]'],
])('%j becomes the bubble %j', (line, bubble) => {
  expect(toBubble(line, 'casual')).toBe(bubble);
});

test.each([
  ['Ana! **Harbour office** 🌸 *waves* How did it go?', 'Ana! Harbour office How did it go?'],
  ['*laughs softly* No way.', 'No way.'],
  ["I *love* it, and she *knows* it. It's 5 * 3.", "I love it, and she knows it. It's 5 * 3."],
  ['So good 😅❤️👍🏽!', 'So good!'],
  ['- the `blue` ones', 'the blue ones'],
  ['👩‍🚀', ''],
  ['Hey, you! (Laughs softly) *leaning closer* tell me.', 'Hey, you! tell me.'],
  ['I *really do mean* it, he always *laughs*.', 'I really do mean it, he always laughs.'],
  ['*Smile* for me!', 'Smile for me!'],
  ['I have bread (two loaves).', 'I have bread (two loaves).'],
  ['*gracias* por todo', 'gracias por todo'],
  ['*Vamos* a casa! *vamos a jugar*', 'Vamos a casa! vamos a jugar'],
  ['(stays quiet)', ''],
  ['（沉默）。', ''],
  ['内心备注：他喜欢猫', ''],
  ['自分用メモ：猫が好き', ''],
  ['Заметка для себя: любит кошек', ''],
  ['Nota mental: gosta de gatos', ''],
  ['Nota para mí: le gustan los gatos', ''],
  ['Nota per me: ama i gatti', ''],
  ['Nota mentalmente il colore', 'Nota mentalmente il colore'],
  ['hey you<br>how are you', 'hey you how are you'],
  ['I found [the recipe](https://example.com/r).', 'I found the recipe.'],
])('%j is said on a call as %j', (line, said) => {
  expect(toBubble(line, 'spoken')).toBe(said);
});

test.each([
  '(laughs)',
  '(sighs)',
  '(Laughs softly)',
  '*laughing*',
  '*soft smile*',
  '*a small wave*',
  '*sigh*',
  '*gasp*',
  '*She laughs*',
  '*grins, then leans back*',
  '*Leaning closer*',
  '*looks at you*',
  '*opens the door*',
  '*улыбается*',
  '*тихо смеётся*',
  '(вздыхает)',
  '*sorri de leve*',
  '(risos)',
  '*suspira*',
  '(se ríe bajito)',
  '*sorride*',
  '*ridacchia piano*',
])('%s is not read aloud', (direction) => {
  expect(toBubble(`Hey! ${direction} Come in.`, 'spoken')).toBe('Hey! Come in.');
});

test.each([
  ['你好呀*微笑*进来吧。', '你好呀进来吧。'],
  ['（轻轻叹气）好吧。', '好吧。'],
  ['*不要笑*我！', '不要笑我！'],
  ['そうだね（笑）。', 'そうだね。'],
  ['*にっこり笑って* いいよ。', 'いいよ。'],
  ['Ты *так* улыбаешься.', 'Ты так улыбаешься.'],
  ['*Sorria* mais!', 'Sorria mais!'],
])('%j is said on a call as %j, without its gestures', (line, said) => {
  expect(toBubble(line, 'spoken')).toBe(said);
});

test('a companion who writes deliberately keeps the final period', () => {
  expect(toBubble('Fine.', 'deliberate')).toBe('Fine.');
});
