import { expect, test } from 'vitest';
import { capacityOf, captionChunks } from './captionChunks';

test('a caption is cut at the end of a sentence, otherwise between words', () => {
  expect(captionChunks('One. Two! Is this a longer question? Yes…', 14)).toEqual([
    'One. Two! Is',
    'this a longer',
    'question? Yes…',
  ]);
  expect(captionChunks('こんにちは。元気ですか？', 12)).toEqual(['こんにちは。', '元気ですか？']);
  expect(captionChunks('Donaudampfschiff', 6)).toEqual(['Donaud', 'ampfsc', 'hiff']);
  expect(captionChunks('  ', 6)).toEqual([]);
});

test('a caption box holds as many characters as fit into its lines', () => {
  expect(capacityOf(516, 84, 18)).toBe(55 * 3);
  expect(capacityOf(10, 5, 48)).toBe(4);
});
