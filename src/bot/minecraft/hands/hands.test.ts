import { expect, test, vi } from 'vitest';
import type { Vec3 } from '../libraries';
import type { Self } from '../self';
import { Hands } from './hands';

test('she gives up a block that takes longer than her breath under water', async () => {
  vi.useFakeTimers();
  const self = {
    bot: {
      registry: { blocksArray: [] },
      inventory: { items: () => [] },
      blockAt: () => ({ name: 'obsidian' }),
      // Each time, she has to come up for air.
      dig: async () => Promise.reject(new Error('Digging aborted')),
      stopDigging() {},
      on() {},
      off() {},
    },
    land: { state: () => 0 },
    legs: { isReflexRunning: true, untilFree: async () => {}, land: async () => {} },
  };
  const hands = new Hands(self as unknown as Self);
  const end = vi.fn();
  const call = new AbortController();
  hands.dig({ x: 0, y: 0, z: 0 } as Vec3, call.signal, { isAllowed: true }).catch(end);
  await vi.advanceTimersByTimeAsync(60_000);
  call.abort();
  vi.useRealTimers();
  expect(end).toHaveBeenCalledWith(
    expect.objectContaining({ message: "the obsidian won't break" }),
  );
});
