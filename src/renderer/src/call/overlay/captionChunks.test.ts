import { expect, test } from 'vitest';
import { capacityOf, captionChunks } from './captionChunks';

test('a line is cut where a sentence ends, and else between words', () => {
  expect(captionChunks('One. Two! Is this a longer question? Yes…', 14)).toEqual([
    'One. Two! Is',
    'this a longer',
    'question? Yes…',
  ]);
  expect(captionChunks('こんにちは。元気ですか？', 12)).toEqual(['こんにちは。', '元気ですか？']);
  expect(captionChunks('Donaudampfschiff', 6)).toEqual(['Donaud', 'ampfsc', 'hiff']);
  expect(captionChunks('  ', 6)).toEqual([]);
});

test('a box holds as much as its lines', () => {
  expect(capacityOf(516, 84, 18)).toBe(55 * 3);
  expect(capacityOf(10, 5, 48)).toBe(4);
});
