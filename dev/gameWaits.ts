import { expect, vi } from 'vitest';
import { waitMs } from './waitMs';

type Matchers = Record<string, (...args: unknown[]) => unknown>;

/**
 * Makes the waits of tests count the milliseconds of a game, which may run faster than real time or
 * stop while the processor is busy. Returns a function that undoes this.
 */
export function waitInGameTime(now: () => number, patienceMs: number): () => void {
  const { waitFor } = vi;
  const { poll } = expect;

  vi.waitFor = async (condition, options = {}) => {
    const { timeout = waitMs(patienceMs), interval = 50 } =
      typeof options === 'number' ? { timeout: options } : options;
    const end = now() + timeout;
    for (;;) {
      try {
        return await condition();
      } catch (error) {
        if (now() > end) throw error;
      }
      await new Promise((resolve) => setTimeout(resolve, interval));
    }
  };

  const assertionOf = (read: () => unknown, options: object | undefined, isNot = false): object => {
    const get = (_: object, name: string) => {
      if (name === 'not') return assertionOf(read, options, !isNot);
      return (...args: unknown[]) =>
        vi.waitFor(async () => {
          const assertion = expect(await read());
          await ((isNot ? assertion.not : assertion) as unknown as Matchers)[name]?.(...args);
        }, options);
    };
    return new Proxy({}, { get });
  };
  expect.poll = ((read, options) => assertionOf(read, options)) as typeof poll;

  return () => {
    vi.waitFor = waitFor;
    expect.poll = poll;
  };
}
