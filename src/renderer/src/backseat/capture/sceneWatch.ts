import { blockMaxDelta, type Thumbnail } from './thumbnail';
import { median, Trace } from './trace';

const LOOK_BACKS_MS = [1000, 2500];
const KEPT_MS = 3500;
const USUAL_MS = 15_000;
const WARM_UP_MS = 3000;
const REST_MS = 6000;
const LOWEST_BAR = 0.15;
const DEVIATIONS = 4;
const MIN_USUAL = 8;

interface SceneSigns {
  /** How much the picture has changed within the last seconds; null before that. */
  colorDelta: number | null;
  /** How much it has to change to be another scene. */
  colorThr: number;
  /** The scene has just changed. */
  isNew: boolean;
}

/** Notices when the picture changes more than it usually does here. */
export class SceneWatch {
  private readonly seen = new Trace<Thumbnail>(KEPT_MS);
  private readonly changes = new Trace<number>(USUAL_MS);
  private begunAt: number | undefined;
  private lastAt = Number.NEGATIVE_INFINITY;

  see(at: number, thumb: Thumbnail): SceneSigns {
    this.begunAt ??= at;
    this.seen.add(at, thumb);
    const colorDelta = this.change(at, thumb);
    const bar = this.bar();
    if (colorDelta !== null) this.changes.add(at, colorDelta);
    const isNew =
      colorDelta !== null &&
      colorDelta >= bar &&
      at - this.begunAt >= WARM_UP_MS &&
      at - this.lastAt >= REST_MS;
    if (isNew) this.lastAt = at;
    return { colorDelta, colorThr: bar, isNew };
  }

  private change(now: number, thumb: Thumbnail): number | null {
    const oldest = this.seen.entries[0]?.at ?? now;
    const deltas = LOOK_BACKS_MS.filter((ms) => oldest <= now - ms).map((ms) => {
      const before = this.seen.closestTo(now - ms);
      return before ? blockMaxDelta(thumb, before.value) : 0;
    });
    return deltas.length > 0 ? Math.max(...deltas) : null;
  }

  private bar(): number {
    const values = this.changes.entries.map(({ value }) => value);
    if (values.length < MIN_USUAL) return LOWEST_BAR;
    const usual = median(values) ?? 0;
    const spread = median(values.map((value) => Math.abs(value - usual))) ?? 0;
    return Math.max(LOWEST_BAR, usual + DEVIATIONS * spread);
  }
}
