import { expect, test } from 'vitest';
import { cueExpression, type FacepackManifest, posesOf, resolveExpressionName } from './pack';
import { isSafePackPath } from './packPath';
import { normalizePalette, packPalette } from './palette';
import { readFaceTags } from './tags';

test.each([
  ['[ Happy ] hello', { lead: 'happy' }],
  ['[smile] hello', { lead: 'happy' }],
  ['[very happy] hello', {}],
  ['[happy][sad] hello', { lead: 'sad' }],
  ['“ [wow] hello', { lead: 'surprised' }],
  ['Oh [sad] no, [laugh] really?', { trail: 'laugh' }],
  ['你好 [sad]', { trail: 'sad' }],
  ['[one two three happy] [happy2]', {}],
  ['[sighs] fine', { lead: 'sad' }],
  ['[constructor] hello', {}],
])('reads the face tags in %j', (line, tags) => {
  expect(readFaceTags(line)).toEqual(tags);
});

test('picks a face that the pack can draw for a tag', () => {
  const facesOf = (...names: string[]) => normalizePalette(names);
  expect(readFaceTags('[sighs]', facesOf('sad', 'resigned'))).toEqual({ lead: 'resigned' });
  expect(readFaceTags('[sighs]', facesOf('sad'))).toEqual({ lead: 'sad' });
  expect(readFaceTags('[sighs]', facesOf('neutral', 'happy'))).toEqual({});
  expect(readFaceTags('[constructor]', facesOf('happy'))).toEqual({});
});

test('drops invalid expressions and aliases of a pack', () => {
  const aliases = { Grin: 'happy', neutral: 'happy', glee: 'joy', '': 'happy' };
  expect(normalizePalette(['Neutral', 'happy', 'very-happy', 'so so', 7], aliases)).toEqual({
    expressions: ['neutral', 'happy'],
    aliases: { grin: 'happy' },
  });
  expect(normalizePalette(['so so'])).toBeUndefined();
  expect(normalizePalette('happy')).toBeUndefined();
});

test('falls back to an expression that the pack has', () => {
  const drawn = { poses: { l1: { base: 'l1.webp' }, c: { base: 'c.webp' } } };
  const pack: FacepackManifest = {
    format: 'kez-facepack',
    version: 1,
    character: 'Zidu',
    canvas: [500, 700],
    expressions: { starry: drawn, sad: drawn, happy: drawn },
    aliases: { wink: 'starry', bye: 'gone' },
  };
  expect(packPalette(pack)).toEqual({
    expressions: ['happy', 'sad', 'starry'],
    aliases: { wink: 'starry' },
  });
  const cues = ['smile', 'sighing', 'wink', 'bye', 'laugh'].map((word) =>
    cueExpression(pack, word),
  );
  expect(cues).toEqual(['happy', 'sad', 'starry', undefined, undefined]);
  expect(resolveExpressionName(pack, 'laugh')).toBe('starry');
  expect(posesOf(pack, 'sad')).toEqual(['c', 'l1']);
});

test('accepts only safe paths inside a pack', () => {
  expect(['facepack.json', 'c/Base.WEBP'].every(isSafePackPath)).toBe(true);
  const unsafe = [
    '',
    '/a.png',
    '../a.png',
    'a/./b.png',
    'a//b.png',
    'a\\b.png',
    'a\0.png',
    'a.exe',
  ];
  expect([...unsafe, `${'a'.repeat(297)}.png`, 7].filter(isSafePackPath)).toEqual([]);
});
