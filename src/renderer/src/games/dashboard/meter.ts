import { clamp } from '#shared/numbers';

/** Returns how much of a gauge is filled, in percent. */
export const meterPct = (value: number, max: number): number =>
  max > 0 && Number.isFinite(value) ? clamp(Math.round((100 * value) / max), 0, 100) : 0;
