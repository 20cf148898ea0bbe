import { subscribe, unsubscribe } from 'node:diagnostics_channel';
import { readFileSync } from 'node:fs';
import type { Socket } from 'node:net';
import { performance } from 'node:perf_hooks';
import { waitInGameTime } from '../gameWaits';

type Callback = (...args: unknown[]) => void;

const PATIENCE_MS = 120_000;
const READ_EVERY_MS = 1;
/** The system counts the time of a thread only every few milliseconds. */
const STANDSTILL_MS = 50;
const IDLE_MS = 0.2;
/** A busy system delivers packets between players in this process at least this fast. */
const DELIVERY_MS = 1000;

/**
 * Returns how long this thread has run, and how long it has waited for a busy processor, if the
 * system says so.
 */
function readTimes(): { ran: number; waited: number } {
  try {
    const [ran, waited] = readFileSync('/proc/thread-self/schedstat', 'utf8').split(' ');
    return { ran: Number(ran) / 1e6, waited: Number(waited) / 1e6 };
  } catch {
    return { ran: 0, waited: 0 };
  }
}

/** Follows the connections of this process. */
function watchPackets(): { areUnderWay(): boolean; end(): void } {
  const sockets = new Set<Socket>();
  const add = (message: unknown) => {
    const { socket } = message as { socket: Socket };
    sockets.add(socket);
    socket.once('close', () => sockets.delete(socket));
  };
  const channels = ['net.client.socket', 'net.server.socket'];
  for (const channel of channels) subscribe(channel, add);
  return {
    areUnderWay() {
      for (const one of sockets) {
        for (const other of sockets) {
          const areConnected = one.remotePort && one.remotePort === other.localPort;
          if (
            areConnected &&
            one.localPort === other.remotePort &&
            one.bytesWritten > other.bytesRead
          )
            return true;
        }
      }
      return false;
    },
    end() {
      for (const channel of channels) unsubscribe(channel, add);
    },
  };
}

/**
 * Gives this thread a time of its own. While there is nothing to do, it jumps to the next timer, so
 * a game lasts only as long as its calculations. It stops while the thread waits for a busy
 * processor, or the whole computer stands still, so that the game doesn't outrun its players. `end`
 * restores the normal clock, and cancels every timer started since, because the game's libraries
 * leave some behind.
 */
export function startOwnTime(): { end(): void } {
  const { setTimeout, setInterval, clearTimeout, clearInterval } = globalThis;
  const original = { setTimeout, setInterval, clearTimeout, clearInterval };
  const { now: dateNow } = Date;
  const { now: performanceNow } = performance;
  const begin = { date: Date.now(), performance: performance.now() };
  const before = readTimes();
  let readAt = begin.performance;
  let waited = 0;
  let stoodStill = 0;
  let lived = 0;
  let skipped = 0;
  const passed = () => {
    const now = performanceNow.call(performance);
    const elapsed = now - begin.performance;
    if (now - readAt > READ_EVERY_MS) {
      readAt = now;
      const times = readTimes();
      waited = times.waited - before.waited;
      // This thread never sleeps, so the whole computer stood still for the rest.
      const rest = elapsed - waited - (times.ran - before.ran);
      if (times.ran && rest > stoodStill + STANDSTILL_MS) stoodStill = rest;
    }
    lived = Math.max(lived, elapsed - waited - stoodStill);
    return lived + skipped;
  };

  const running = new Set<Timer>();

  class Timer {
    due = 0;

    constructor(
      readonly callback: Callback,
      readonly ms: number,
      readonly args: unknown[],
      readonly repeats: boolean,
    ) {
      this.refresh();
    }

    refresh() {
      this.due = passed() + this.ms;
      running.add(this);
      return this;
    }

    ring() {
      // Late timers catch up, so that the number of game ticks stays right.
      if (this.repeats) this.due = Math.max(passed() - this.ms, this.due + this.ms);
      else running.delete(this);
      this.callback(...this.args);
    }

    close() {
      running.delete(this);
      return this;
    }

    ref() {
      return this;
    }

    unref() {
      return this;
    }

    hasRef() {
      return false;
    }
  }

  const packets = watchPackets();
  let isOver = false;
  let events = 0;
  let idleSince = 0;
  /** Runs in each turn of the event loop, after all packets that have arrived. */
  const runTurn = () => {
    if (isOver) return;
    const before = events;
    ({ events } = performance.nodeTiming.uvMetricsInfo);
    const now = passed();
    if (events !== before) idleSince = lived;
    const next = Math.min(...Array.from(running, ({ due }) => due));
    const idle = lived - idleSince;
    const isIdle = idle > DELIVERY_MS || (idle > IDLE_MS && !packets.areUnderWay());
    if (isIdle && running.size) skipped += Math.max(0, next - now);
    const due = [...running].filter((timer) => timer.due <= lived + skipped);
    if (due.length) idleSince = lived;
    // Each runs by itself, so that promises settle before the next one.
    for (const timer of due.sort((a, b) => a.due - b.due)) {
      setImmediate(() => running.has(timer) && timer.ring());
    }
    setImmediate(runTurn);
  };
  runTurn();

  const clear = (timer: unknown) => {
    if (timer instanceof Timer) timer.close();
    else clearTimeout(timer as NodeJS.Timeout);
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
  const stopWaits = waitInGameTime(Date.now, PATIENCE_MS);

  return {
    end() {
      isOver = true;
      packets.end();
      running.clear();
      stopWaits();
      Object.assign(globalThis, original);
      Date.now = dateNow;
      performance.now = performanceNow;
    },
  };
}
