// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { useTypewriter } from './useTypewriter';

beforeEach(() => {
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms));

test('a line appears letter by letter, with a pause after each sentence', () => {
  const { result } = renderHook(() => useTypewriter('Hi. 1.5!'));
  expect(result.current.shown).toBe('');
  pass(72);
  expect(result.current).toMatchObject({ shown: 'Hi.', paused: true, done: false });
  pass(339);
  expect(result.current.shown).toBe('Hi.');
  pass(1 + 4 * 24);
  expect(result.current).toMatchObject({ shown: 'Hi. 1.5!', paused: false, done: true });
});

test('on a busy computer, a line takes no longer', () => {
  const { result } = renderHook(() => useTypewriter('Hello there! And now?'));
  const late = performance.now() + 20 * 24;
  vi.spyOn(performance, 'now').mockReturnValueOnce(late);
  pass(24);
  expect(result.current).toMatchObject({ shown: 'Hello there!', paused: true });
});

test('a line can be skipped to its end, and the next one starts from the beginning', () => {
  const { result, rerender } = renderHook(useTypewriter, { initialProps: 'Hey. You!' });
  pass(24);
  act(() => result.current.skip());
  pass(1000);
  expect(result.current).toMatchObject({ shown: 'Hey. You!', done: true });
  rerender('What?');
  expect(result.current).toMatchObject({ shown: '', done: false });
});
