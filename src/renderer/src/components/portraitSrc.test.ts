import { expect, test } from 'vitest';
import { bumpPortraitRef, portraitSrc } from './portraitSrc';

test('a changed portrait gets a new address', () => {
  expect(portraitSrc('a.png')).toBe('kez-portrait://local/a.png');
  bumpPortraitRef('a.png');
  expect(portraitSrc('a.png')).toBe('kez-portrait://local/a.png?v=1');
  expect(portraitSrc('b.png')).toBe('kez-portrait://local/b.png');
});

test.each(['HTTPS://kez.test/a.png', 'data:image/png;base64,AA', 'assets/juk.png'])(
  '%s is an address already',
  (ref) => {
    expect(portraitSrc(ref)).toBe(ref);
  },
);
