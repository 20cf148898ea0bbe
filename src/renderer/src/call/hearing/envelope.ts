import { dbOf, rmsOf } from './echo';
import type { EchoQuestion, LoudnessPoint } from './types';

/** How long a frame of the microphone's lasts. */
export const FRAME_MS = 128;
const STEPS = 4;
const KEPT_MS = 20_000;
/** The first sound of an utterance may lie in the frame before it. */
const LEAD_MS = 150;
const MARGIN_MS = 100;

/** From when to when something was heard, and how loud it was around that. */
export type Stretch = Pick<EchoQuestion, 't0' | 't1' | 'envelope'>;

/** How loud the microphone was lately. */
export class Envelope {
  private points: LoudnessPoint[] = [];

  /** Takes in a frame that ends now, in steps that are each stamped with their end. */
  add(frame: Float32Array): void {
    const now = Date.now();
    const size = frame.length / STEPS;
    for (let step = 1; step <= STEPS; step++) {
      const samples = frame.subarray((step - 1) * size, step * size);
      const at = now - FRAME_MS * (1 - step / STEPS);
      this.points.push({ at, db: dbOf(rmsOf(samples)) });
    }
    const old = this.points.findIndex(({ at }) => at >= now - KEPT_MS);
    if (old > 0) this.points.splice(0, old);
  }

  /** What was heard until this many frames ago, so many frames long. */
  latest(frames: number, framesSince = 0): Stretch {
    const t1 = Date.now() - framesSince * FRAME_MS;
    const t0 = t1 - frames * FRAME_MS - LEAD_MS;
    const envelope = this.points.filter(({ at }) => at >= t0 - MARGIN_MS && at <= t1 + MARGIN_MS);
    return { t0, t1, envelope };
  }
}
