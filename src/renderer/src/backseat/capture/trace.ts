/** The latest measurements, oldest first. */
export class Trace<Value> {
  readonly entries: { at: number; value: Value }[] = [];

  constructor(private readonly spanMs: number) {}

  add(at: number, value: Value): void {
    this.entries.push({ at, value });
    const recent = this.entries.findIndex((entry) => entry.at >= at - this.spanMs);
    if (recent > 0) this.entries.splice(0, recent);
  }

  /** Returns the entry closest to a time. Of two equally close ones, the older. */
  closestTo(at: number): { at: number; value: Value } | undefined {
    let closest: { at: number; value: Value } | undefined;
    for (const entry of this.entries) {
      if (!closest || Math.abs(entry.at - at) < Math.abs(closest.at - at)) closest = entry;
    }
    return closest;
  }
}

export const median = (values: readonly number[]): number | undefined =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
