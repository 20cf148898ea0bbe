// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useNearLowerEdge } from './useNearLowerEdge';

const EDGE = 500;

function Surface() {
  const [isNear, nearness] = useNearLowerEdge(50);
  return <main {...nearness}>{isNear ? 'near' : 'far'}</main>;
}

test.each([
  ['mouse', 'far'],
  // The click of a tap comes after the finger has left.
  ['touch', 'near'],
])('after the pointer has left, a %s is %s', (pointerType, after) => {
  render(<Surface />);
  const surface = screen.getByRole('main');
  surface.getBoundingClientRect = () => ({ bottom: EDGE }) as DOMRect;
  fireEvent.pointerDown(surface, { pointerType, clientY: EDGE - 60 });
  expect(surface.textContent).toBe('far');
  fireEvent.pointerDown(surface, { pointerType, clientY: EDGE - 40 });
  expect(surface.textContent).toBe('near');
  fireEvent.pointerLeave(surface, { pointerType });
  expect(surface.textContent).toBe(after);
});
