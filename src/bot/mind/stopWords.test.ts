import { expect, test } from 'vitest';
import { saysStop } from './stopWords';

test.each([
  'stop',
  'STOOOP!!',
  'mira, wait',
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
  'ちょっと待って',
  '잠깐만!',
  "Arrête-toi, s'il te plaît",
  '¡Espera!',
  'Стой!',
  'peraí',
  'Aspetta…',
])('%j stops her at once', (line) => expect(saysStop(line, 'Mira')).toBe(true));

test.each([
  "don't stop",
  "can't wait",
  'wait what',
  'wait, take the bread too',
  'okay, stop by the river',
  'stop by the river',
  'no',
  'para ti',
  '停车场在哪',
  '',
])('%j is for her to think about', (line) => expect(saysStop(line, 'Mira')).toBe(false));
