import { readFileSync } from 'node:fs';
import { performance } from 'node:perf_hooks';

type Callback = (...args: unknown[]) => void;

const READ_EVERY_MS = 1;

/** Returns how long this thread has waited for a busy processor, if the system says so. */
function readWaited(): number {
  try {
    const [, nanoseconds] = readFileSync('/proc/thread-self/schedstat', 'utf8').split(' ');
    return Number(nanoseconds) / 1e6;
  } catch {
    return 0;
  }
}

/**
 * Speeds up time in this process. Time stops while the process waits for a busy processor, so that
 * the game doesn't outrun its players. `end` restores the normal clock, and cancels every timer
 * started since, because the game's libraries leave some behind.
 */
export function speedUpTime(speed: number): { end(): void } {
  const original = { ...timers(), dateNow: Date.now, now: performance.now };
  const begin = { date: Date.now(), performance: performance.now() };
  const waitedBefore = readWaited();
  let waited = 0;
  let readAt = begin.performance;
  let lived = 0;
  const passed = () => {
    const now = original.now.call(performance);
    if (now - readAt > READ_EVERY_MS) {
      readAt = now;
      waited = readWaited() - waitedBefore;
    }
    lived = Math.max(lived, now - begin.performance - waited);
    return lived * speed;
  };
  const running = new Set<Timer>();

  class Timer {
    #real: NodeJS.Timeout | undefined;
    #due = 0;
    #isRef = true;

    constructor(
      readonly callback: Callback,
      readonly ms: number,
      readonly args: unknown[],
      readonly repeats: boolean,
    ) {
      this.refresh();
    }

    refresh() {
      this.close();
      running.add(this);
      this.#due = passed() + this.ms;
      this.#wait();
      return this;
    }

    #wait() {
      const real = original.setTimeout(
        () => this.#ring(),
        Math.max(0, this.#due - passed()) / speed,
      );
      this.#real = this.#isRef ? real : real.unref();
    }

    #ring() {
      if (passed() < this.#due - 1) return this.#wait();
      if (this.repeats) {
        // Late timers catch up, so that the number of game ticks stays right.
        this.#due = Math.max(passed() - this.ms, this.#due + this.ms);
        this.#wait();
      } else {
        running.delete(this);
      }
      this.callback(...this.args);
    }

    close() {
      original.clearTimeout(this.#real);
      running.delete(this);
      return this;
    }

    ref() {
      this.#isRef = true;
      this.#real?.ref();
      return this;
    }

    unref() {
      this.#isRef = false;
      this.#real?.unref();
      return this;
    }

    hasRef() {
      return this.#isRef;
    }
  }

  const clear = (timer: unknown) => {
    if (timer instanceof Timer) timer.close();
    else original.clearTimeout(timer as NodeJS.Timeout);
  };
  Object.assign(globalThis, {
    setTimeout: (callback: Callback, ms = 0, ...args: unknown[]) =>
      new Timer(callback, Number(ms) || 0, args, false),
    setInterval: (callback: Callback, ms = 0, ...args: unknown[]) =>
      new Timer(callback, Math.max(1, Number(ms) || 0), args, true),
    clearTimeout: clear,
    clearInterval: clear,
  });
  Date.now = () => Math.round(begin.date + passed());
  performance.now = () => begin.performance + passed();

  return {
    end() {
      const { dateNow, now, ...own } = original;
      Object.assign(globalThis, own);
      Date.now = dateNow;
      performance.now = now;
      for (const timer of running) timer.close();
    },
  };
}

const timers = () => {
  const { setTimeout, setInterval, clearTimeout, clearInterval } = globalThis;
  return { setTimeout, setInterval, clearTimeout, clearInterval };
};
