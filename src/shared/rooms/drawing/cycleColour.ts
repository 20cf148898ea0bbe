import { rgbToHex } from '../colour';

/** How long a light takes to go through all colours. */
const CYCLE_MS = 20_000;
const SATURATION = 0.85;

/** Returns the colour of a cycling light. `offset` is in turns. */
export function cycleColour(ms: number, offset = 0) {
  const turns = ms / CYCLE_MS + offset;
  const hue = turns - Math.floor(turns);
  const channel = (n: number) => {
    const k = (n + 6 * hue) % 6;
    return 255 * (1 - SATURATION * Math.max(0, Math.min(k, 4 - k, 1)));
  };
  return rgbToHex([channel(5), channel(3), channel(1)]);
}
