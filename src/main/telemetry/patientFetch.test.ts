/*
 * Checks with fake timers that failing requests are spaced out, and that a success restores the
 * full rate.
 */
import { expect, test, vi } from 'vitest';
import { patientFetch } from './patientFetch';

test('without a connection, requests become less and less frequent', async () => {
  vi.useFakeTimers();
  const asked = vi.fn(async () => new Response());
  vi.stubGlobal('fetch', asked);
  const fetchPatiently = patientFetch(10_000, () => false);
  const triesIn = async (minutes: number) => {
    asked.mockClear();
    // One attempt every ten seconds; those held back never reach the mocked fetch and so aren't
    // counted.
    for (let tries = 6 * minutes; tries > 0; tries--) {
      await fetchPatiently('https://events.example', {}).catch(() => {});
      vi.advanceTimersByTime(10_000);
    }
    return asked.mock.calls.length;
  };
  asked.mockRejectedValue(new TypeError('fetch failed'));
  expect(await triesIn(5)).toBe(5);
  // Twelve requests in an hour are one every five minutes, so waiting 300,000 ms below lets the
  // next attempt through.
  expect(await triesIn(60)).toBe(12);
  asked.mockResolvedValue(new Response());
  vi.advanceTimersByTime(300_000);
  expect(await triesIn(5)).toBe(30);
});
