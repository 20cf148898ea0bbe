// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { GatherPixels } from './GatherPixels';

test('the creature changes now and then, but not while nobody looks', () => {
  vi.useFakeTimers();
  const looks = vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  const { container } = render(<GatherPixels cycle="a" stagger={700} />);
  const shape = () =>
    [...container.querySelectorAll('i')].map((cell) => cell.style.gridArea).join();
  const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));

  const first = shape();
  wait(8600);
  expect(shape()).toBe(first);
  wait(100);
  const second = shape();
  expect(second).not.toBe(first);

  looks.mockReturnValue(false);
  wait(60_000);
  expect(shape()).toBe(second);
  looks.mockReturnValue(true);
  act(() => window.dispatchEvent(new Event('focus')));
  wait(8000);
  expect(shape()).toBe(first);
});
