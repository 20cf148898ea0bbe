// @vitest-environment happy-dom
import { fireEvent, render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { PixelPortrait } from './PixelPortrait';

test.each([
  [40, ['juk-small', 'juk']],
  [220, ['juk']],
])('at %i pixels, a built-in companion shows her own portrait', (size, names) => {
  const seed = `${DEFAULT_CHARACTER_UUIDS.juk}Juk`;
  const { container } = render(<PixelPortrait seed={seed} size={size} aria-label="Juk" />);
  for (const name of names) {
    const [picture] = container.querySelectorAll('img');
    expect(picture?.getAttribute('src')).toBe(`./img/companions/${name}.png`);
    fireEvent.error(picture as Element);
  }
  expect(container.querySelector('canvas')).toBeTruthy();
});
