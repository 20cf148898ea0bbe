import { blockMaxDelta, SAME, type Thumbnail } from './thumbnail';

const KEPT_MS = 9000;
/** Keep only one picture per `THINNED_MS` from before the last second. */
const RECENT_MS = 1000;
const THINNED_MS = 400;

/** The ages of the moments that the companion gets, closer together towards the present. */
const OFFSETS_MS = [6000, 3000, 1500, 750, 375, 190];
const TOLERANCE_MS = 500;

/** A picture, and the time during which the screen showed it. */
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

/** Keeps pictures of the last seconds. */
export class Moments<Picture> {
  private moments: Moment<Picture>[] = [];

  /** `release` is called with each picture that is no longer needed. */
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

  /** Notes that the screen still shows the latest picture. */
  extendLatest(at: number): void {
    const latest = this.moments.at(-1);
    if (latest) latest.to = at;
  }

  /** Returns the moments to show, oldest first, without duplicates. */
  pick(now: number): ShownMoment<Picture>[] {
    const shown: (ShownMoment<Picture> & { thumb: Thumbnail })[] = [];
    for (const offset of OFFSETS_MS) {
      const wantedAt = now - offset;
      const moment = this.closestTo(wantedAt);
      if (!moment) continue;
      const at = Math.min(Math.max(wantedAt, moment.from), moment.to);
      if (Math.abs(at - wantedAt) > TOLERANCE_MS) continue;
      const before = shown.at(-1);
      // Keep the later one: it tells how long the screen has looked like this.
      if (before && blockMaxDelta(before.thumb, moment.thumb) <= SAME) shown.pop();
      shown.push({ at, thumb: moment.thumb, picture: moment.picture });
    }
    return shown;
  }

  private closestTo(at: number): Moment<Picture> | undefined {
    const distance = ({ from, to }: Moment<Picture>) => Math.max(from - at, at - to, 0);
    return this.moments.reduce<Moment<Picture> | undefined>(
      (best, moment) => (best && distance(best) < distance(moment) ? best : moment),
      undefined,
    );
  }
}
