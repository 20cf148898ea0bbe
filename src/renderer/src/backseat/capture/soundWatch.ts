import { dbOf, rmsOf } from '../../call/hearing/echo';
import type { LoudnessPoint } from '../../call/hearing/types';
import { median, Trace } from './trace';

/** 32 ms at 16 kHz. */
const WINDOW_SAMPLES = 512;
const SAMPLES_PER_MS = 16;
const USUAL_MS = 9000;
const KEPT_MS = 20_000;
const WARM_UP_MS = 3000;
const REST_MS = 20_000;
const JOLT_DB = 18;
/** A voice reaches the shared sound a little later than the loudspeakers. */
const FADES_MS = 700;

/** A sound much louder than what came before it. */
interface LoudMoment {
  gainDb: number;
  baseDb: number;
}

interface Hearing {
  /** A companion's voice is in it. */
  isHers?: boolean;
  /** She may speak of it now. */
  isHeeded?: boolean;
}

/** Knows how loud the shared screen was lately, and notices when it suddenly gets louder. */
export class SoundWatch {
  private readonly usual = new Trace<number>(USUAL_MS);
  private readonly kept = new Trace<number>(KEPT_MS);
  private lastAt = Number.NEGATIVE_INFINITY;
  private hersUntil = 0;

  get envelope(): LoudnessPoint[] {
    return this.kept.entries.map(({ at, value }) => ({ at, db: value }));
  }

  get levels(): LoudMoment | null {
    const values = this.usual.entries.map(({ value }) => value);
    const [gainDb, baseDb] = [values.at(-1), median(values)];
    return gainDb === undefined || baseDb === undefined ? null : { gainDb, baseDb };
  }

  isHersAt(at: number): boolean {
    return at < this.hersUntil;
  }

  /** Takes a piece of 16 kHz that has just come. What isn't heeded keeps nothing else from being noticed. */
  hear(chunk: Float32Array, now: number, { isHers = false, isHeeded = true }: Hearing = {}) {
    if (isHers) this.hersUntil = now + FADES_MS;
    let loud: LoudMoment | null = null;
    for (let start = 0; start < chunk.length; start += WINDOW_SAMPLES) {
      const window = chunk.subarray(start, start + WINDOW_SAMPLES);
      const at = now - (chunk.length - start - window.length) / SAMPLES_PER_MS;
      const db = dbOf(rmsOf(window));
      this.kept.add(at, db);
      if (this.isHersAt(at)) continue;
      this.usual.add(at, db);
      if (isHeeded) loud ??= this.jolt(at);
    }
    return loud;
  }

  private jolt(at: number): LoudMoment | null {
    const begunAt = this.usual.entries[0]?.at ?? at;
    if (at - begunAt < WARM_UP_MS || at - this.lastAt < REST_MS) return null;
    const { levels } = this;
    if (!levels || levels.gainDb - levels.baseDb < JOLT_DB) return null;
    this.lastAt = at;
    return levels;
  }
}
