/** The `date` header has whole seconds, and answers take a while to arrive. */
const TOLERANCE_MS = 5000;

let aheadMs = 0;

/** Measures how far the service's clock is ahead of this computer's. */
export function noteServiceTime({ headers }: Response, requestedAt: number): void {
  const time = Date.parse(headers.get('date') ?? '');
  const now = Date.now();
  // Ignore slow answers: the computer may have slept before they arrived.
  if (time && now - requestedAt < TOLERANCE_MS) aheadMs = time - now;
}

/** Returns the time by the service's clock, which all computers share. */
export const serviceTime = (): number =>
  Date.now() + (Math.abs(aheadMs) > TOLERANCE_MS ? aheadMs : 0);
