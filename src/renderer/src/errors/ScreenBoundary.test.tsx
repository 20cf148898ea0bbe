// @vitest-environment happy-dom

import { fireEvent, render, screen } from '@testing-library/react';
import { useEffect } from 'react';
import { expect, test, vi } from 'vitest';
import { ScreenBoundary } from './ScreenBoundary';

function Leaves() {
  useEffect(
    () => () => {
      throw new Error('the lamp fell over');
    },
    [],
  );
  return 'a room';
}

test('if a screen fails while it closes, the next one still opens', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const window = render(
    <ScreenBoundary screen="room">
      <Leaves />
    </ScreenBoundary>,
  );
  window.rerender(<ScreenBoundary screen="home">at home</ScreenBoundary>);
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  expect(window.container.textContent).toBe('at home');
});
