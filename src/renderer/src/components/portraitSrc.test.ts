import { expect, test } from 'vitest';
import { bumpPortraitRef, portraitSrc } from './portraitSrc';

test('a changed portrait gets a new address', () => {
  expect(portraitSrc('a.png')).toBe('kez-portrait://local/a.png');
  bumpPortraitRef('a.png');
  expect(portraitSrc('a.png')).toBe('kez-portrait://local/a.png?v=1');
  expect(portraitSrc('b.png')).toBe('kez-portrait://local/b.png');
});

test('a picture from the cloud is loaded through the program', () => {
  expect(portraitSrc('HTTPS://kez.test/a.png?b=1')).toBe(
    './cloud-picture?from=HTTPS%3A%2F%2Fkez.test%2Fa.png%3Fb%3D1',
  );
});

test.each(['data:image/png;base64,AA', 'assets/juk.png'])('%s is an address already', (ref) => {
  expect(portraitSrc(ref)).toBe(ref);
});
