// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { noticeAbsence } from './away';
import { GatherPixels } from './GatherPixels';

test('the creature changes now and then, but not while the user is in another window', () => {
  vi.useFakeTimers();
  const looks = vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  noticeAbsence();
  const { container } = render(<GatherPixels cycle="a" stagger={700} />);
  const shape = () =>
    [...container.querySelectorAll('i')].map((cell) => cell.style.gridArea).join();
  // Advance in small steps: each render sets the next timer.
  const wait = (ms: number) => {
    for (let at = 0; at < ms; at += 50) act(() => vi.advanceTimersByTime(50));
  };

  const first = shape();
  wait(8600);
  expect(shape()).toBe(first);
  wait(100);
  const second = shape();
  expect(second).not.toBe(first);

  looks.mockReturnValue(false);
  act(() => window.dispatchEvent(new Event('blur')));
  wait(60_000);
  expect(shape()).toBe(second);
  looks.mockReturnValue(true);
  act(() => window.dispatchEvent(new Event('focus')));
  wait(8000);
  expect(shape()).not.toBe(second);
});
