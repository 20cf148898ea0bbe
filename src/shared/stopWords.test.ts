import { expect, test } from 'vitest';
import { saysHush, saysStop } from './stopWords';

test.each([
  'stop',
  'STOOOP!!',
  'mira, wait',
  'wait here for me, please',
  'Stop stop stop Mira',
  'no no no!',
  'Stop! Come here',
  'stop stop stop, leave it',
  "hey mira, stop, that's my house",
  'Стой, это мой дом',
  "NO! Stop! That's my house",
  "that's my house, stop!",
  'wait a sec pls',
  'Mira停下！',
  '别别别！',
  '等我一下',
  '在这里等我',
  '你别动，那是我家',
  'ちょっと待って',
  '待って待って！',
  'ストップ、それ私の家',
  'Miraちょっと止まって',
  '잠깐만!',
  "Arrête-toi, s'il te plaît",
  '¡Espera!',
  'Стой!',
  'Да подожди ты',
  'ну стой же',
  'погоди-ка',
  'жди меня здесь',
  'нет, прекращай, это мой дом',
  'peraí',
  'Para aí, essa é a minha casa',
  'para com isso!',
  'Espera un momento',
  '¡Mira, párate!',
  'Aspetta…',
  'fermati lì',
  'Basta così, Mira',
  'stop right there!',
  '先停一停，等等我',
  'やめてください',
  '待ってください、Mira',
  'não, para!',
  'para, que te sigo',
])('%j stops her at once', (line) => expect(saysStop(line, 'Mira')).toBe(true));

test.each([
  ['Елка стой', 'Ёлка'],
  ['joao para', 'João'],
  ['Yuki止まって', 'ゆき'],
  ['аня, подожди', 'Аня Белова'],
  ['Mira Vale stop', 'Mira Vale'],
  ['stop The Archivist', 'The Archivist'],
  ["d'angelo fermati", 'D’Angelo'],
])('%j stops %s at once', (line, name) => expect(saysStop(line, name, 'Yuki')).toBe(true));

test.each([
  "don't stop",
  "can't wait",
  'enough wood, right?',
  'não para!',
  'нет, спасибо',
  // Answers to "shall I bring you some bread?"
  'не надо',
  '不要',
  'wait what',
  'wait, take the bread too',
  'okay, stop by the river',
  'stop by the river',
  'no',
  'para ti',
  '停车场在哪',
  '别忘了带面包',
  '待ち合わせはどこ',
  'подожди, возьми ещё хлеб',
  'да',
  '',
])('%j does not stop her at once', (line) => expect(saysStop(line, 'Mira')).toBe(false));

test.each([
  'Stop',
  'please stop talking',
  'Mira, can you be quiet?',
  'shut up, Mira!',
  "Be quiet please, I'm on the phone",
  '别说了',
  'Mira、静かにしてください',
  '조용히 해',
  'Tais-toi !',
  '¡Cállate ya!',
  'Ну помолчи',
  'Cala a boca, por favor',
  'stai zitta',
])('%j stops her voice on a call', (line) => expect(saysHush(line, 'Mira')).toBe(true));

test.each(['please stop talking', 'be quiet', 'shut up'])('%j does not end her work', (line) =>
  expect(saysStop(line, 'Mira')).toBe(false),
);

test.each(['it is so quiet here', "don't stop talking", 'she told me to shut up'])(
  '%j does not stop her voice',
  (line) => expect(saysHush(line, 'Mira')).toBe(false),
);
