import { blockMaxDelta, type Thumbnail } from './thumbnail';
import { median, Trace } from './trace';

const LOOK_BACKS_MS = [1000, 2500];
const KEPT_MS = 3500;
const BASELINE_MS = 15_000;
const WARM_UP_MS = 3000;
const MIN_GAP_MS = 6000;
const MIN_THRESHOLD = 0.15;
const DEVIATIONS = 4;
const MIN_SAMPLES = 8;

interface SceneSigns {
  /** How much the picture has changed in the last seconds; `null` at the start. */
  colorDelta: number | null;
  /** The change from which it counts as another scene. */
  colorThr: number;
  /** The scene has changed in this frame. */
  isNew: boolean;
}

/** Detects when the picture changes more than usual. */
export class SceneWatch {
  private readonly thumbs = new Trace<Thumbnail>(KEPT_MS);
  private readonly changes = new Trace<number>(BASELINE_MS);
  private startedAt: number | undefined;
  private lastChangeAt = Number.NEGATIVE_INFINITY;

  see(at: number, thumb: Thumbnail): SceneSigns {
    this.startedAt ??= at;
    this.thumbs.add(at, thumb);
    const colorDelta = this.change(at, thumb);
    const threshold = this.threshold();
    if (colorDelta !== null) this.changes.add(at, colorDelta);
    const isNew =
      colorDelta !== null &&
      colorDelta >= threshold &&
      at - this.startedAt >= WARM_UP_MS &&
      at - this.lastChangeAt >= MIN_GAP_MS;
    if (isNew) this.lastChangeAt = at;
    return { colorDelta, colorThr: threshold, isNew };
  }

  private change(now: number, thumb: Thumbnail): number | null {
    const oldest = this.thumbs.entries[0]?.at ?? now;
    const deltas = LOOK_BACKS_MS.filter((ms) => oldest <= now - ms).map((ms) => {
      const before = this.thumbs.closestTo(now - ms);
      return before ? blockMaxDelta(thumb, before.value) : 0;
    });
    return deltas.length > 0 ? Math.max(...deltas) : null;
  }

  private threshold(): number {
    const values = this.changes.entries.map(({ value }) => value);
    if (values.length < MIN_SAMPLES) return MIN_THRESHOLD;
    const usual = median(values) ?? 0;
    const spread = median(values.map((value) => Math.abs(value - usual))) ?? 0;
    return Math.max(MIN_THRESHOLD, usual + DEVIATIONS * spread);
  }
}
