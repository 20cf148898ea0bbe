// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { readGameLayout, splitAt, writeGameLayout } from './gameLayout';

test('a dragged game keeps its height unless the game or the chat becomes too small', () => {
  expect(splitAt(300, 600)).toEqual({ expanded: false, split: 50 });
  expect(splitAt(20, 600)).toEqual({ expanded: false, split: 30 });
  expect(splitAt(505, 600)).toEqual({ expanded: true, split: null });
});

test('an invalid stored layout is ignored', () => {
  writeGameLayout({ expanded: true, split: 40 });
  expect(readGameLayout()).toEqual({ expanded: true, split: 40 });
  for (const split of ['"x"', '0', '100']) {
    localStorage.setItem('kez.gameLayout', `{"expanded":1,"split":${split}}`);
    expect(readGameLayout()).toEqual({ expanded: false, split: null });
  }
  localStorage.setItem('kez.gameLayout', 'null');
  expect(readGameLayout()).toEqual({ expanded: false, split: null });
});
