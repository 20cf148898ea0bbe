// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { noticeAbsence } from '../components/away';
import { frameLoop } from './frameLoop';

test('a figure finishes its motion when the window loses the focus, then rests until it returns', () => {
  vi.useFakeTimers();
  const hasFocus = vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  const setHere = (isHere: boolean) => {
    hasFocus.mockReturnValue(isHere);
    window.dispatchEvent(new Event(isHere ? 'focus' : 'blur'));
  };
  noticeAbsence();
  const draw = vi.fn(() => 0);
  const loop = frameLoop(document.body, () => undefined, draw);
  const drawnIn = (ms: number) => {
    draw.mockClear();
    vi.advanceTimersByTime(ms);
    return draw.mock.calls.length;
  };
  expect(drawnIn(1000)).toBeGreaterThan(30);
  setHere(false);
  expect(drawnIn(1000)).toBeGreaterThan(30);
  vi.advanceTimersByTime(2000);
  expect(drawnIn(60_000)).toBe(0);
  setHere(true);
  expect(drawnIn(1000)).toBeGreaterThan(30);
  loop.stop();
});
