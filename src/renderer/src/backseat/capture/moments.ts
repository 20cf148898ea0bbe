import { blockMaxDelta, SAME, type Thumbnail } from './thumbnail';

const KEPT_MS = 9000;
/** Of what is older than a second, one picture in so much time is enough. */
const RECENT_MS = 1000;
const THINNED_MS = 400;

/** How long ago the moments are that she is shown: the closer, the more of them. */
const OFFSETS_MS = [6000, 3000, 1500, 750, 375, 190];
const TOLERANCE_MS = 500;

/** What the screen showed from one moment to another. */
export interface Moment<Picture> {
  from: number;
  to: number;
  thumb: Thumbnail;
  picture: Picture;
}

export interface ShownMoment<Picture> {
  at: number;
  picture: Picture;
}

/** The pictures of the last seconds. */
export class Moments<Picture> {
  private moments: Moment<Picture>[] = [];

  /** `release` gets each picture that is no longer needed. */
  constructor(private readonly release: (picture: Picture) => void) {}

  get count(): number {
    return this.moments.length;
  }

  add(at: number, thumb: Thumbnail, picture: Picture): void {
    this.moments.push({ from: at, to: at, thumb, picture });
    let before = Number.NEGATIVE_INFINITY;
    this.moments = this.moments.filter((moment) => {
      const isNeeded =
        moment.to >= at - KEPT_MS &&
        (moment.to >= at - RECENT_MS || moment.to - before >= THINNED_MS);
      if (isNeeded) before = moment.to;
      else this.release(moment.picture);
      return isNeeded;
    });
  }

  /** The screen still shows what it last did. */
  last(at: number): void {
    const latest = this.moments.at(-1);
    if (latest) latest.to = at;
  }

  /** What to show of the last seconds, oldest first, without what looks the same twice. */
  pick(now: number): ShownMoment<Picture>[] {
    const shown: (ShownMoment<Picture> & { thumb: Thumbnail })[] = [];
    for (const offset of OFFSETS_MS) {
      const wanted = now - offset;
      const moment = this.closestTo(wanted);
      if (!moment) continue;
      const at = Math.min(Math.max(wanted, moment.from), moment.to);
      if (Math.abs(at - wanted) > TOLERANCE_MS) continue;
      const before = shown.at(-1);
      // It is the later that tells how long something has looked like this.
      if (before && blockMaxDelta(before.thumb, moment.thumb) <= SAME) shown.pop();
      shown.push({ at, thumb: moment.thumb, picture: moment.picture });
    }
    return shown;
  }

  private closestTo(at: number): Moment<Picture> | undefined {
    const away = ({ from, to }: Moment<Picture>) => Math.max(from - at, at - to, 0);
    return this.moments.reduce<Moment<Picture> | undefined>(
      (best, moment) => (best && away(best) < away(moment) ? best : moment),
      undefined,
    );
  }
}
