// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useRetry } from './network';

test('a service that stays away is asked less and less often, until it answers', () => {
  vi.useFakeTimers();
  const retry = vi.fn();
  const { rerender } = renderHook(({ hasFailed }) => useRetry(hasFailed, retry, 10_000), {
    initialProps: { hasFailed: true },
  });
  vi.advanceTimersByTime(70_000);
  expect(retry).toHaveBeenCalledTimes(3);
  vi.advanceTimersByTime(24 * 3600_000);
  expect(retry.mock.calls.length).toBeLessThan(60);

  rerender({ hasFailed: false });
  retry.mockClear();
  vi.advanceTimersByTime(24 * 3600_000);
  expect(retry).not.toHaveBeenCalled();
  vi.useRealTimers();
});
