const HOLD_MS = 2500;

/** Turns the head from pose to pose, for packs whose eyes can't look aside. */
export class PoseTurn {
  private pose = 'c';
  private changedAt = Number.NEGATIVE_INFINITY;

  /** `headX` is where the head points, from -1 on the left to 1. */
  update(headX: number, now: number, available: readonly string[]): string {
    if (now - this.changedAt < HOLD_MS) return this.pose;
    const next = turned(this.pose, headX);
    if (next !== this.pose && (next === 'c' || available.includes(next))) {
      this.pose = next;
      this.changedAt = now;
    }
    return this.pose;
  }
}

function turned(pose: string, headX: number): string {
  const far = Math.abs(headX);
  const side = headX < 0 ? 'l' : 'r';
  const isAside = pose.startsWith(side);
  switch (pose.slice(1)) {
    case '':
      return far > 0.55 ? `${side}1` : 'c';
    case '1':
      if (far < 0.3 || !isAside) return 'c';
      return far > 0.9 ? `${side}2` : pose;
    case '2':
      return far < 0.7 || !isAside ? `${pose[0]}1` : pose;
    default:
      return 'c';
  }
}
