const HOLD_MS = 2500;

/** Turns the head in steps from pose to pose, for packs without movable irises. */
export class PoseTurn {
  private pose = 'c';
  private changedAt = Number.NEGATIVE_INFINITY;

  /** Returns the pose for a head direction, from -1 on the left to 1 on the right. */
  update(headX: number, now: number, available: readonly string[]): string {
    if (now - this.changedAt < HOLD_MS) return this.pose;
    const next = poseFor(this.pose, headX);
    if (next !== this.pose && (next === 'c' || available.includes(next))) {
      this.pose = next;
      this.changedAt = now;
    }
    return this.pose;
  }
}

function poseFor(pose: string, headX: number): string {
  const turn = Math.abs(headX);
  const side = headX < 0 ? 'l' : 'r';
  const isAside = pose.startsWith(side);
  switch (pose.slice(1)) {
    case '':
      return turn > 0.55 ? `${side}1` : 'c';
    case '1':
      if (turn < 0.3 || !isAside) return 'c';
      return turn > 0.9 ? `${side}2` : pose;
    case '2':
      return turn < 0.7 || !isAside ? `${pose[0]}1` : pose;
    default:
      return 'c';
  }
}
