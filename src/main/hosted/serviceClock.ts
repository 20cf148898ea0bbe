/** Answers name their time in whole seconds, and take a while to arrive. */
const TOLERANCE_MS = 5000;

let aheadMs = 0;

/** Notes how far the service's clock is ahead of this computer's, from an answer to a request. */
export function noteServiceTime({ headers }: Response, askedAt: number): void {
  const time = Date.parse(headers.get('date') ?? '');
  const now = Date.now();
  // The computer may have slept before the answer arrived.
  if (time && now - askedAt < TOLERANCE_MS) aheadMs = time - now;
}

/** Returns the time by the service's clock, which all computers share. */
export const serviceTime = (): number =>
  Date.now() + (Math.abs(aheadMs) > TOLERANCE_MS ? aheadMs : 0);
