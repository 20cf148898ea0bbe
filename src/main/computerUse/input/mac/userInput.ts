/*
 * Tells whether the user has touched the mouse or keyboard while watching is on. A worker owns the
 * event tap and writes the type of the first such event to shared memory, which is read here
 * without waiting. The worker sends one message with its tap, and after that the two threads
 * communicate through the fields of `state`.
 */
import { once } from 'node:events';
import { join } from 'node:path';
import { Worker } from 'node:worker_threads';
import { graphics } from '../../../kezlink/host/mac/frameworks';
import { settlesWithin } from '../../../service/settlesWithin';
import type { Machine } from '../machine';
import { ARMED, CLOSING, FIRST, isKey, STATE_BYTES, type TapReport } from './tapState';

const enableTap = graphics.func('void CGEventTapEnable(intptr_t, bool)');
const TAP_MS = 2000;

const shared = new SharedArrayBuffer(STATE_BYTES);
const state = new Int32Array(shared);
let tapPromise: Promise<number> | undefined;
let tap = 0;

async function makeTap(): Promise<number> {
  const thread = new Worker(join(import.meta.dirname, 'tapThread.js'), { workerData: shared });
  const report = once(thread, 'message') as Promise<[TapReport]>;
  const hasReported = await settlesWithin(report, TAP_MS);
  return hasReported ? (await report)[0].tap : 0;
}

/** Reports the user's input, with an event tap that is enabled only during `startWatching`. */
export const macUserInput: Pick<Machine, 'startWatching' | 'stopWatching' | 'userInput' | 'close'> =
  {
    async startWatching() {
      // Calls share one promise, so one tap serves them all. After a failure it is forgotten, and
      // the next call tries again.
      tapPromise ??= makeTap();
      tap = await tapPromise;
      if (!tap) {
        tapPromise = undefined;
        throw new Error('could not create the input event tap (Accessibility not granted?)');
      }
      // Cleared before arming, so that input from an earlier watch doesn't count.
      Atomics.store(state, FIRST, 0);
      Atomics.store(state, ARMED, 1);
      enableTap(tap, true);
    },

    stopWatching() {
      // `FIRST` keeps its value, so `userInput` still answers after watching has stopped.
      Atomics.store(state, ARMED, 0);
      if (tap) enableTap(tap, false);
    },

    userInput() {
      const type = Atomics.load(state, FIRST);
      return type === 0 ? null : { kind: isKey(type) ? 'key' : 'mouse', source: `${type}` };
    },

    close() {
      Atomics.store(state, CLOSING, 1);
    },
  };
