/*
 * Turns the heartbeats of a room's host into figures for analytics: shares of time, frame rates,
 * memory and processor load. The sampler keeps the previous heartbeat, and passes each pair with
 * the time between them to two windows, one for the whole session and one that is replaced at each
 * report. The caller supplies the time, and has to announce gaps in which no host runs, or they
 * count as room time.
 */
import { clamp, roundTo } from '#shared/numbers';
import type { FromHost } from '../pipe';
import { memoryBucket } from './buckets';

const HEARTBEAT_GAP_MS = 2500;
/** Count no more than this for one interval: what happened in a longer one isn't known. */
const INTERVAL_MAX_MS = 5000;
const FPS_MAX = 120;

export type Heartbeat = Extract<FromHost, { type: 'heartbeat' }>;
type Share = 'visible' | 'covered' | 'paused' | 'detached';

/**
 * The order decides if several flags are set: a paused and covered room counts as paused. So an
 * interval falls into exactly one share, and the shares add up to the whole.
 */
const shareOf = ({ attached, covered, paused }: Heartbeat): Share => {
  if (!attached) return 'detached';
  if (paused) return 'paused';
  return covered ? 'covered' : 'visible';
};
const isDrawn = (beat: Heartbeat) => shareOf(beat) === 'visible' && beat.fps > 0;

/** Measures how the room ran during a period. */
class HealthWindow {
  private readonly ms = { visible: 0, covered: 0, paused: 0, detached: 0 };
  private readonly byFps = new Array<number>(FPS_MAX + 1).fill(0);
  private misses = 0;
  private samples = 0;
  private dropped = 0;
  private ramMax = 0;
  private cpu = 0;

  constructor(private readonly start: number) {}

  add(before: Heartbeat, beat: Heartbeat, gap: number): void {
    // A long gap is one miss, however many heartbeats it lacks: 12 s adds one miss and 5 s of
    // time.
    if (gap > HEARTBEAT_GAP_MS) this.misses++;
    const interval = Math.min(gap, INTERVAL_MAX_MS);
    this.ms[shareOf(before)] += interval;
    this.ramMax = Math.max(this.ramMax, beat.ramMB);
    // A frame rate counts only if the room was drawn at both ends of the interval, because a
    // change in between would distort it.
    if (!isDrawn(before) || !isDrawn(beat)) return;
    const fps = clamp(Math.round(beat.effectiveFps), 0, FPS_MAX);
    this.byFps[fps] = (this.byFps[fps] ?? 0) + 1;
    this.samples++;
    // With a target of 30 fps and 28 measured, an interval of 1000 ms adds 2 dropped frames.
    this.dropped += (Math.max(beat.fps - fps, 0) * interval) / 1000;
    this.cpu += beat.cpu;
  }

  props(now: number) {
    const all = Object.values(this.ms).reduce((sum, ms) => sum + ms, 0);
    const percent = (part: number) => (all > 0 ? roundTo((part / all) * 100, 1) : 0);
    return {
      window_ms: Math.round(now - this.start),
      fps_p50: this.percentile(50),
      fps_p95: this.percentile(95),
      fps_p5: this.percentile(5),
      fps_samples: this.samples,
      visible_pct: percent(this.ms.visible),
      covered_pct: percent(this.ms.covered),
      paused_pct: percent(this.ms.paused),
      detached_pct: percent(this.ms.detached),
      heartbeat_misses: this.misses,
      mem_mb_max: Math.round(this.ramMax / 10) * 10,
      mem_bucket: memoryBucket(this.ramMax),
      dropped_frames_est: Math.round(this.dropped),
      cpu_avg: this.samples > 0 ? roundTo(this.cpu / this.samples, 1) : null,
    };
  }

  /**
   * Walks up the histogram, whose index is the fps, until the running sum reaches the rank. With
   * 10 samples, the 50th percentile is the 5th lowest value and the 5th percentile the lowest.
   */
  private percentile(percent: number): number | null {
    if (this.samples === 0) return null;
    const rank = Math.max(Math.ceil((percent / 100) * this.samples), 1);
    let sum = 0;
    return this.byFps.findIndex((count) => {
      sum += count;
      return sum >= rank;
    });
  }
}

/** Measures how the room runs, for the whole session and since the last report. */
export class HealthSampler {
  private readonly session: HealthWindow;
  private window: HealthWindow;
  private last: { beat: Heartbeat; at: number } | null = null;
  private isAsleep = false;

  constructor(now: number) {
    this.session = new HealthWindow(now);
    this.window = new HealthWindow(now);
  }

  take(beat: Heartbeat, now: number): void {
    if (this.isAsleep) return;
    if (this.last) {
      for (const window of [this.session, this.window]) {
        window.add(this.last.beat, beat, now - this.last.at);
      }
    }
    this.last = { beat, at: now };
  }

  /** Call this before another host or a sleep: the time until the next heartbeat doesn't count. */
  pause(): void {
    this.last = null;
  }

  sleep(isAsleep: boolean): void {
    this.isAsleep = isAsleep;
    this.pause();
  }

  sessionProps = (now: number) => this.session.props(now);

  /** Returns the measurements since the last call. */
  takeWindow(now: number) {
    // The last heartbeat stays, so the interval now running goes whole into the new window.
    const props = this.window.props(now);
    this.window = new HealthWindow(now);
    return props;
  }
}
