import { expect, vi } from 'vitest';
import { waitMs } from '../waitMs';

type Matchers = Record<string, (...args: unknown[]) => unknown>;

const PATIENCE_MS = waitMs(120_000);

/**
 * Makes the waits of tests count the time that `Date.now` tells, which Vitest doesn't do. Returns a
 * function that undoes this.
 */
export function waitInOwnTime(): () => void {
  const { waitFor } = vi;
  const { poll } = expect;

  vi.waitFor = async (condition, options = {}) => {
    const { timeout = PATIENCE_MS, interval = 50 } =
      typeof options === 'number' ? { timeout: options } : options;
    const end = Date.now() + timeout;
    for (;;) {
      try {
        return await condition();
      } catch (error) {
        if (Date.now() > end) throw error;
      }
      await new Promise((resolve) => setTimeout(resolve, interval));
    }
  };

  const assertionOf = (read: () => unknown, options: object | undefined, isNot = false): object => {
    const get = (_: object, name: string) => {
      if (name === 'not') return assertionOf(read, options, !isNot);
      return (...args: unknown[]) =>
        vi.waitFor(async () => {
          const now = expect(await read());
          await ((isNot ? now.not : now) as unknown as Matchers)[name]?.(...args);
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
